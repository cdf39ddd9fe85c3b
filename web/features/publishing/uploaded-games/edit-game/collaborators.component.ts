import { Component, inject } from '@angular/core';
import { LucideX } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { ToastService } from '@kernel/toasts/toast.service';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { UserPickerComponent } from '@ui-kit/user-picker/user-picker.component';
import { SUCCESS } from '../texts';
import { UploadedGamesStore } from '../uploaded-games.store';

/** Who works on the selected game. Changes don't wait for the save of the form. */
@Component({
  selector: 'app-edit-collaborators',
  imports: [LucideX, SrcsetPipe, TooltipDirective, UserPickerComponent],
  template: `
    <ul class="plain-list">
      @for (user of store.selectedGame()?.collaborators; track user.id) {
        <li class="chip">
          <img [src]="pictures + (user.avatar | srcset: 'small')" alt="" width="28" height="28" />
          {{ user.name }}
          <button
            type="button"
            tooltip="Remove collaborator"
            i18n-tooltip="@@uploaded-games.edit.removeCollaborator"
            aria-label="Remove collaborator"
            i18n-aria-label="@@uploaded-games.edit.removeCollaborator"
            [disabled]="store.loading.search()"
            (click)="removeCollaborator(user.id)"
          >
            <svg lucideX [size]="16"></svg>
          </button>
        </li>
      }
      @for (user of store.newGameCollaborators(); track user.id) {
        <li class="chip new">
          <img [src]="pictures + (user.avatar | srcset: 'small')" alt="" width="28" height="28" />
          {{ user.name }}
          <button
            type="button"
            tooltip="Remove collaborator"
            i18n-tooltip="@@uploaded-games.edit.removeCollaborator"
            aria-label="Remove collaborator"
            i18n-aria-label="@@uploaded-games.edit.removeCollaborator"
            (click)="store.removeNewCollaborator(user.id)"
          >
            <svg lucideX [size]="16"></svg>
          </button>
        </li>
      }
    </ul>
    <qg-user-picker
      [results]="store.collaboratorsSearchResult()"
      [isLoading]="store.loading.search()"
      (searched)="store.searchCollaborators($event)"
      (cleared)="store.clearCollaboratorsSearch()"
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
  styleUrl: './collaborators.component.css',
})
export class CollaboratorsComponent {
  protected readonly store = inject(UploadedGamesStore);
  private readonly toasts = inject(ToastService);
  protected readonly pictures = `${AppConstants.BUCKET}/users/`;
  private readonly onError = (error: Error) => this.toasts.failure(error);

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
