/*
 * Lists the panel's games as cards, with a search field and a button that opens the form for a new
 * one. The rows, the search text and the open state all live in injected objects, so this
 * component has no state of its own to lose.
 */
import { Component, inject } from '@angular/core';
import { LucideGamepad2 } from '@ui-kit/icons';
import { PagedListComponent } from '../../lists/paged-list.component';
import { AdminPage } from '../admin-page';
import { AdminPanelStore } from '../admin-panel.store';
import { GameCardComponent } from './game-card.component';
import { GameDraft, NewGameComponent } from './new-game.component';

/**
 * Tracking by id keeps a card, and a dialog open in it, when its row is replaced by an edited one.
 */
@Component({
  selector: 'app-admin-games',
  imports: [GameCardComponent, LucideGamepad2, NewGameComponent, PagedListComponent],
  styles: `
    .games {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(min(100%, 18rem), 1fr));
      gap: var(--space-3);
    }
  `,
  template: `
    <app-paged-list total="Total games:" [list]="store.games" [(searchInput)]="page.searchInput">
      <button
        slot="actions"
        type="button"
        class="button"
        [attr.aria-expanded]="draft.isOpen()"
        (click)="activeNewGame()"
      >
        <svg lucideGamepad2 [size]="18"></svg>
        New
      </button>
      <div slot="form">
        @if (draft.isOpen()) {
          <app-new-game />
        }
      </div>
      <div class="games">
        @for (game of store.games.rows(); track game.id) {
          <app-admin-game-card [game]="game" />
        }
      </div>
    </app-paged-list>
  `,
})
export class GamesComponent {
  protected readonly store = inject(AdminPanelStore);
  protected readonly page = inject(AdminPage);
  protected readonly draft = inject(GameDraft);

  protected activeNewGame(): void {
    this.draft.isOpen.update((isOpen) => !isOpen);
  }
}
