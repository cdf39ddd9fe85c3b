/*
 * Lists the games of one event and lets them be removed. The address word in the route is enough
 * to ask for both the event and its games, but a removal needs the event's number and so has to
 * wait for the event. The component starts requests and shows titles and toasts; the records, the
 * filter and the progress live in the store, which is provided here together with the handlers for
 * its two queries.
 */
import { Component, computed, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { ActivatedRoute, Router, RouterLink, RouterLinkActive } from '@angular/router';
import { LucideGamepad2, LucideSearch, LucideX } from '@ui-kit/icons';
import { GetEventGamesHandler, GetEventHandler } from '@backend/events/events.handlers';
import { hideFromSearchEngines } from '@kernel/meta/hide-from-search-engines';
import { MetaService } from '@kernel/meta/meta.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { leaveIfMissing } from '@kernel/routing/missing-page';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { GamePicturePipe } from '@ui-kit/game-cards/game-picture.pipe';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { EventHeadComponent } from '../shared/event-head.component';
import { EventModerationStore } from './event-moderation.store';

/** Where those who look after an event take games out of it. */
@Component({
  selector: 'qg-event-moderation',
  imports: [
    EventHeadComponent,
    GamePicturePipe,
    LoadFailedComponent,
    LoaderComponent,
    LucideGamepad2,
    LucideSearch,
    LucideX,
    ReactiveFormsModule,
    RouterLink,
    RouterLinkActive,
  ],
  providers: [EventModerationStore, provideQueryBus([GetEventGamesHandler, GetEventHandler])],
  templateUrl: './event-moderation.component.html',
  styleUrl: './event-moderation.component.css',
})
export class EventModerationComponent {
  protected readonly store = inject(EventModerationStore);
  private readonly meta = inject(MetaService);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastService);
  protected readonly url = inject(ActivatedRoute).snapshot.paramMap.get('url') ?? '';

  protected readonly search = new FormControl('', { nonNullable: true });
  /**
   * True while one or more of the three requests runs, so a slow event keeps it true even after
   * the games have come.
   */
  protected readonly isLoading = computed(() =>
    (['event', 'games', 'removal'] as const).some((name) => this.store.isLoading(name)),
  );

  constructor() {
    this.load();
    hideFromSearchEngines();
  }

  /**
   * The two requests start together and neither waits for the other, so the games may arrive
   * first. Calling this again repeats both.
   */
  protected load(): void {
    void this.store.getEvent(this.url, {
      onSuccess: ({ name }) =>
        this.meta.updateTitle(
          $localize`:@@events.moderation.title:Moderation panel for ${name}:INTERPOLATION:`,
        ),
      // Handed the error so that a missing event can lead away from this page; after a 502 the
      // page stays and can try again.
      onError: (error) => leaveIfMissing(this.router, error),
    });
    void this.store.getEventGames(this.url);
  }

  protected searchEventGames(): void {
    // The filter goes in first, because the request takes it from the store.
    this.store.search(this.search.value);
    void this.store.getEventGames(this.url);
  }

  /**
   * Call it once the event is loaded; the store takes the event's number from there.
   */
  protected removeEventGame(gameId: number): void {
    void this.store.removeEventGame(gameId, {
      onSuccess: () =>
        this.toasts.success(
          SUCCESS,
          $localize`:@@events.moderation.removed:Game removed from event`,
        ),
    });
  }
}
