/*
 * Wraps the shared form for banning a user and fixes the length to 'permanent', so the moderator
 * gives just a reason. The reports pass through to that form, and its `userBanned` event passes
 * back out with the report's number.
 */
import { Component, inject, input, output } from '@angular/core';
import type { CommentReport, UserReport } from '@kernel/records/moderation';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { PANEL_TEXTS } from '../reviews/panel-texts';
import { DecisionStore } from './decision.store';
import { UserBanComponent } from './user-ban.component';

/**
 * `DecisionStore` is provided here though the class doesn't inject it: `UserBanComponent` does,
 * and fails to be created without it.
 */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'permanent-ban-dialog-mod',
  imports: [UserBanComponent],
  providers: [DecisionStore],
  template: `
    <app-user-ban
      title="User permanent ban"
      i18n-title="@@moderation.permanentBan.title"
      until="permanent"
      [dialog]="dialog()"
      [done]="texts.permanentlyBanned"
      [userReport]="userReport()"
      [commentReport]="commentReport()"
      (userBanned)="userBanned.emit($event)"
    >
      <p i18n="@@moderation.permanentBan.prompt">
        Please specify the reason why the user will be permanently banned:
      </p>
    </app-user-ban>
  `,
})
export class DialogPermanentBanMod {
  readonly dialog = input.required<DialogComponent>();
  /**
   * One of the two has to be set, since the inner form reads the report's id while it renders.
   */
  readonly userReport = input<UserReport>();
  readonly commentReport = input<CommentReport>();
  readonly userBanned = output<number>();

  protected readonly texts = inject(PANEL_TEXTS);
}
