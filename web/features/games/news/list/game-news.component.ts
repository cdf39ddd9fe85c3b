/*
 * Shows the news of a game page by page, with first load, paging and search all ending in
 * getNewsFromGame of its own store. The first load also sets the page's meta data and, for a
 * logged-in visitor, fetches the permissions. Paging and search go through fetchNews, which passes
 * no callbacks, so they leave meta data and permissions as they are.
 */
import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { LucideArrowLeft, LucideNewspaper, LucidePencil } from '@ui-kit/icons';
import { GetPersonalDataAboutGameHandler } from '@backend/games/games.handlers';
import { MetaService } from '@kernel/meta/meta.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import type { GameNewsGameInfo } from '@kernel/records/game-new';
import { leaveIfMissing } from '@kernel/routing/missing-page';
import { ToastService } from '@kernel/toasts/toast.service';
import { GamePicturePipe } from '@ui-kit/game-cards/game-picture.pipe';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { SearchBoxComponent } from '@ui-kit/search-box/search-box.component';
import { PagerComponent } from '@ui-kit/pager/pager.component';
import { describeNews } from '../shared/news-meta';
import { NewsPathComponent } from '../shared/news-path.component';
import { GameNewCreateFormComponent } from '../writing/game-new-create-form.component';
import { GameNewsStore } from './game-news.store';
import { PostPreviewComponent } from './post-preview.component';

/** Everything that the developers of a game have told its players. */
@Component({
  selector: 'app-game-news',
  imports: [
    SearchBoxComponent,
    GameNewCreateFormComponent,
    GamePicturePipe,
    LoadFailedComponent,
    LucideArrowLeft,
    LucideNewspaper,
    LucidePencil,
    NewsPathComponent,
    PagerComponent,
    PostPreviewComponent,
    RouterLink,
  ],
  providers: [GameNewsStore, provideQueryBus([GetPersonalDataAboutGameHandler])],
  templateUrl: './game-news.component.html',
  styleUrl: './game-news.component.css',
})
export class GameNewsComponent {
  protected readonly store = inject(GameNewsStore);
  private readonly meta = inject(MetaService);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastService);

  protected readonly searchControl = signal('');
  /** What the address names the game by. */
  private readonly gameId = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';

  constructor() {
    this.load();
  }

  protected load(): void {
    void this.store.getNewsFromGame({
      gameId: this.gameId,
      // Permissions have to wait for this answer: the address may hold a word such as comet, while
      // they are asked for by the game's numeric id.
      onSuccess: (game) => {
        this.updateMeta(game);
        if (this.store.isLoggedIn()) void this.store.fetchPermissions({ gameId: game.id });
      },
      onError: (failure) => {
        // A toast is shown only when leaveIfMissing returns false, so a failure it has dealt with
        // is not reported twice.
        if (!leaveIfMissing(this.router, failure)) this.toasts.failure(failure);
      },
    });
  }

  protected fetchNews(): void {
    // Text made of spaces alone becomes an empty filter, which the store leaves out of the
    // request.
    const titleFilter = this.searchControl().trim();
    void this.store.getNewsFromGame({ gameId: this.gameId, titleFilter });
  }

  /** What is searched for may well have no page as late as the one that is open. */
  protected search(): void {
    this.getPage(1);
  }

  protected getPage(page: number): void {
    // Has to come before the fetch, which names no page itself and relies on the one set in the
    // store. The search text is read anew there, so turning pages also applies what the box holds
    // by then.
    this.store.setPage(page);
    this.fetchNews();
  }

  private updateMeta(game: GameNewsGameInfo): void {
    const title = $localize`:@@games.news.pageTitle:${game.title}:game: news and announcements - Quorvel Games`;
    describeNews(this.meta, game, title, `games/${this.gameId}/news`);
  }
}
