// Stands on the pages of games and of their developers.
export { DialogSendToEvent } from './send-to-event/dialog-send-to-event.component';
