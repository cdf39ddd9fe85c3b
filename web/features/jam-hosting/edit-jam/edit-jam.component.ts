/*
 * Loads a jam, lets its hosts change it and saves only the differences. The constructor asks for
 * the jam; once it is there, showStored fills the form, and only then is unsaved work laid over
 * it. updateJam hands the store a function that works out the changes against the stored jam, then
 * loads the jam anew and shows it again. The form, the added hosts and the chosen pictures count
 * as changes for saving, while the pending selection of games is only guarded against loss.
 */
import { Location } from '@angular/common';
import { Component, Injector, inject, runInInjectionContext } from '@angular/core';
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
import { AppConstants } from '@kernel/environment/app-constants';
import { OthersChanges } from '@kernel/forms/others-changes';
import { lookAfter } from '@kernel/forms/typed-work';
import { hideFromSearchEngines } from '@kernel/meta/hide-from-search-engines';
import { MetaService } from '@kernel/meta/meta.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import type { JamSubmission } from '@kernel/records/jam';
import { leaveIfMissing } from '@kernel/routing/missing-page';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { DeleteConfirmJamDialog } from '@ui-kit/confirm-dialogs/delete-confirm-jam-dialog.component';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { ClearOfToastsDirective } from '@ui-kit/layout/clear-of-toasts.directive';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { OpenTasksComponent } from '@ui-kit/wizard/open-tasks.component';
import { AdvancedFieldsComponent } from '../fields/advanced/advanced-fields.component';
import { BasicFieldsComponent } from '../fields/basic/basic-fields.component';
import type { StoredJam } from '../fields/fixed-dates';
import { type Host, JamFieldsStore } from '../fields/jam-fields.store';
import { JamForm, type JamPictures, type JamValues } from '../fields/jam-form';
import { openTasks } from '../fields/open-tasks';
import { CodeFieldComponent } from '../fields/technical/code-field.component';
import { TechnicalFieldsComponent } from '../fields/technical/technical-fields.component';
import { VotingFieldsComponent } from '../fields/voting/voting-fields.component';
import {
  GenerateJamLateSubmissionCodeHandler,
  GetJamSubmissionsSelectionHandler,
} from './edit-jam.handlers';
import { EditJamStore } from './edit-jam.store';
import { changesOf, joinQuestions, lockFixed, restoreChanges, valuesOf } from './jam-changes';
import { SubmissionsSelectionComponent } from './submissions-selection.component';

/**
 * What is kept of unsaved work: the form's values, hosts not saved yet and games waiting to be
 * added to the selection.
 */
interface EditorWork extends JamValues {
  readonly newHosts: readonly Host[];
  readonly selection: readonly JamSubmission[];
}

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
    JamFieldsStore,
    JamForm,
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
  host: { class: 'page' },
  templateUrl: './edit-jam.component.html',
  styleUrl: './edit-jam.component.css',
})
export class EditJamComponent {
  protected readonly store = inject(EditJamStore);
  protected readonly fields = inject(JamFieldsStore);
  private readonly form = inject(JamForm);
  private readonly location = inject(Location);
  private readonly others = inject(OthersChanges);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastService);
  private isDeleted = false;

  protected readonly bucket = AppConstants.BUCKET;
  /** All that would be lost, on both tabs. */
  private readonly work = {
    // Once the jam is deleted there is nothing left to lose, so an empty object is returned
    // whatever the form holds.
    changes: () => {
      const selection = this.store.pendingSelection();
      if (this.isDeleted) return {};
      return { ...this.changes(), ...(selection.length > 0 && { selection }) };
    },
    patchValue: ({ newHosts = [], selection = [], ...fields }: Partial<EditorWork>) => {
      // Needs the stored jam, which is why restore() is called only after getJam has succeeded.
      restoreChanges(this.form, fields, this.store.jam()!);
      // Those who were saved without an answer are hosts already.
      const hosts = new Set(this.fields.hosts().map(({ id }) => id));
      // With hosts 4 and 7 kept and 4 already a host of the jam, only 7 is added again.
      const chosen = newHosts.filter(({ id }) => !hosts.has(id));
      chosen.toReversed().forEach((host) => this.fields.addHost(host));
      selection.forEach((game) => this.store.addGameToSelection(game));
    },
    record: this.form,
  };

  constructor() {
    hideFromSearchEngines();
    inject(MetaService).updateAll(
      $localize`:@@jam-hosting.edit.metaTitle:Edit jam`,
      $localize`:@@jam-hosting.edit.metaText:Edit your jam`,
      `${this.bucket}/media/logo.png`,
    );
    // Fetched now because the answer comes after the constructor has ended, when inject() would no
    // longer work. runInInjectionContext gives lookAfter that context back.
    const injector = inject(Injector);
    void this.fields.getManagedJams();
    void this.store.getJam(inject(ActivatedRoute).snapshot.paramMap.get('url') ?? '', {
      onSuccess: (jam) => {
        // First the stored values, then the kept changes on top of them. In the other order the
        // stored jam would overwrite what was restored.
        this.showStored(jam);
        // Its hosts may change its address.
        const place = `edit-jam-${jam.id}`;
        runInInjectionContext(injector, () => lookAfter(this.work, { place })).restore();
      },
      onError: (failure) => leaveIfMissing(this.router, failure),
    });
  }

  /**
   * Leaves out the pending selection of games, which updateJam does not send.
   */
  protected isChanged(): boolean {
    return Object.keys(this.changes()).length > 0;
  }

  /** What keeps the host from saving. */
  protected tasks(): string[] {
    // All steps are on one page here, so their lists are joined: [['a'], [], ['b'], []] becomes
    // ['a', 'b'].
    return openTasks(this.form, this.fields.urlInUse()).flat();
  }

  protected updateJam(): void {
    // A date may have passed since the page was drawn: the jam would close at once, for good.
    if (this.tasks().length) return;
    // The id stays the same when this save changes the address, so the jam can still be found by
    // it afterwards.
    const { id } = this.store.jam()!;
    // Hosts and pictures are noted once, before the request. Those added while it runs are not
    // among the ones settled in onSuccess and remain unsaved changes.
    const newHosts = this.fields.jamHosts();
    const pictures = this.form.chosenPictures();
    let sent = {};
    // Works out what to send from the jam that the store passes in, not from the one loaded with
    // the page. Questions are joined first, so that mayReplace is asked about the joined form. If
    // it says no, undefined is returned instead of changes. Both sets of changes are read before
    // lockFixed touches the form.
    const changesTo = (stored: StoredJam) => {
      joinQuestions(this.form, this.store.jam()!, stored);
      if (!this.others.mayReplace(this.form, valuesOf(stored))) return undefined;
      // Noted for onSuccess, which settles exactly these values and leaves later input alone.
      sent = this.form.changes();
      const changes = changesOf(this.form);
      lockFixed(this.form, stored);
      return {
        ...changes,
        ...pictures,
        ...(newHosts.length > 0 && { newHosts: newHosts.map((host) => host.id) }),
      };
    };
    void this.store.editJam(changesTo, {
      onSuccess: () => {
        // All three have to be settled before the jam is loaded again: showStored keeps a picture
        // whose file is still set, so an unsettled one would hide the stored picture.
        this.form.settle(sent);
        this.form.settlePictures(pictures);
        this.fields.keepHosts(newHosts);
        this.toasts.success(
          SUCCESS,
          $localize`:@@jam-hosting.edit.saved:The jam was updated correctly`,
        );
        // Other dates may have put the jam into another phase.
        void this.store.getJam(`${id}`, {
          onSuccess: (jam) => {
            // The old address may no longer lead to the jam. It is replaced without a navigation,
            // so the component and its input stay.
            this.location.replaceState(`/jams/${jam.url}/edit`);
            this.showStored(jam);
          },
        });
      },
    });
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

  /**
   * The flag is set before navigating, so that work.changes() is already empty when the page is
   * left. The deleted jam's entry in the history is replaced, and going back does not end there.
   */
  protected leaveDeleted(): void {
    this.isDeleted = true;
    void this.router.navigate(['/my-jams'], { replaceUrl: true });
  }

  /** What "Save changes" is about. */
  private changes(): object {
    const newHosts = this.fields.jamHosts();
    return {
      ...this.form.changes(),
      ...this.form.chosenPictures(),
      ...(newHosts.length > 0 && { newHosts }),
    };
  }

  /**
   * Brings form, locks, hosts and pictures in line with a stored jam, both after the first load
   * and after each save. The locks are set again because new dates may fix other fields.
   */
  private showStored(jam: StoredJam): void {
    this.form.follow(valuesOf(jam));
    lockFixed(this.form, jam);
    this.fields.setJam(jam);
    for (const [name, picture] of Object.entries(this.form.pictures)) {
      // A picture just chosen wins over the stored one; only those without a new file are set from
      // the jam.
      if (!picture.file()) picture.assign(jam[name as keyof JamPictures]);
    }
  }
}
