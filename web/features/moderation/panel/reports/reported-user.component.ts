/*
 * Turns the decisions on one report, of a user or of a comment, into calls on the panel's store.
 * The kind of report is read from commentReport each time, and it picks the store method or the
 * list; what both kinds share is read through report. Calls to the store aren't awaited here.
 */
import { Component, computed, inject, input } from '@angular/core';
import { LucideChevronDown } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import type { CommentReport, UserReport } from '@kernel/records/moderation';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { MenuComponent } from '@ui-kit/menu/menu.component';
import { DialogPermanentBanMod } from '../../dialogs/dialog-permanent-ban-mod.component';
import { DialogTemporalBanMod } from '../../dialogs/dialog-temporal-ban-mod.component';
import { ModerationPanelStore } from '../moderation-panel.store';
import { ReportCardComponent } from './report-card.component';

/** A user who was reported, or whose comment was, and what can be done about it. */
@Component({
  selector: 'app-reported-user',
  imports: [
    DialogComponent,
    DialogPermanentBanMod,
    DialogTemporalBanMod,
    LucideChevronDown,
    MenuComponent,
    ReportCardComponent,
    SrcsetPipe,
  ],
  styleUrl: './reported-user.component.css',
  templateUrl: './reported-user.component.html',
})
export class ReportedUserComponent {
  // One of the two is given.
  readonly userReport = input<UserReport>();
  readonly commentReport = input<CommentReport>();

  protected readonly store = inject(ModerationPanelStore);
  protected readonly bucket = AppConstants.BUCKET;
  /**
   * The assertion only satisfies the type checker: with neither input given this is undefined, and
   * reading id from it throws.
   */
  protected readonly report = computed(() => (this.userReport() ?? this.commentReport())!);

  /**
   * An id doesn't tell which kind of report it belongs to, so the input that is set chooses the
   * method.
   */
  protected discard(): void {
    const { id } = this.report();
    void (this.commentReport()
      ? this.store.deleteCommentReport(id)
      : this.store.deleteUserReport(id));
  }

  /** The user reads the words of whoever reported them. */
  protected strike(): void {
    const { id: reportId, reason, user } = this.report();
    // The part that both calls need. The report's id and the user's are separate numbers and must
    // not be swapped.
    const strike = { reportId, reason, userId: user.id };
    const comment = this.commentReport();
    if (comment) {
      // A comment report adds its type and the comment's own id, because the comment is deleted in
      // the same call that strikes its author.
      const { type } = comment;
      const commentId = comment.comment.id;
      void this.store.deleteCommentAndStrikeUser({ ...strike, type, commentId });
    } else {
      void this.store.strikeUser(strike);
    }
  }

  /**
   * Takes the row out of the list it stands in: report 12 leaves commentsReports if it is about a
   * comment, else userReports.
   */
  protected drop(reportId: number): void {
    this.store.dropRow(this.commentReport() ? 'commentsReports' : 'userReports', reportId);
  }
}
