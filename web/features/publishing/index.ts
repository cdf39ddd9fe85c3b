/** What other features may use of publishing. */
export { DialogUpdateGame } from './update-game/dialog-update-game.component';
