/*
 * Shows the pending games as rows inside a paged list, which is told the list's name and its own
 * label for the total. Rows are tracked by id, so a game that stays keeps its component when
 * others go.
 */
import { Component, inject } from '@angular/core';
import { PagedListComponent } from '../list/paged-list.component';
import { ModerationPanelStore } from '../moderation-panel.store';
import { PendingGameComponent } from './pending-game.component';

@Component({
  selector: 'app-pending-games',
  imports: [PagedListComponent, PendingGameComponent],
  styles: `
    .rows {
      display: grid;
      gap: var(--space-5);
    }
  `,
  template: `
    <app-paged-list list="pendingGames" total="Total pending games:">
      <div class="rows">
        @for (game of store.pendingGames(); track game.id) {
          <app-pending-game [game]="game" />
        }
      </div>
    </app-paged-list>
  `,
})
export class PendingGamesComponent {
  protected readonly store = inject(ModerationPanelStore);
}
