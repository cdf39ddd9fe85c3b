/** What other features may use of publishing. */
export { GenreBoxesComponent } from './shared/genre-boxes/genre-boxes.component';
export { MadeWithFieldsComponent } from './shared/made-with/made-with-fields.component';
export { RequirementsFieldsComponent } from './shared/requirements/requirements-fields.component';
export {
  episodeHeading,
  partHeading,
  titledEpisode,
  titledPart,
} from './shared/tutorials/headings';
export {
  type CodeAndTutorialsForm,
  episodesOf,
  formOfEpisodes,
  newEpisode,
} from './shared/tutorials/tutorial-forms';
export { TutorialsEditorComponent } from './shared/tutorials/tutorials-editor.component';
export { DialogUpdateGame } from './update-game/dialog-update-game.component';
