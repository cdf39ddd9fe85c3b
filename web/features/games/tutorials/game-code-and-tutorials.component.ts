/*
 * Shows a game's course and lets those with the right to edit write it in place. The store holds
 * the course as the server has it, while the draft holds what is being written, and the two meet
 * when a course is loaded or saved. The course and the permissions are requested side by side, and
 * unfinished work is brought back once both are there. A save hands the store a callback that
 * receives the newest stored course and answers with the one to send. Failures of loading, saving
 * and deleting end in a toast, except that a missing game may lead away from the page.
 */
import { Location } from '@angular/common';
import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { LucideArrowLeft, LucideGraduationCap, LucidePencil, LucideTrash2 } from '@ui-kit/icons';
import { GetPersonalDataAboutGameHandler } from '@backend/games/games.handlers';
import { TutorialsEditorComponent } from '@features/publishing/index';
import { HtmlReader } from '@kernel/browser/html-reader';
import { AppConstants } from '@kernel/environment/app-constants';
import { InvalidVideoUrlError } from '@kernel/errors/domain-errors';
import { OthersChanges } from '@kernel/forms/others-changes';
import { lookAfter } from '@kernel/forms/typed-work';
import { MetaService } from '@kernel/meta/meta.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import type { TutorialEpisode } from '@kernel/records/tutorial';
import { leaveIfMissing } from '@kernel/routing/missing-page';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { IsVisibleDirective } from '@ui-kit/directives/is-visible.directive';
import { GamePicturePipe } from '@ui-kit/game-cards/game-picture.pipe';
import { ClearOfToastsDirective } from '@ui-kit/layout/clear-of-toasts.directive';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { ShareOptionsComponent } from '../share/share-options.component';
import { CourseDraft } from './course-draft';
import { CourseEpisodeComponent } from './course/course-episode.component';
import { DialogConfirmDelete } from './dialog-confirm-delete.component';
import { GameCodeAndTutorialsStore } from './game-code-and-tutorials.store';
import { GetGameCodeAndTutorialsHandler } from './get-game-code-and-tutorials.handler';
import type { Course } from './merge-courses';
import { CourseIndexComponent } from './index/course-index.component';

/** How a game was made: its course of code and tutorials, which its developers write here as well. */
@Component({
  selector: 'app-game-code-and-tutorials',
  imports: [
    ClearOfToastsDirective,
    CourseEpisodeComponent,
    CourseIndexComponent,
    DialogComponent,
    DialogConfirmDelete,
    GamePicturePipe,
    IsVisibleDirective,
    LoadFailedComponent,
    LoaderComponent,
    LucideArrowLeft,
    LucideGraduationCap,
    LucidePencil,
    LucideTrash2,
    RouterLink,
    ShareOptionsComponent,
    TooltipDirective,
    TutorialsEditorComponent,
  ],
  providers: [
    GameCodeAndTutorialsStore,
    provideQueryBus([GetGameCodeAndTutorialsHandler, GetPersonalDataAboutGameHandler]),
  ],
  templateUrl: './game-code-and-tutorials.component.html',
  styleUrl: './game-code-and-tutorials.component.css',
})
export class GameCodeAndTutorialsComponent {
  protected readonly store = inject(GameCodeAndTutorialsStore);
  private readonly location = inject(Location);
  private readonly reader = inject(HtmlReader);
  private readonly meta = inject(MetaService);
  private readonly others = inject(OthersChanges);
  private readonly toasts = inject(ToastService);

  /** What the address names the game by. */
  private readonly gameId = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  private readonly router = inject(Router);
  protected readonly url = AppConstants.SERVER + this.router.url;

  /** Outlives a look at the reading view. */
  private readonly draft = new CourseDraft();
  protected readonly codeAndTutorialsForm = this.draft.form;
  /**
   * Stays undefined for visitors who are not logged in, so restoring does nothing for them. The
   * draft has to be declared above, as fields are set in order.
   */
  private readonly typed = this.store.isLoggedIn() ? lookAfter(this.draft) : undefined;
  /** Whether the button that saves is in sight; until that is known, it is not. */
  protected readonly isSaveVisible = signal(false);

  constructor() {
    void this.store.getGameCodeAndTutorials(this.gameId, {
      onSuccess: (episodes) => {
        // With an empty course there is no text to describe, and the page's metadata is left as it
        // was.
        if (episodes.length > 0) this.updateMeta(episodes);
        // The draft takes the stored course as its base before typed work is restored on top of
        // it.
        this.draft.follow(episodes);
        this.restore();
      },
      onError: (error) => {
        // A toast appears only if the error did not already lead to another page.
        if (!leaveIfMissing(this.router, error)) this.explain(error);
      },
    });
    if (this.store.isLoggedIn()) {
      // Runs even when the permissions could not be fetched, because the store logs that failure
      // instead of throwing; canEdit is then still false and the editor stays shut.
      void this.store.fetchPermissions({ gameId: this.gameId }).then(() => this.restore());
    }
  }

  protected goBack(): void {
    this.location.back();
  }

  /**
   * The store reads the stored course, passes it to the first callback, sends the result and reads
   * the course again. When the callback returns undefined nothing is sent, and neither success nor
   * an error is reported.
   */
  protected saveCodeAndTutorials(): void {
    let sent: Course = [];
    void this.store.updateCodeAndTutorials(
      (stored) => {
        if (!this.others.mayReplace(this.draft, stored)) return undefined;
        // Remembered for settling below, because the draft can change while the request is under
        // way. It is read after mayReplace, so that it is the course as it stands once the stored
        // one has been considered.
        return (sent = this.draft.course);
      },
      {
        onSuccess: (stored) => {
          // Settling comes first, so that what was just saved no longer counts as unsaved when the
          // draft takes over the course that was read back.
          this.draft.settle(sent);
          this.draft.follow(stored);
          this.toasts.success(SUCCESS, $localize`:@@games.edit.updated:Updated correctly`);
        },
        onError: (error) => this.explain(error),
      },
    );
  }

  /**
   * The course is not read again here: the store empties its own copy, and the draft is cleared to
   * match.
   */
  protected deleteAllCodeAndTutorials(): void {
    void this.store.deleteCodeTutorials({
      onSuccess: () => this.draft.clear(),
      onError: (error) => this.explain(error),
    });
  }

  /** Opens the editor again with what a reload has interrupted. */
  private restore(): void {
    // Called after the course and after the permissions, whichever comes last. The earlier call
    // finds one of them lacking and stops before it touches the typed work.
    const isKnown = this.store.isLoaded('course') && this.store.permissions.canEdit();
    // The store's method flips the mode, so it may be called only when there was something to
    // restore; otherwise it would open the editor for nothing.
    if (isKnown && this.typed?.restore()) this.store.toggleEditionMode();
  }

  private explain(error: Error): void {
    // A refused video address is something the developer can correct, so it gets its own words
    // instead of the general failure message.
    if (error instanceof InvalidVideoUrlError) {
      this.toasts.error(
        $localize`:@@games.videos.invalid.title:Invalid video`,
        $localize`:@@games.videos.invalid.text:Video URL is not valid`,
      );
    } else {
      this.toasts.failure(error);
    }
  }

  /**
   * Relies on the store having set the game before it reports success; earlier, the title would
   * still be "loading".
   */
  private updateMeta(episodes: readonly TutorialEpisode[]): void {
    const { title, cover } = this.store.game();
    // The first text part in the order of the course, even if it belongs to a later episode.
    // Without one, the description ends after its opening words.
    const text = episodes.flatMap(({ parts }) => parts).find(({ type }) => type === 'text');
    const description = $localize`:@@games.tutorials.description:Code & tutorials for `;
    this.meta.updateAll(
      $localize`:@@games.tutorials.pageTitle:Code & Tutorials for ${title}:game:`,
      `${description} ${this.reader.textOf(text?.content ?? '')}`,
      `${AppConstants.BUCKET}/games/${cover}`,
    );
    this.meta.setCanonicalUrl(`games/${this.gameId}/code-and-tutorials`);
  }
}
