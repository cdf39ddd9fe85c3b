export { DialogUpdateGame } from './dialog-update-game.component';
