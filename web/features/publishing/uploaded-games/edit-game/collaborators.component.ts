/*
 * Shows two lists of people, those who already work on the selected game and those who are picked
 * but not saved, with a search below to pick more. Both lists live in the store, which the edit
 * form reads too. Removing a stored collaborator sends a change at once; picked people wait for
 * the button, which stays disabled while there are none or while the store is busy.
 */
import { Component, inject } from '@angular/core';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { UserChipsComponent } from '@ui-kit/user-picker/user-chips.component';
import { UserPickerComponent } from '@ui-kit/user-picker/user-picker.component';
import { UploadedGamesStore } from '../uploaded-games.store';

/** Who works on the selected game. Changes don't wait for the save of the form. */
@Component({
  selector: 'app-edit-collaborators',
  imports: [UserChipsComponent, UserPickerComponent],
  styles: `
    :host {
      display: grid;
      justify-items: start;
      gap: var(--space-3);
    }

    qg-user-picker {
      width: 100%;
    }
  `,
  template: `
    @let collaborators = store.selectedGame()?.collaborators ?? [];
    @if (collaborators.length) {
      <qg-user-chips
        [users]="collaborators"
        [removeLabel]="removeLabel"
        [disabled]="store.loading.search()"
        (removed)="removeCollaborator($event)"
      />
    }
    @if (store.newGameCollaborators().length) {
      <qg-user-chips
        [users]="store.newGameCollaborators()"
        [removeLabel]="removeLabel"
        [areUnsaved]="true"
        (removed)="store.removeNewCollaborator($event)"
      />
    }
    <qg-user-picker
      [results]="store.collaboratorsSearchResult()"
      [isLoading]="store.isLoading('collaborators')"
      (searched)="store.searchCollaborators($event)"
      (picked)="store.addCollaborator({ id: $event.id, avatar: $event.avatar, name: $event.nick })"
    />
    <button
      type="button"
      class="button"
      [disabled]="
        !store.newGameCollaborators().length || store.loading.form() || store.loading.search()
      "
      (click)="confirmNewCollaborators()"
      i18n="@@uploaded-games.edit.saveCollaborators"
    >
      Save collaborators
    </button>
  `,
})
export class CollaboratorsComponent {
  /**
   * Not provided here, so it is the instance that the surrounding page uses. The edit form counts
   * the picked people from it as unsaved work.
   */
  protected readonly store = inject(UploadedGamesStore);
  private readonly toasts = inject(ToastService);
  protected readonly removeLabel = $localize`:@@uploaded-games.edit.removeCollaborator:Remove collaborator`;
  /**
   * An arrow function, so it keeps its this when it is handed over as a bare callback.
   */
  private readonly onError = (error: Error) => this.toasts.failure(error);

  /**
   * For people who are stored with the game. Those merely picked are taken out by
   * removeNewCollaborator in the template, which needs no toast.
   */
  protected removeCollaborator(collaboratorId: number): void {
    void this.store.removeCollaborator(
      { collaboratorId },
      {
        onSuccess: () =>
          this.toasts.success(
            SUCCESS,
            $localize`:@@uploaded-games.edit.collaboratorRemoved:Collaborator removed from game`,
          ),
        onError: this.onError,
      },
    );
  }

  /**
   * Passes no list, since the store holds the picked people itself.
   */
  protected confirmNewCollaborators(): void {
    void this.store.confirmNewCollaborators({
      onSuccess: () =>
        this.toasts.success(
          SUCCESS,
          $localize`:@@uploaded-games.edit.collaboratorsSaved:Collaborators updated`,
        ),
      onError: this.onError,
    });
  }
}
