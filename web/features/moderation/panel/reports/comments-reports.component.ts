/*
 * Lists the reported comments and ties the events of their cards to the store. Discarding and
 * striking send a call through the store and settle the row under the report's number. A ban sends
 * nothing from here: it only drops the row whose number the event carries.
 */
import { Component, inject } from '@angular/core';
import type { CommentReport } from '@kernel/records/moderation';
import { PagedListComponent } from '../../lists/paged-list.component';
import { RowTroubleComponent } from '../../lists/row-trouble.component';
import { ReportedUserComponent } from '../../reviews/reports/reported-user.component';
import { ModerationPanelStore } from '../moderation-panel.store';

@Component({
  selector: 'app-comments-reports',
  imports: [PagedListComponent, ReportedUserComponent, RowTroubleComponent],
  styleUrl: '../../reviews/reports/reported-users.css',
  template: `
    <app-paged-list [list]="store.commentsReports">
      <div class="rows">
        @for (report of store.commentsReports.rows(); track report.id) {
          <app-reported-user
            [commentReport]="report"
            [isBusy]="store.commentsReports.busyRows().has(report.id)"
            (discarded)="store.deleteCommentReport(report.id)"
            (struck)="strike(report)"
            (banned)="store.commentsReports.dropRow($event)"
          >
            <app-row-trouble [list]="store.commentsReports" [row]="report.id" />
          </app-reported-user>
        }
      </div>
    </app-paged-list>
  `,
})
export class CommentsReportsComponent {
  protected readonly store = inject(ModerationPanelStore);

  /** The user reads the words of whoever reported the comment. */
  protected strike({ id, reason, user }: CommentReport): void {
    // Report 1 about user 3 for 'Spam' sends exactly these three values. The promise isn't
    // awaited, as a failure is shown in the row through the list's troubles.
    void this.store.deleteCommentAndStrikeUser({ commentReportId: id, reason, userId: user.id });
  }
}
