import { Component, inject } from '@angular/core';
import { LucideX } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { UserPickerComponent } from '@ui-kit/user-picker/user-picker.component';
import { UploadStore } from '../upload.store';

/** Finds and chooses the users who worked on the game. */
@Component({
  selector: 'app-upload-collaborators',
  imports: [LucideX, SrcsetPipe, TooltipDirective, UserPickerComponent],
  template: `
    @if (store.gameCollaborators().length > 0) {
      <ul class="plain-list">
        @for (user of store.gameCollaborators(); track user.id) {
          <li class="chip">
            <img width="24" height="24" alt="" [src]="pictures + (user.avatar | srcset: 'small')" />
            {{ user.nick }}
            <button
              type="button"
              [attr.aria-label]="removeLabel + ' ' + user.nick"
              [tooltip]="removeLabel"
              (click)="store.removeCollaborator(user.id)"
            >
              <svg lucideX [size]="14"></svg>
            </button>
          </li>
        }
      </ul>
    }
    @if (store.gameCollaborators().length < 20) {
      <qg-user-picker
        [results]="store.collaboratorsSearchResult()"
        [isLoading]="store.isLoading('collaborators')"
        (searched)="store.searchCollaborators($event)"
        (cleared)="store.clearCollaboratorsSearch()"
        (picked)="store.addCollaborator($event)"
      />
    } @else {
      <span class="field-hint" role="status" i18n="@@publishing.upload.maxCollaborators"
        >A game has 20 collaborators at most</span
      >
    }
  `,
  styleUrl: './collaborators.component.css',
})
export class CollaboratorsComponent {
  protected readonly store = inject(UploadStore);
  protected readonly pictures = `${AppConstants.BUCKET}/users/`;
  protected readonly removeLabel = $localize`:@@publishing.upload.removeCollaborator:Remove collaborator`;
}
