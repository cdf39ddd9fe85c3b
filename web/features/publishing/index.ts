/** What other features may use of publishing. */
export { GenreBoxesComponent } from './shared/genre-boxes/genre-boxes.component';
export { DialogUpdateGame } from './update-game/dialog-update-game.component';
