/*
 * Leads a host through the four steps of a new jam and sends it. JamForm holds the values,
 * JamFieldsStore the added hosts, the address check and the name of the attempt, and
 * CreateJamStore the current step and the requests. The route keeps the component alive between
 * visits, so the constructor does what is needed once, and enter() what is needed each time the
 * page is reached. Unsaved input is kept and put back through the work object, whose two functions
 * must stay each other's counterpart.
 */
import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router, RouterLink } from '@angular/router';
import { LucideSettings, LucideSlidersHorizontal } from '@ui-kit/icons';
import { LucidePackageCheck, LucideTag } from '@ui-kit/icons/tool-icons';
import { GetPersonalDataUploadHandler } from '@backend/account/account.handlers';
import {
  CheckIfJamUrlExistsHandler,
  GenerateJamInvitationHandler,
  GetManagedJamsHandler,
} from '@backend/jams/jams.handlers';
import { SearchUsersHandler } from '@backend/users/search-users.handler';
import { AppConstants } from '@kernel/environment/app-constants';
import { lookAfter } from '@kernel/forms/typed-work';
import { MetaService } from '@kernel/meta/meta.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { nameAttempt } from '@kernel/requests/name-attempt';
import { isRefusal } from '@kernel/routing/is-refusal';
import { loginParams } from '@kernel/routing/sign-in.guards';
import { causeOf } from '@kernel/toasts/failure-reason';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { WizardComponent, type WizardStep } from '@ui-kit/wizard/wizard.component';
import { filter } from 'rxjs';
import { AdvancedFieldsComponent } from '../fields/advanced/advanced-fields.component';
import { BasicFieldsComponent } from '../fields/basic/basic-fields.component';
import { type Host, JamFieldsStore } from '../fields/jam-fields.store';
import { JamForm, type JamValues } from '../fields/jam-form';
import { openTasks } from '../fields/open-tasks';
import { TechnicalFieldsComponent } from '../fields/technical/technical-fields.component';
import { VotingFieldsComponent } from '../fields/voting/voting-fields.component';
import { CreateJamStore } from './create-jam.store';
import { newJam } from './new-jam';

/**
 * What is kept of an unfinished jam. Every part is optional, as only changed fields are stored.
 */
type NewJamWork = Partial<JamValues> & {
  readonly newHosts?: readonly Host[];
  readonly attempt?: string;
};

/** Where somebody becomes the host of a new jam, in four steps. */
@Component({
  selector: 'app-create-jam',
  imports: [
    AdvancedFieldsComponent,
    BasicFieldsComponent,
    LoadFailedComponent,
    LoaderComponent,
    RouterLink,
    TechnicalFieldsComponent,
    VotingFieldsComponent,
    WizardComponent,
  ],
  providers: [
    CreateJamStore,
    JamFieldsStore,
    JamForm,
    provideQueryBus([
      GetPersonalDataUploadHandler,
      CheckIfJamUrlExistsHandler,
      SearchUsersHandler,
      GetManagedJamsHandler,
      GenerateJamInvitationHandler,
    ]),
  ],
  templateUrl: './create-jam.component.html',
  styleUrl: './create-jam.component.css',
})
export class CreateJamComponent {
  protected readonly store = inject(CreateJamStore);
  private readonly fields = inject(JamFieldsStore);
  private readonly form = inject(JamForm);
  private readonly meta = inject(MetaService);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastService);

  private readonly work = {
    changes: () => {
      const changes = this.form.changes();
      const newHosts = this.fields.jamHosts();
      // An untouched form yields an empty object. Without this return the attempt, which is set
      // from the start, would make every visit look like work to be kept.
      if (!Object.keys(changes).length) return changes;
      // Kept with the input, so that a jam sent again after a reload still goes out under the same
      // attempt.
      const attempt = this.fields.attempt();
      const pictures = this.form.chosenPictures();
      return { ...changes, ...pictures, attempt, ...(newHosts.length > 0 && { newHosts }) };
    },
    // The counterpart of changes(): takes out the hosts and the attempt, which belong to the
    // fields store, and gives the rest to the form.
    patchValue: ({ newHosts = [], attempt, ...fields }: NewJamWork) => {
      if (attempt) this.fields.setAttempt(attempt);
      this.form.patchValue(fields);
      // Hosts go in last first: a kept list of [A, B] is added as B, then A. toReversed copies, so
      // the kept list itself stays as it is.
      newHosts.toReversed().forEach((host) => this.fields.addHost(host));
    },
  };

  /** Signing in leads back here. */
  protected readonly loginParams = loginParams();
  protected readonly steps: readonly WizardStep[] = [
    {
      icon: LucideTag,
      label: $localize`:@@jam-hosting.step.basic:Basic Information`,
      hint: $localize`:@@jam-hosting.hint.basic:The basic information about the jam. This information will help users to quickly identify the jam.`,
    },
    {
      icon: LucideSlidersHorizontal,
      label: $localize`:@@jam-hosting.step.advanced:Advanced Information`,
      hint: $localize`:@@jam-hosting.hint.advanced:The advanced information about the jam. This step let you set the colors for the jam, the full text and description, tags, custom fields and more.`,
    },
    {
      icon: LucidePackageCheck,
      label: $localize`:@@jam-hosting.step.voting:Voting Information`,
      hint: $localize`:@@jam-hosting.hint.voting:The voting information about the jam. This step let you set the votation type, the dates, who is able to vote, the winners... Etc.`,
    },
    {
      icon: LucideSettings,
      label: $localize`:@@jam-hosting.step.technical:Technical Information`,
      hint: $localize`:@@jam-hosting.hint.technical:The last step is the technical information about the jam, privacy settings, invitation codes or other hosts.`,
    },
  ];

  constructor() {
    // Has to come before restore(), which may replace this name with the kept one. The other way
    // round, the new name would overwrite it.
    this.fields.setAttempt(nameAttempt());
    if (this.store.isLoggedIn()) {
      // The page outlives its visits, with all that stands on it: it may be kept from any other page.
      lookAfter(this.work, { place: '/create-jam', asksNothing: true }).restore();
    }
    // The first visit is told as well.
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        filter(({ urlAfterRedirects }) => urlAfterRedirects.startsWith('/create-jam')),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.enter());
  }

  protected tasks(): string[] {
    // openTasks gives one list for each step, counted from 0, while currentStep starts at 1: step
    // 2 reads the list at index 1.
    return openTasks(this.form, this.fields.urlInUse())[this.store.currentStep() - 1]!;
  }

  protected createJam(): void {
    const jam = newJam(this.form);
    // Taken before the request goes out, so that onSuccess settles what was sent, not what has
    // been typed in the meantime.
    const sent = this.form.changes();
    const hosts = this.fields.jamHosts().map(({ id }) => id);
    // Without added hosts the spread gets false and adds nothing, so the jam is sent with no hosts
    // key at all, not with an empty list.
    void this.store.createJam(
      { ...jam, attempt: this.fields.attempt(), ...(hosts.length > 0 && { hosts }) },
      {
        onSuccess: () => {
          // The next jam is not for whoever got into this one.
          this.form.controls.invitationCode.reset();
          // The code was emptied just above, so the sent values are settled with an empty code
          // too, in line with what the form now holds.
          this.form.settle({ ...sent, invitationCode: '' });
          // The next jam from this same page is another attempt; with the old name it would pass
          // for a repeat of the one just created.
          this.fields.setAttempt(nameAttempt());
          this.toasts.success(
            SUCCESS,
            $localize`:@@jam-hosting.created:The jam was created correctly`,
          );
          // Uses the address as newJam formed it, which may differ from the text in the field.
          void this.router.navigate(['/jams', jam.url]);
        },
        onError: (failure) => {
          this.toasts.failure(failure);
          // The step with the address may have to say so too. Without an answer, the jam that has it
          // may be this one.
          if (isRefusal(causeOf(failure))) void this.fields.checkIfUrlExists(jam.url);
        },
      },
    );
  }

  /**
   * Runs at the end of each navigation to this page, also when the kept component is shown again.
   * Title and canonical address are set each time, since other pages set their own in between. The
   * requests below are for signed-in visitors only. A profile that is not loaded yet counts as
   * unverified, so the first visit loads it, and later visits ask again only until the address is
   * verified.
   */
  private enter(): void {
    this.updateMeta();
    if (!this.store.isLoggedIn()) return;
    // The next jam may continue the one that was created at the last visit.
    void this.fields.getManagedJams();
    // Whoever was turned away may have verified the address meanwhile.
    if (!this.store.profile()?.isEmailVerified) void this.store.resolvePersonalData();
  }

  private updateMeta(): void {
    this.meta.updateAll(
      $localize`:@@jam-hosting.create.metaTitle:Create a Game Jam`,
      $localize`:@@jam-hosting.create.metaText:Create your own game jam, let everyone participate and discover cool games and people! You can customize your jam with a lot of options so it will be the best fitting jam for you`,
      `${AppConstants.BUCKET}/media/logo.png`,
    );
    this.meta.setCanonicalUrl('create-jam');
  }
}
