/*
 * Lets a moderator ban a user for a day, a week or a month. The length is held here in a signal
 * that the buttons set and the shared ban form reads as its `until` input, while the reason, the
 * request and the closing are left to that form. Both work with the one store provided here, so a
 * ban sent by the form also locks the buttons.
 */
import { Component, inject, input, output, signal } from '@angular/core';
import type { BanLength } from '@kernel/ports/reports.service';
import type { CommentReport, UserReport } from '@kernel/records/moderation';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { PANEL_TEXTS } from '../reviews/panel-texts';
import { DecisionStore } from './decision.store';
import { UserBanComponent } from './user-ban.component';

/**
 * The chosen button is disabled because pressing it again would change nothing; the
 * `.chosen:disabled` style keeps it from looking faded like the ones locked during loading.
 */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'temporal-ban-mod-dialog',
  imports: [UserBanComponent],
  providers: [DecisionStore],
  styles: `
    .button-row {
      margin-block: var(--space-3) var(--space-5);
    }

    .chosen:disabled {
      opacity: 1;
      cursor: default;
    }
  `,
  template: `
    <app-user-ban
      title="User temporal ban"
      i18n-title="@@moderation.temporalBan.title"
      [dialog]="dialog()"
      [done]="texts.temporallyBanned"
      [until]="until()"
      [userReport]="userReport()"
      [commentReport]="commentReport()"
      (userBanned)="userBanned.emit($event)"
    >
      <p i18n="@@moderation.temporalBan.length">please specify how long the user will be banned:</p>
      <div class="button-row">
        @for (length of lengths; track length.value) {
          <button
            type="button"
            class="button button--small"
            [class.chosen]="until() === length.value"
            [attr.aria-pressed]="until() === length.value"
            [disabled]="until() === length.value || store.state() === 'loading'"
            (click)="until.set(length.value)"
          >
            {{ length.label }}
          </button>
        }
      </div>
      <p i18n="@@moderation.temporalBan.prompt">
        Please specify the reason why the user will be temporally banned:
      </p>
    </app-user-ban>
  `,
})
export class DialogTemporalBanMod {
  readonly dialog = input.required<DialogComponent>();
  readonly userReport = input<UserReport>();
  readonly commentReport = input<CommentReport>();
  readonly userBanned = output<number>();

  protected readonly texts = inject(PANEL_TEXTS);
  /**
   * The same instance that `UserBanComponent` injects. Providing another one there would leave the
   * length buttons enabled during a request.
   */
  protected readonly store = inject(DecisionStore);
  /**
   * Starts with a valid length, so the form can be sent without touching the buttons. After a
   * click on "1 week" the signal holds '1 week', that button becomes the pressed one, and the next
   * ban is sent with it.
   */
  protected readonly until = signal<BanLength>('1 day');
  protected readonly lengths: readonly { value: BanLength; label: string }[] = [
    { value: '1 day', label: $localize`:@@moderation.temporalBan.day:1 day` },
    { value: '1 week', label: $localize`:@@moderation.temporalBan.week:1 week` },
    { value: '1 month', label: $localize`:@@moderation.temporalBan.month:1 month` },
  ];
}
