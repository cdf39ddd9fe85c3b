// What other features may use of publishing. Whatever some pages need without the rest has an index
// in its own folder: pages load an index as a whole.
export { TutorialsEditorComponent } from './shared/tutorials/tutorials-editor.component';
