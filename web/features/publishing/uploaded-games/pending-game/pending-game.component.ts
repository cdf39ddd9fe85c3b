/*
 * Draws one pending game with a delete button and a link to its page, where the query parameter
 * `isPendingGame` tells it from an approved one. The delete button opens a dialog that does the
 * deletion; its `deleted` event is passed on to the parent. The component has no access to the
 * store and works only from its inputs.
 */
import { Component, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucidePencil, LucideTrash2 } from '@ui-kit/icons';
import type { PendingGameSummary } from '@kernel/records/game';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { DialogPendingDelete } from '../delete-game/dialog-pending-delete.component';

/** The card of a game that awaits approval. */
@Component({
  selector: 'app-pending-game',
  imports: [
    DialogComponent,
    DialogPendingDelete,
    LucidePencil,
    LucideTrash2,
    RouterLink,
    TooltipDirective,
  ],
  template: `
    <div class="cover">
      <img [src]="game().cover" [alt]="coverText()" />
      <div class="overlay">
        <h3>{{ game().title }}</h3>
        <div>
          <button
            type="button"
            class="button button--icon"
            aria-label="Delete"
            i18n-aria-label="@@uploaded-games.pending.delete"
            tooltip="Delete"
            i18n-tooltip="@@uploaded-games.pending.delete"
            (click)="deletion.open()"
          >
            <svg lucideTrash2 [size]="20"></svg>
          </button>
          <a
            class="button button--icon"
            aria-label="Edit and view"
            i18n-aria-label="@@uploaded-games.pending.edit"
            tooltip="Edit and view"
            i18n-tooltip="@@uploaded-games.pending.edit"
            [routerLink]="['/games', game().id]"
            [queryParams]="{ isPendingGame: true }"
          >
            <svg lucidePencil [size]="20"></svg>
          </a>
        </div>
      </div>
    </div>
    <p i18n="@@uploaded-games.pending.state">Pending...</p>
    <qg-dialog #deletion width="300px">
      <dialog-pending-delete
        [dialog]="deletion"
        [pendingGameId]="game().id"
        [userHasPassword]="userHasPassword()"
        (deleted)="deleted.emit()"
      />
    </qg-dialog>
  `,
  styleUrl: './pending-game.component.css',
})
export class PendingGameComponent {
  readonly game = input.required<PendingGameSummary>();
  /**
   * Only handed through to the delete dialog.
   */
  readonly userHasPassword = input.required<boolean>();
  /**
   * Carries no id, so the parent has to know which card it listens to. Taking the game off the
   * list is left to the parent as well.
   */
  readonly deleted = output<void>();

  /**
   * A plain function instead of a computed: the template calls it and thereby still depends on
   * `game`. The title "Kite" gives "Kite cover".
   */
  protected readonly coverText = () => `${this.game().title} cover`;
}
