/*
 * Shows one post and lets it be edited and deleted, with the post and its game held in the store.
 * Loading asks by whatever the address holds, a word or a number, and then sets the meta data and
 * fetches the permissions of a logged-in visitor. An edit updates the store, the address and the
 * meta data in that order, and a deletion leads back to the game's news.
 */
import { DatePipe, Location } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { LucideArrowLeft, LucidePencil, LucideTrash2 } from '@ui-kit/icons';
import { GetPersonalDataAboutGameHandler } from '@backend/games/games.handlers';
import { AppConstants } from '@kernel/environment/app-constants';
import { MetaService } from '@kernel/meta/meta.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import type { GameNew } from '@kernel/records/game-new';
import { leaveIfMissing } from '@kernel/routing/missing-page';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { DeleteConfirmDialog } from '@ui-kit/confirm-dialogs/delete-confirm-dialog.component';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { GamePicturePipe } from '@ui-kit/game-cards/game-picture.pipe';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { ShareOptionsComponent } from '../../share/share-options.component';
import { NewsCoverPipe } from '../shared/news-cover.pipe';
import { describeNews } from '../shared/news-meta';
import { NewsPathComponent } from '../shared/news-path.component';
import { GameNewEditFormComponent } from '../writing/game-new-edit-form.component';
import { GameNewDetailsStore } from './game-new-details.store';
import { GetGameNewHandler } from './get-game-new.handler';

/** One post of a game's news, in full. */
@Component({
  selector: 'app-game-new-details',
  imports: [
    DatePipe,
    DeleteConfirmDialog,
    DialogComponent,
    GameNewEditFormComponent,
    GamePicturePipe,
    LoadFailedComponent,
    LucideArrowLeft,
    LucidePencil,
    LucideTrash2,
    NewsCoverPipe,
    NewsPathComponent,
    RouterLink,
    ShareOptionsComponent,
  ],
  providers: [
    GameNewDetailsStore,
    provideQueryBus([GetGameNewHandler, GetPersonalDataAboutGameHandler]),
  ],
  templateUrl: './game-new-details.component.html',
  styleUrl: './game-new-details.component.css',
})
export class GameNewDetailsComponent {
  protected readonly store = inject(GameNewDetailsStore);
  private readonly location = inject(Location);
  private readonly meta = inject(MetaService);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastService);

  private readonly address = inject(ActivatedRoute).snapshot.paramMap;
  private readonly gameId = this.address.get('gameId') ?? '';
  /**
   * Prefers the post's word and takes its number when the word is null or empty: post 12 without a
   * url, under comet, gives /games/comet/news/12. It has a meaning only once a post is in the
   * store.
   */
  private readonly path = computed(() => {
    const post = this.store.gameNew();
    return `/games/${this.gameId}/news/${post?.url || post?.id}`;
  });
  protected readonly url = computed(() => AppConstants.SERVER + this.path());

  constructor() {
    this.load();
  }

  protected load(): void {
    void this.store.getGameNew({
      newId: this.address.get('gameNewId') ?? '',
      // The store has taken in the answer before it calls this, which updateMeta relies on, as it
      // reads post and game from there.
      onSuccess: ({ gameInfo: { id: gameId } }) => {
        this.updateMeta();
        if (this.store.isLoggedIn()) void this.store.fetchPermissions({ gameId });
      },
      onError: (failure) => {
        // Whatever leaveIfMissing does not take care of, such as a server error, is shown as a
        // toast.
        if (!leaveIfMissing(this.router, failure)) this.toasts.failure(failure);
      },
    });
  }

  protected showEdited(post: GameNew): void {
    // Must come first: path is computed from the stored post, so the next steps would otherwise
    // still use the old address and title.
    this.store.setGameNew(post);
    // Its old address may lead nowhere now.
    this.location.replaceState(this.path());
    this.updateMeta();
  }

  protected deleteGameNew(): void {
    void this.store.deleteGameNew({
      onSuccess: () => {
        this.toasts.success(SUCCESS, $localize`:@@games.news.deleted:Game post deleted correctly`);
        // Replaces the history entry of the deleted post, so that going back does not open it
        // again.
        void this.router.navigate(['/games', this.gameId, 'news'], { replaceUrl: true });
      },
    });
  }

  private updateMeta(): void {
    const game = this.store.gameInfo();
    // Both callers run after a post has been put into the store, so there is one to read here.
    const title = `${this.store.gameNew()!.title} | ${game.title} - Quorvel Games`;
    // Drops the leading slash, so /games/comet/news/12 is passed as games/comet/news/12, the same
    // form that the list of news uses.
    describeNews(this.meta, game, title, this.path().slice(1));
  }
}
