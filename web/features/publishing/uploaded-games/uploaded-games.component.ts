/*
 * Sets up the page of a developer's games: it provides the store and the query bus that the store
 * needs, then loads the pending and the approved games side by side. Each list has its own failure
 * flag, so one can fail and be fetched again without touching the other. Components below this one
 * that inject the store get this same instance, which is how they share the selected game.
 */
import { Component, inject, signal } from '@angular/core';
import { LucideGamepad2, LucideHourglass, LucideInfo } from '@ui-kit/icons';
import { CheckIfGameUrlIdentifierExistsHandler } from '@backend/games/games.handlers';
import { SearchUsersHandler } from '@backend/users/search-users.handler';
import { hideFromSearchEngines } from '@kernel/meta/hide-from-search-engines';
import { MetaService } from '@kernel/meta/meta.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { ApprovedGamesComponent } from './approved-games/approved-games.component';
import { EditGameComponent } from './edit-game/edit-game.component';
import { GameStatsComponent } from './game-stats/game-stats.component';
import { PendingGameComponent } from './pending-game/pending-game.component';
import { GetDevelopedGamesHandler, GetPendingGamesHandler } from './uploaded-games.handlers';
import { UploadedGamesStore } from './uploaded-games.store';

/** Where developers find their games, see how they do and maintain them. */
@Component({
  selector: 'app-uploaded-games',
  imports: [
    ApprovedGamesComponent,
    EditGameComponent,
    GameStatsComponent,
    LucideGamepad2,
    LucideHourglass,
    LucideInfo,
    PendingGameComponent,
    TooltipDirective,
  ],
  providers: [
    UploadedGamesStore,
    provideQueryBus([
      GetDevelopedGamesHandler,
      GetPendingGamesHandler,
      CheckIfGameUrlIdentifierExistsHandler,
      SearchUsersHandler,
    ]),
  ],
  templateUrl: './uploaded-games.component.html',
  styleUrl: './uploaded-games.component.css',
})
export class UploadedGamesComponent {
  protected readonly store = inject(UploadedGamesStore);
  private readonly toasts = inject(ToastService);
  /** A list that could not be loaded says nothing about the games. */
  protected readonly hasPendingFailed = signal(false);
  /**
   * Kept apart from an empty list, which would otherwise look as if the developer had no approved
   * games.
   */
  protected readonly hasApprovedFailed = signal(false);
  /**
   * An arrow function, so it keeps `this` when it is passed on as a bare hook, as `publishGame`
   * does.
   */
  private readonly explain = (error: Error) => this.toasts.failure(error);

  constructor() {
    // `inject` works only while the component is being constructed, so this cannot move into a
    // later callback.
    inject(MetaService).updateTitle($localize`:@@uploaded-games.title:Uploaded Games`);
    hideFromSearchEngines();
    // Neither load waits for the other. The fields above are initialised before the constructor
    // body, so the flags and `explain` are ready.
    this.fetchPendingGames();
    this.fetchApprovedGames();
  }

  protected fetchPendingGames(): void {
    // Cleared before the request, so that a further attempt does not keep showing the old failure.
    this.hasPendingFailed.set(false);
    void this.store.getUserPersonalPendingGames({
      onError: (error) => {
        this.hasPendingFailed.set(true);
        this.explain(error);
      },
    });
  }

  protected fetchApprovedGames(): void {
    this.hasApprovedFailed.set(false);
    void this.store.getUserPersonalDevelopedGames({
      onError: (error) => {
        this.hasApprovedFailed.set(true);
        this.explain(error);
      },
    });
  }

  /**
   * Needs a selected game, since the store takes the id from the selection. The game is already
   * marked as published when the toast appears.
   */
  protected publishGame(): void {
    void this.store.publishGame({
      onSuccess: () =>
        this.toasts.success(
          SUCCESS,
          $localize`:@@uploaded-games.published:Your game is now published`,
        ),
      onError: this.explain,
    });
  }
}
