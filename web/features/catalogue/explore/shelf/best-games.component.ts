/*
 * Passes the shelves' requests for games on to the showcase's store. The games return through the
 * store's state, not through these methods.
 */
import { DecimalPipe } from '@angular/common';
import { Component, inject } from '@angular/core';
import { LucideCrown, LucideDownload, LucideStar, LucideThumbsUp } from '@ui-kit/icons';
import { ExploreStore } from '../explore.store';
import { ShelfComponent } from './shelf.component';

/** The shelves at the page's end. */
@Component({
  selector: 'app-best-games',
  imports: [DecimalPipe, LucideCrown, LucideDownload, LucideStar, LucideThumbsUp, ShelfComponent],
  templateUrl: './best-games.component.html',
  styleUrl: './best-games.component.css',
})
export class BestGamesComponent {
  protected readonly store = inject(ExploreStore);

  /**
   * The promise can be dropped: the store logs a failure itself, and success fills
   * `universe.mostRated`.
   */
  protected getMostRatedGames(): void {
    void this.store.getUniverseMostRatedGames();
  }

  protected getMostDownloadedGames(): void {
    void this.store.getUniverseMostDownloadedGames();
  }
}
