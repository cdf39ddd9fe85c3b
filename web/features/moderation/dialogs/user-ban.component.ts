/*
 * Turns a report and a typed reason into a ban. The report, whichever kind it is, supplies the
 * user and the number, while its kind decides the button's label and the field under which the
 * number is sent. The length and the final message come from the surrounding dialog, which also
 * shares its store with this component.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import type { BanLength } from '@kernel/ports/reports.service';
import type { CommentReport, UserReport } from '@kernel/records/moderation';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import type { ToastText } from '../reviews/panel-texts';
import { DecisionStore } from './decision.store';
import { ReasonFormComponent } from './reason-form.component';

/**
 * Bans a user for a report, which goes with it; for a reported comment, the comment goes too.
 * Needs the `DecisionStore` of its dialog.
 */
@Component({
  selector: 'app-user-ban',
  imports: [ReasonFormComponent],
  template: `
    <app-reason-form
      placeholder="Why this user will be banned"
      i18n-placeholder="@@moderation.userBan.placeholder"
      [dialog]="dialog()"
      [subject]="(commentReport() ? 'comment report ' : 'user report ') + report().id"
      [title]="title()"
      [action]="commentReport() ? withComment : userOnly"
      [isLoading]="store.state() === 'loading'"
      [maxLength]="320"
      (confirmed)="ban($event)"
    >
      <ng-content />
    </app-reason-form>
  `,
})
export class UserBanComponent {
  readonly dialog = input.required<DialogComponent>();
  readonly title = input.required<string>();
  readonly until = input.required<BanLength>();
  /** What the moderator reads in the end. */
  readonly done = input.required<ToastText>();
  // One of the two is given.
  readonly userReport = input<UserReport>();
  readonly commentReport = input<CommentReport>();
  /** The number of the report. */
  readonly userBanned = output<number>();

  /**
   * Not provided here, so that the dialog around it sees the same loading state.
   */
  protected readonly store = inject(DecisionStore);

  /**
   * Throws no error by itself when both inputs are missing, but the template reads `id` from it at
   * once, so one report must be there by the first render.
   */
  protected readonly report = computed(() => (this.userReport() ?? this.commentReport())!);

  protected readonly userOnly = $localize`:@@moderation.userBan.user:Ban user`;
  protected readonly withComment = $localize`:@@moderation.userBan.comment:Delete comment and ban user`;

  protected ban(reason: string): void {
    const { id, user } = this.report();
    // The two kinds are numbered under different names: a comment report 5 is sent as
    // `commentReportId: 5`, a user report 5 as `reportId: 5`. The prefix in `subject` keeps the
    // same two apart for the typed text.
    const report = this.commentReport() ? { commentReportId: id } : { reportId: id };
    void this.store.banUser(
      { userId: user.id, reason, until: this.until(), ...report },
      {
        done: this.done(),
        // Emits the report's number, not the user's, since the lists outside are told which report
        // is dealt with.
        onSettled: () => {
          this.userBanned.emit(id);
          this.dialog().close();
        },
      },
    );
  }
}
