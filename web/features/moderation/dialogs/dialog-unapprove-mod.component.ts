/*
 * Takes a moderator's reason for turning down a game that waits for approval. The form emits the
 * text, `reject` sends it with the game's id through the store, and the callback then emits that
 * id and closes the dialog. No length limit is passed to the form, so its default of 10,000
 * characters holds.
 */
import { Component, inject, input, output } from '@angular/core';
import type { PendingGameRow } from '@kernel/records/moderation';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { PANEL_TEXTS } from '../reviews/panel-texts';
import { DecisionStore } from './decision.store';
import { ReasonFormComponent } from './reason-form.component';

@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'unapprove-mod-dialog',
  imports: [ReasonFormComponent],
  providers: [DecisionStore],
  template: `
    <app-reason-form
      title="Confirmation"
      i18n-title="@@moderation.reject.title"
      placeholder="Why are you rejecting this game"
      i18n-placeholder="@@moderation.reject.placeholder"
      action="Reject"
      i18n-action="@@moderation.reject.action"
      [dialog]="dialog()"
      [subject]="'game ' + pendingGame().id"
      [isLoading]="store.state() === 'loading'"
      (confirmed)="reject($event)"
    >
      <p i18n="@@moderation.reject.prompt">
        Please specify the reason why this game will be not approved
      </p>
    </app-reason-form>
  `,
})
export class DialogUnapproveMod {
  readonly dialog = input.required<DialogComponent>();
  readonly pendingGame = input.required<PendingGameRow>();
  /** The number of the game, once it waits no longer. */
  readonly gameRejected = output<number>();

  protected readonly store = inject(DecisionStore);
  private readonly texts = inject(PANEL_TEXTS);

  protected reject(reason: string): void {
    // The id is kept from before the request, so the callback still names the rejected game if the
    // input has moved on to another row.
    const { id: pendingGameId } = this.pendingGame();
    void this.store.rejectPendingGame(
      { pendingGameId, reason },
      {
        done: this.texts.gameRejected,
        // The parent is told before the dialog closes; a handler that takes the row out of its
        // list therefore runs first.
        onSettled: () => {
          this.gameRejected.emit(pendingGameId);
          this.dialog().close();
        },
      },
    );
  }
}
