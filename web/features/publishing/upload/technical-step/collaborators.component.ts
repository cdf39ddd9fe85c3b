/*
 * Connects the picker and the chips to `UploadStore`: searches, picks and removals go to the
 * store, and its signals bring back the results and the chosen users. The component keeps no list
 * of its own. With the twentieth user the picker gives way to a hint, and it returns when one is
 * removed.
 */
import { Component, inject } from '@angular/core';
import { UserChipsComponent } from '@ui-kit/user-picker/user-chips.component';
import { UserPickerComponent } from '@ui-kit/user-picker/user-picker.component';
import { UploadStore } from '../upload.store';

/** Finds and chooses the users who worked on the game. */
@Component({
  selector: 'app-upload-collaborators',
  imports: [UserChipsComponent, UserPickerComponent],
  styles: `
    :host {
      display: grid;
      gap: var(--space-2);
    }
  `,
  template: `
    @if (store.gameCollaborators().length > 0) {
      <qg-user-chips
        [users]="store.gameCollaborators()"
        [removeLabel]="removeLabel"
        (removed)="store.removeCollaborator($event)"
      />
    }
    @if (store.gameCollaborators().length < 20) {
      <qg-user-picker
        [results]="store.collaboratorsSearchResult()"
        [isLoading]="store.isLoading('collaborators')"
        (searched)="store.searchCollaborators($event)"
        (picked)="store.addCollaborator($event)"
      />
    } @else {
      <span class="field-hint" role="status" i18n="@@publishing.upload.maxCollaborators"
        >A game has 20 collaborators at most</span
      >
    }
  `,
})
export class CollaboratorsComponent {
  /**
   * Provided by `UploadComponent`, so the chosen users outlast this step's screen.
   */
  protected readonly store = inject(UploadStore);
  protected readonly removeLabel = $localize`:@@publishing.upload.removeCollaborator:Remove collaborator`;
}
