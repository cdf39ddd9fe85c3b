/*
 * Shows one game as a card, with its cover, its facts and the actions to edit or delete it. The
 * card keeps no copy of the game: it draws the `game` input and leaves changes to
 * `AdminPanelStore`. An edited game replaces its row in `store.games`, and the list that draws
 * those rows hands it back in through the input.
 */
import { DatePipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { ToastService } from '@kernel/toasts/toast.service';
import { RowTroubleComponent } from '../../lists/row-trouble.component';
import { AdminPanelStore } from '../admin-panel.store';
import type { AdminGame } from '../data/admin.records';
import { RowActionsComponent } from '../rows/row-actions.component';
import { DialogEditGame } from './dialog-edit-game.component';

/**
 * A game without a cover still gets its title as hidden text, or the link would have no name for
 * screen readers. Each genre but the last is followed by a comma, and `wbr` lets a long list break
 * between names. For a game that is already deleted, `canDelete` is false.
 */
@Component({
  selector: 'app-admin-game-card',
  imports: [
    DatePipe,
    DialogEditGame,
    RouterLink,
    RowActionsComponent,
    RowTroubleComponent,
    SrcsetPipe,
  ],
  host: { class: 'card' },
  styles: `
    :host {
      display: grid;
      grid-template-columns: 5.5rem minmax(0, 1fr);
      grid-template-rows: 1fr auto;
      column-gap: var(--space-4);
      padding: var(--space-3);
    }

    img,
    .cover {
      display: block;
      width: 100%;
      aspect-ratio: 7 / 10;
      border-radius: var(--radius-md);
      background: var(--gradient-night);
      object-fit: cover;
    }

    .about {
      display: flex;
      flex-direction: column;
      min-width: 0;
    }

    h3 {
      margin-bottom: var(--space-1);
      font-size: var(--text-md);
      overflow-wrap: anywhere;
    }

    p {
      margin: 0;
      color: var(--color-text-soft);
      font-size: var(--text-sm);
      overflow-wrap: anywhere;
    }

    app-row-actions {
      justify-content: flex-end;
      margin-top: auto;
    }

    app-row-trouble {
      grid-column: 1 / -1;
    }
  `,
  template: `
    @let shown = game();
    <a class="cover" [routerLink]="['/games', shown.id]">
      @if (shown.coverUrl) {
        <img
          loading="lazy"
          [src]="pictures + (shown.coverUrl | srcset: 'small')"
          [alt]="shown.title"
        />
      } @else {
        <span class="visually-hidden">{{ shown.title }}</span>
      }
    </a>
    <div class="about">
      <h3>{{ shown.title }}</h3>
      <p>Launch date: {{ shown.launchDate | date: 'mediumDate' }}</p>
      <p>
        Genres:
        @for (name of shown.genresNames; track name) {
          <span>{{ name }}{{ $last ? '' : ',' }}<wbr /></span>
        }
      </p>
      <p>Developer: {{ shown.developer.name }}</p>
      <app-row-actions
        kind="game"
        width="500px"
        [id]="shown.id"
        [name]="shown.title"
        [isBusy]="isBusy()"
        [canDelete]="!shown.isDeleted"
        (deleted)="delete()"
      >
        <ng-template #edit let-dialog>
          <edit-game-dialog
            [dialog]="dialog"
            [game]="shown"
            [genres]="store.genres()"
            (gameEdited)="store.games.replaceRow($event)"
          />
        </ng-template>
      </app-row-actions>
    </div>
    <app-row-trouble [list]="store.games" [row]="shown.id" />
  `,
})
export class GameCardComponent {
  readonly game = input.required<AdminGame>();

  protected readonly store = inject(AdminPanelStore);
  private readonly toasts = inject(ToastService);
  /**
   * Only the front part of a picture's address; the template appends the cover's path after the
   * `srcset` pipe has handled it.
   */
  protected readonly pictures = `${AppConstants.BUCKET}/games/`;
  /**
   * Looked up by id, so work on one game leaves the other cards alone: with only 7 among the busy
   * rows, card 7 is busy and card 8 isn't.
   */
  protected readonly isBusy = computed(() => this.store.games.busyRows().has(this.game().id));

  /**
   * Passes the id to the store and tells the outcome in a toast. The promise isn't awaited, so
   * whatever must follow the deletion belongs in these callbacks. The card doesn't take itself off
   * the list; its row is the store's concern.
   */
  protected delete(): void {
    void this.store.deleteGame(this.game().id, {
      onSuccess: () => this.toasts.success('Éxito', 'Juego eliminado'),
      onError: (error) => this.toasts.failure(error),
    });
  }
}
