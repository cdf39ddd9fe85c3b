/*
 * Ties the steps together around one `UploadStore` and one `UploadForms`, both provided here and
 * shared with the components below. On creation it loads the jams, and only then restores what was
 * typed before. When the developer sends the game, the forms become one object that goes to the
 * store, and `outcome` deals with the result of that and of a resumed upload. As soon as the store
 * knows the game's number, typed work is no longer reported and the address points to the game.
 */
import { Location } from '@angular/common';
import { Component, effect, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import {
  LucideCodeXml,
  LucideCpu,
  LucideFileArchive,
  LucideImages,
  LucideTag,
} from '@ui-kit/icons/tool-icons';
import { GetPersonalDataUploadHandler } from '@backend/account/account.handlers';
import { CheckIfGameUrlIdentifierExistsHandler } from '@backend/games/games.handlers';
import { GetJamHandler, GetMyJamsHandler } from '@backend/jams/jams.handlers';
import { SearchUsersHandler } from '@backend/users/search-users.handler';
import type { Hooks } from '@kernel/domain/hooks';
import { AppConstants } from '@kernel/environment/app-constants';
import { toKebabCase } from '@kernel/forms/to-kebab-case';
import { lookAfter } from '@kernel/forms/typed-work';
import { MAX_WAITING_GAMES } from '@kernel/games/waiting-games';
import { MetaService } from '@kernel/meta/meta.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { failureReason } from '@kernel/toasts/failure-reason';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { debounceTime } from 'rxjs';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { WizardComponent } from '@ui-kit/wizard/wizard.component';
import { refusalText } from '../shared/refusal-text';
import { AdvancedStepComponent } from './advanced-step/advanced-step.component';
import { BasicStepComponent } from './basic-step/basic-step.component';
import { FilesStepComponent } from './files-step/files-step.component';
import { UploadGuestComponent } from './guest/upload-guest.component';
import { openTasks } from './open-tasks';
import { pendingGameUpload } from './pending-game-upload';
import { TechnicalStepComponent } from './technical-step/technical-step.component';
import { TutorialsStepComponent } from './tutorials-step/tutorials-step.component';
import { type EnteredGame, UploadForms } from './upload-forms';
import { UploadStore } from './upload.store';

/** Where a developer submits a new game, in five steps. */
@Component({
  selector: 'app-upload',
  imports: [
    LoadFailedComponent,
    AdvancedStepComponent,
    BasicStepComponent,
    FilesStepComponent,
    RouterLink,
    TechnicalStepComponent,
    TutorialsStepComponent,
    UploadGuestComponent,
    WizardComponent,
  ],
  providers: [
    UploadStore,
    UploadForms,
    provideQueryBus([
      CheckIfGameUrlIdentifierExistsHandler,
      GetJamHandler,
      GetMyJamsHandler,
      GetPersonalDataUploadHandler,
      SearchUsersHandler,
    ]),
  ],
  host: { '[class.uploading]': "store.state() === 'uploading'" },
  templateUrl: './upload.component.html',
  styleUrl: './upload.component.css',
})
export class UploadComponent {
  protected readonly store = inject(UploadStore);
  protected readonly forms = inject(UploadForms);
  private readonly toasts = inject(ToastService);
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly meta = inject(MetaService);
  /**
   * A snapshot: `jam` and `lateSubmissionCode` are taken from the address as it was when the page
   * was opened.
   */
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;
  /** Once the game is there, it is changed on its own page. */
  private isCreated = false;
  /**
   * Reports no changes once the game has a number, even if its files are still on their way;
   * otherwise a game that exists already would be offered again as unsent work.
   */
  private readonly typed = lookAfter({
    changes: () =>
      this.isCreated || this.store.pendingGameId()
        ? {}
        : this.forms.changes(this.store.gameCollaborators()),
    patchValue: (game) => this.enter(game as EnteredGame),
  });

  protected readonly maxWaitingGames = MAX_WAITING_GAMES;
  /**
   * The order must be that of the functions in `openTasks`, which picks them by the step's number:
   * the third entry here belongs to `technical` there.
   */
  protected readonly steps = [
    {
      icon: LucideTag,
      label: $localize`:@@publishing.upload.step.basic:Basic Information`,
      hint: $localize`:@@publishing.upload.hint.basic:The basic information identifies your game: players recognize it by its cover and title, and search engines use it to find your game's page.`,
    },
    {
      icon: LucideImages,
      label: $localize`:@@publishing.upload.step.advanced:Advanced Information`,
      hint: $localize`:@@publishing.upload.hint.advanced:Here you upload the main images, write the full description and say what a computer needs to run your game.`,
    },
    {
      icon: LucideCpu,
      label: $localize`:@@publishing.upload.step.technical:Technical Information`,
      hint: $localize`:@@publishing.upload.hint.technical:Engine and technologies let others find you: people who are learning, and developers with the same interests.`,
    },
    {
      icon: LucideCodeXml,
      label: $localize`:@@publishing.upload.step.tutorials:Code & Tutorials`,
      hint: $localize`:@@publishing.upload.hint.tutorials:Show how you made your game, if you like. Tutorials are divided into episodes, and episodes into parts: each one a video, a piece of code or a text.`,
    },
    {
      icon: LucideFileArchive,
      label: $localize`:@@publishing.upload.step.files:Game Files`,
      hint: $localize`:@@publishing.upload.hint.files:The most important step: add the game itself, for one operating system or for several. Each one comes as a .zip file.`,
    },
  ];

  constructor() {
    // `sendGame` needs the profile that this loads.
    void this.store.resolvePersonalData();
    this.loadJams();
    this.checkAddress();
    this.updateMeta();
    // A reload then shows the game and the builds that it lacks, not an empty form.
    effect(() => {
      const id = this.store.pendingGameId();
      // Changes the address without navigating, so this component stays alive and the upload goes
      // on.
      if (id) this.location.replaceState(`/games/${id}?isPendingGame=true`);
    });
  }

  /** Without the jams, the game would be handed in outside the one that it was made for. */
  protected loadAgain(): void {
    // Asks again only for what has failed; a part that has loaded is left alone.
    for (const part of ['visitor', 'jams'] as const) {
      if (this.store.hasFailed(part)) this.store.retry(part);
    }
  }

  /** What keeps the developer in the current step. */
  protected openTasks(): string[] {
    // Without `this`, the name means the imported function, so the method doesn't call itself.
    return openTasks(this.store.currentStep(), this.forms, this.store.urlInUse());
  }

  protected sendGame(): void {
    // The forms are read once, at this moment. The profile must have been loaded by then, as its
    // number names the developer.
    const game = pendingGameUpload(this.forms, {
      developer: this.store.profile()!.id,
      lateSubmissionCode: this.query.get('lateSubmissionCode'),
    });
    this.store.uploadGame(game, this.outcome);
  }

  protected resumeUpload(): void {
    // Takes nothing from the forms: the store goes on with what `sendGame` handed to it.
    this.store.resumeUpload(this.outcome);
  }

  private readonly outcome: Hooks<Error, number> = {
    onSuccess: (id) => {
      // Set before the navigation starts, so that leaving the page finds nothing unsaved.
      this.isCreated = true;
      this.toasts.success(
        SUCCESS,
        $localize`:@@publishing.upload.sent.text:Your game was submited correctly`,
      );
      void this.router.navigate(['/games', id], { queryParams: { isPendingGame: true } });
    },
    onError: (failure) => {
      // A refusal with a text of its own is shown with it; any other failure gets the general
      // toast.
      const refusal = refusalText(failure);
      if (refusal) this.toasts.error(...refusal);
      else this.toasts.failure(failure);
      const jamId = this.forms.basicInformationForm.controls.jams.value;
      // The hosts may have changed their questions in the meantime. They are fetched again only if
      // a jam is chosen (`NO_JAM` is 0 and so counts as none), no game has been created yet and
      // the failure has a reason. `askAnew` then moves the given answers to the questions they
      // belong to.
      if (jamId && !this.store.pendingGameId() && failureReason(failure)) {
        void this.store.reviewCustomFields(jamId, (questions) => this.forms.askAnew(questions));
      }
    },
  };

  private enter(game: EnteredGame): void {
    // The store returns the questions of the jam that `enter` settles on, which may be the kept
    // one or the one from the address.
    this.forms.enter(game, (jamId) => this.store.setCustomFields(jamId));
    for (const user of game.collaborators?.toReversed() ?? []) this.store.addCollaborator(user);
  }

  /** A jam's page may have sent the developer here to hand in a game. */
  private loadJams(): void {
    // A missing parameter gives 0 and a word gives NaN, and both become undefined; `12` stays 12.
    const jamId = Number(this.query.get('jam')) || undefined;
    void this.store.getMyJams(
      { jamId },
      {
        onSuccess: () => {
          // The number from the address counts only if the loaded list has that jam. Otherwise the
          // choice stays as it was.
          if (jamId && this.store.myJams().some(({ id }) => id === jamId)) {
            this.forms.basicInformationForm.controls.jams.setValue(jamId);
            this.forms.basicInformationForm.settle({ jams: jamId });
            this.forms.askFor(this.store.setCustomFields(jamId));
          }
          // Has to come last. `enter` looks up the jam's questions, which needs the loaded jams,
          // and the `askFor` above would wipe restored answers if it ran afterwards.
          this.typed.restore();
        },
        onError: (failure) => this.toasts.failure(failure),
      },
    );
  }

  /**
   * Must be called from the constructor, because `takeUntilDestroyed` without an argument needs an
   * injection context. The request waits until the input has rested for 300 ms, so a word typed
   * quickly is checked once. It is converted as in `pendingGameUpload`: `My Cool_Game` is checked
   * as `my-cool-game`, the form in which it is sent.
   */
  private checkAddress(): void {
    this.forms.advancedInformationForm.controls.urlIdentifier.valueChanges
      .pipe(debounceTime(300), takeUntilDestroyed())
      .subscribe((word) => {
        void this.store.checkIfUrlIdentifierExists(toKebabCase(word), this.forms.attempt);
      });
  }

  private updateMeta(): void {
    this.meta.updateAll(
      $localize`:@@publishing.upload.metaTitle:Upload your game`,
      $localize`:@@publishing.upload.metaText:Fastly upload your games or work, share them with the world and let everyone test it!`,
      `${AppConstants.BUCKET}/media/logo.png`,
    );
    // The same for every visit, whatever jam or code the query carries.
    this.meta.setCanonicalUrl('upload');
  }
}
