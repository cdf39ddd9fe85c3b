import { Component, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { LucideArrowLeft, LucideNewspaper, LucidePencil, LucideSearch } from '@ui-kit/icons';
import { GetPersonalDataAboutGameHandler } from '@backend/games/games.handlers';
import { MetaService } from '@kernel/meta/meta.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import type { GameNewsGameInfo } from '@kernel/records/game-new';
import { ToastService } from '@kernel/toasts/toast.service';
import { GamePicturePipe } from '@ui-kit/game-cards/game-picture.pipe';
import { pageNumber } from '@ui-kit/pager/page-number';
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
    GameNewCreateFormComponent,
    GamePicturePipe,
    LucideArrowLeft,
    LucideNewspaper,
    LucidePencil,
    LucideSearch,
    NewsPathComponent,
    PagerComponent,
    PostPreviewComponent,
    ReactiveFormsModule,
    RouterLink,
  ],
  providers: [GameNewsStore, provideQueryBus([GetPersonalDataAboutGameHandler])],
  templateUrl: './game-news.component.html',
  styleUrl: './game-news.component.css',
})
export class GameNewsComponent {
  protected readonly store = inject(GameNewsStore);
  private readonly meta = inject(MetaService);
  private readonly toasts = inject(ToastService);

  protected readonly searchControl = new FormControl('', { nonNullable: true });
  /** What the address names the game by. */
  private readonly gameId = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';

  constructor() {
    this.load();
  }

  protected load(): void {
    void this.store.getNewsFromGame({
      gameId: this.gameId,
      hooks: {
        onSuccess: (game) => {
          this.updateMeta(game);
          if (this.store.isLoggedIn()) void this.store.fetchPermissions({ gameId: game.id });
        },
        onError: (error) => this.explain(error),
      },
    });
  }

  protected fetchNews(): void {
    void this.store.getNewsFromGame({
      gameId: this.gameId,
      titleFilter: this.searchControl.value,
      hooks: { onSuccess: () => undefined, onError: (error) => this.explain(error) },
    });
  }

  protected getPage(wanted: number | string): void {
    const page = pageNumber(wanted, this.store.maxPages());
    if (page === undefined) return;
    this.store.setPage(page);
    this.fetchNews();
  }

  private updateMeta(game: GameNewsGameInfo): void {
    const title = $localize`:@@games.news.pageTitle:${game.title}:game: news and announcements - Quorvel Games`;
    describeNews(this.meta, game, title, `games/${this.gameId}/news`);
  }

  private explain({ name, message }: Error): void {
    this.toasts.error(name, message);
  }
}
