// The pages that can be restyled load these on demand.
export { EventAppearanceEditorComponent } from './event/event-appearance-editor.component';
export { GameAppearanceEditorComponent } from './game/game-appearance-editor.component';
export { JamAppearanceEditorComponent } from './jam/jam-appearance-editor.component';
export { ProfileAppearanceEditorComponent } from './profile/profile-appearance-editor.component';
