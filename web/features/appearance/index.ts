// The pages that can be restyled load these on demand.
export { ProfileAppearanceEditorComponent } from './profile/profile-appearance-editor.component';
