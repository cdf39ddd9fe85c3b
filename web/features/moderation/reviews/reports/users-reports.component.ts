/*
 * Lists the reported users page by page and connects the events of each row to the review store.
 * The row only announces a decision; this component adds the report it concerns and makes the
 * call. Busy state flows back down from the same list.
 */
import { Component, inject } from '@angular/core';
import type { UserReport } from '@kernel/records/moderation';
import { PagedListComponent } from '../../lists/paged-list.component';
import { RowTroubleComponent } from '../../lists/row-trouble.component';
import { PANEL_TEXTS } from '../panel-texts';
import { ReviewStore } from '../review.store';
import { ReportedUserComponent } from './reported-user.component';

/**
 * The events discarded and struck carry no value, so the report comes from the loop. The event
 * banned carries the report's number, which is what dropRow takes.
 */
@Component({
  selector: 'app-users-reports',
  imports: [PagedListComponent, ReportedUserComponent, RowTroubleComponent],
  styleUrl: './reported-users.css',
  template: `
    <app-paged-list
      [list]="store.userReports"
      [total]="texts.totalUserReports"
      [isSearchable]="texts.isSearchable"
    >
      <div class="rows">
        @for (report of store.userReports.rows(); track report.id) {
          <app-reported-user
            [userReport]="report"
            [isBusy]="store.userReports.busyRows().has(report.id)"
            (discarded)="store.deleteUserReport(report.id)"
            (struck)="strike(report)"
            (banned)="store.userReports.dropRow($event)"
          >
            <app-row-trouble [list]="store.userReports" [row]="report.id" />
          </app-reported-user>
        }
      </div>
    </app-paged-list>
  `,
})
export class UsersReportsComponent {
  protected readonly store = inject(ReviewStore);
  protected readonly texts = inject(PANEL_TEXTS);

  /** The user reads the words of whoever reported them. */
  protected strike({ id, reason, user }: UserReport): void {
    // The report's id tells the store which row to settle, the user's id whom to strike.
    void this.store.strikeUser({ reportId: id, reason, userId: user.id });
  }
}
