import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { LucideExternalLink, LucideUserPlus, LucideX } from '@lucide/angular';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import type { UserSearchResult } from '@kernel/records/user';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { MenuComponent } from '@ui-kit/menu/menu.component';
import { debounceTime } from 'rxjs';
import { ExplainedFieldComponent } from '../../shared/explained-field.component';
import { UploadStore } from '../upload.store';

const MAX_BIOGRAPHY = 100;

/** Finds and chooses the users who worked on the game, by mouse or with the arrow keys. */
@Component({
  selector: 'app-upload-collaborators',
  imports: [
    ExplainedFieldComponent,
    LoaderComponent,
    LucideExternalLink,
    LucideUserPlus,
    LucideX,
    MenuComponent,
    ReactiveFormsModule,
    SrcsetPipe,
  ],
  templateUrl: './collaborators.component.html',
  styleUrl: './collaborators.component.css',
})
export class CollaboratorsComponent {
  protected readonly store = inject(UploadStore);
  protected readonly pictures = `${AppConstants.BUCKET}/users/`;
  protected readonly removeLabel = $localize`:@@publishing.upload.removeCollaborator:Remove collaborator`;
  protected readonly viewLabel = $localize`:@@publishing.upload.viewProfile:View profile`;
  protected readonly addLabel = $localize`:@@publishing.upload.addCollaborator:Add`;
  protected readonly searchCollaboratorsControl = new FormControl('', { nonNullable: true });
  /** Place of the result that Enter chooses; the first one when it is -1. */
  protected readonly selectedCollaborator = signal(-1);

  constructor() {
    this.searchCollaboratorsControl.valueChanges
      .pipe(debounceTime(250), takeUntilDestroyed())
      .subscribe((text) => {
        this.selectedCollaborator.set(-1);
        void this.store.searchCollaborators(text.trim());
      });
  }

  protected select(step: 1 | -1, event: Event): void {
    event.preventDefault();
    const last = this.store.collaboratorsSearchResult().length - 1;
    this.selectedCollaborator.update((index) =>
      Math.min(Math.max(index + step, Math.min(index, 0)), last),
    );
  }

  protected selectCurrent(event: Event): void {
    event.preventDefault();
    const user = this.store.collaboratorsSearchResult()[Math.max(this.selectedCollaborator(), 0)];
    if (user) this.store.addCollaborator(user);
  }

  protected profileOf({ urlIdentifier, id }: UserSearchResult): string {
    return `profile/${urlIdentifier || id}`;
  }

  protected truncate(text: string | undefined): string {
    if (!text || text.length <= MAX_BIOGRAPHY) return text ?? '';
    return `${text.slice(0, MAX_BIOGRAPHY - 1)}...`;
  }
}
