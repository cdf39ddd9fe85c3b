/*
 * Lists the games that wait for a decision, page by page, with one component for each. The rows
 * come from the review store, while the panel's texts say whether they can be searched.
 */
import { Component, inject } from '@angular/core';
import { PagedListComponent } from '../../lists/paged-list.component';
import { PANEL_TEXTS } from '../panel-texts';
import { ReviewStore } from '../review.store';
import { PendingGameComponent } from './pending-game.component';

/**
 * Tracking by game id keeps the component of a waiting game in place when another is decided and
 * its row dropped.
 */
@Component({
  selector: 'app-pending-games',
  imports: [PagedListComponent, PendingGameComponent],
  styles: `
    .rows {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--space-5);
    }
  `,
  template: `
    <app-paged-list
      total="Total pending games:"
      [list]="store.pendingGames"
      [isSearchable]="texts.isSearchable"
    >
      <div class="rows">
        @for (game of store.pendingGames.rows(); track game.id) {
          <app-pending-game [game]="game" />
        }
      </div>
    </app-paged-list>
  `,
})
export class PendingGamesComponent {
  protected readonly store = inject(ReviewStore);
  protected readonly texts = inject(PANEL_TEXTS);
}
