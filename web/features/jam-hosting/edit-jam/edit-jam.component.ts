import { Location } from '@angular/common';
import { Component, inject } from '@angular/core';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { LucideTrash2 } from '@ui-kit/icons';
import {
  CheckIfJamUrlExistsHandler,
  GenerateJamInvitationHandler,
  GetJamHandler,
  GetJamSubmissionsHandler,
  GetManagedJamsHandler,
} from '@backend/jams/jams.handlers';
import { SearchUsersHandler } from '@backend/users/search-users.handler';
import { JwtService } from '@kernel/auth/jwt.service';
import { AppConstants } from '@kernel/environment/app-constants';
import { JamNotFoundError } from '@kernel/errors/domain-errors';
import { hideFromSearchEngines } from '@kernel/meta/hide-from-search-engines';
import { MetaService } from '@kernel/meta/meta.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { ToastService } from '@kernel/toasts/toast.service';
import { DeleteConfirmJamDialog } from '@ui-kit/confirm-dialogs/delete-confirm-jam-dialog.component';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { ClearOfToastsDirective } from '@ui-kit/layout/clear-of-toasts.directive';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { OpenTasksComponent } from '@ui-kit/wizard/open-tasks.component';
import { AdvancedFieldsComponent } from '../fields/advanced/advanced-fields.component';
import { BasicFieldsComponent } from '../fields/basic/basic-fields.component';
import type { StoredJam } from '../fields/fixed-dates';
import { JamDraft } from '../fields/jam-draft';
import { JamFieldsStore } from '../fields/jam-fields.store';
import { JamForms } from '../fields/jam-forms';
import { openTasks } from '../fields/open-tasks';
import { CodeFieldComponent } from '../fields/technical/code-field.component';
import { TechnicalFieldsComponent } from '../fields/technical/technical-fields.component';
import { VotingFieldsComponent } from '../fields/voting/voting-fields.component';
import { SUCCESS } from '../texts';
import {
  GenerateJamLateSubmissionCodeHandler,
  GetJamSubmissionsSelectionHandler,
} from './edit-jam.handlers';
import { EditJamStore } from './edit-jam.store';
import { fillForms, hasChanges, takeChanges } from './jam-changes';
import { SubmissionsSelectionComponent } from './submissions-selection.component';

/** Where the hosts of a jam change it, and choose the games that its page shows first. */
@Component({
  selector: 'qg-edit-jam',
  imports: [
    AdvancedFieldsComponent,
    BasicFieldsComponent,
    ClearOfToastsDirective,
    CodeFieldComponent,
    DeleteConfirmJamDialog,
    DialogComponent,
    LoadFailedComponent,
    LucideTrash2,
    OpenTasksComponent,
    RouterLink,
    SubmissionsSelectionComponent,
    TechnicalFieldsComponent,
    VotingFieldsComponent,
  ],
  providers: [
    EditJamStore,
    JamDraft,
    JamFieldsStore,
    JamForms,
    provideQueryBus([
      CheckIfJamUrlExistsHandler,
      GenerateJamInvitationHandler,
      GenerateJamLateSubmissionCodeHandler,
      GetJamHandler,
      GetManagedJamsHandler,
      SearchUsersHandler,
      GetJamSubmissionsHandler,
      GetJamSubmissionsSelectionHandler,
    ]),
  ],
  host: { class: 'page', '(window:beforeunload)': 'warn($event)' },
  templateUrl: './edit-jam.component.html',
  styleUrl: './edit-jam.component.css',
})
export class EditJamComponent {
  protected readonly store = inject(EditJamStore);
  protected readonly fields = inject(JamFieldsStore);
  private readonly forms = inject(JamForms);
  private readonly draft = inject(JamDraft);
  private readonly jwt = inject(JwtService);
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastService);
  private isDeleted = false;

  protected readonly bucket = AppConstants.BUCKET;

  constructor() {
    hideFromSearchEngines();
    inject(MetaService).updateAll(
      $localize`:@@jam-hosting.edit.metaTitle:Edit jam`,
      $localize`:@@jam-hosting.edit.metaText:Edit your jam`,
      `${this.bucket}/media/logo.png`,
    );
    void this.fields.getManagedJams();
    void this.store.getJam(inject(ActivatedRoute).snapshot.paramMap.get('url') ?? '', {
      onSuccess: (jam) => {
        fillForms(this.forms, jam);
        this.showStored(jam);
        this.draft.restore(`${jam.id}`);
      },
      onError: (failure) => {
        if (failure instanceof JamNotFoundError) {
          void this.router.navigate(['404'], { replaceUrl: true });
        }
      },
    });
  }

  protected isChanged(): boolean {
    const jam = this.store.jam();
    return !!jam && (this.fields.jamHosts().length > 0 || hasChanges(this.forms, jam));
  }

  /** What keeps the host from saving. */
  protected tasks(): string[] {
    return openTasks(this.forms, this.fields.urlInUse()).flat();
  }

  protected updateJam(): void {
    const jam = this.store.jam()!;
    const { props, settle } = takeChanges(this.forms, jam);
    const newHosts = this.fields.jamHosts();
    void this.store.editJam(
      { ...props, ...(newHosts.length > 0 && { newHosts: newHosts.map(({ id }) => id) }) },
      {
        onSuccess: () => {
          settle();
          this.fields.keepHosts(newHosts);
          this.toasts.success(
            SUCCESS,
            $localize`:@@jam-hosting.edit.saved:The jam was updated correctly`,
          );
          const url = props.url || jam.url;
          if (url !== jam.url) this.location.replaceState(`/jams/${url}/edit`);
          // Other dates may have put the jam into another phase.
          void this.store.getJam(url, { onSuccess: (stored) => this.showStored(stored) });
        },
      },
    );
  }

  protected generateLateSubmission(): void {
    void this.store.generateLateSubmissionCode({
      onSuccess: () =>
        this.toasts.success(
          SUCCESS,
          $localize`:@@jam-hosting.late.saved:New late submission code generated and saved!`,
        ),
    });
  }

  protected leaveDeleted(): void {
    this.isDeleted = true;
    void this.router.navigate(['/my-jams'], { replaceUrl: true });
  }

  /** Asks first when something would be lost. */
  mayLeave(): boolean {
    return (
      !this.hasSomethingToLose ||
      confirm(
        $localize`:@@jam-hosting.edit.leave:Leave this page? The changes that you have not saved will be lost.`,
      )
    );
  }

  protected warn(event: BeforeUnloadEvent): void {
    if (this.hasSomethingToLose) event.preventDefault();
  }

  private get hasSomethingToLose(): boolean {
    const isKept = this.isDeleted || !this.jwt.loggedIn;
    return !isKept && (this.isChanged() || this.store.pendingSelection().length > 0);
  }

  /** What is shown of the jam beside the forms. */
  private showStored(jam: StoredJam): void {
    this.fields.setJam(jam);
    for (const [name, picture] of Object.entries(this.forms.pictures)) {
      if (!picture.file()) picture.assign(jam[name as 'icon']);
    }
  }
}
