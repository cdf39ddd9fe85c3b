/*
 * Takes a moderator's reason for banning a reported game and sends it off. The form in the
 * template emits the typed text, `banGame` joins it to the two numbers from `data` and hands all
 * three to the store, and the callback passed along tells the parent and closes the dialog. While
 * the store's `state` is 'loading', the form shows a loader and blocks its confirm button.
 */
import { Component, inject, input, output } from '@angular/core';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { PANEL_TEXTS } from '../reviews/panel-texts';
import { DecisionStore } from './decision.store';
import { ReasonFormComponent } from './reason-form.component';

@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'ban-game-dialog-mod',
  imports: [ReasonFormComponent],
  providers: [DecisionStore],
  template: `
    <app-reason-form
      title="Ban game"
      i18n-title="@@moderation.gameBan.title"
      placeholder="Why are you banning this game"
      i18n-placeholder="@@moderation.gameBan.placeholder"
      action="Ban"
      i18n-action="@@moderation.gameBan.action"
      [dialog]="dialog()"
      [subject]="'report ' + data().reportId"
      [isLoading]="store.state() === 'loading'"
      [maxLength]="320"
      (confirmed)="banGame($event)"
    >
      <p i18n="@@moderation.gameBan.prompt">
        please specify the reason why you are banning this game.
      </p>
      <p i18n="@@moderation.gameBan.warning">
        IMPORTANT: Banning a game means that it will be hidden from the store and the developer will
        have to revalidate it. An email will be sent to the developer with the reasons.
      </p>
    </app-reason-form>
  `,
})
export class DialogBanGameMod {
  readonly dialog = input.required<DialogComponent>();
  readonly data = input.required<{ readonly reportId: number; readonly gameId: number }>();
  /** The number of the report that led to the ban. */
  readonly gameBanned = output<number>();

  /**
   * Comes from this component's own `providers`, so the loading state is not shared with another
   * dialog.
   */
  protected readonly store = inject(DecisionStore);
  private readonly texts = inject(PANEL_TEXTS);

  protected banGame(reason: string): void {
    // Read once, before the request starts: the callback then emits the number that was sent, even
    // if `data` changes meanwhile.
    const { reportId, gameId } = this.data();
    void this.store.banGame(
      { gameId, reportId, reason },
      {
        done: this.texts.gameBanned,
        // Emits first, so the parent's handler runs before the dialog is asked to close.
        onSettled: () => {
          this.gameBanned.emit(reportId);
          this.dialog().close();
        },
      },
    );
  }
}
