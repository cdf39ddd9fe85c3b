/*
 * Lists the reported users held by the panel's store; each row acts on that store by itself, so no
 * events are bound here.
 */
import { Component, inject } from '@angular/core';
import { PagedListComponent } from '../list/paged-list.component';
import { ModerationPanelStore } from '../moderation-panel.store';
import { ReportedUserComponent } from './reported-user.component';

/**
 * Tracking by report id lets the remaining rows keep their components when one leaves the list.
 */
@Component({
  selector: 'app-users-reports',
  imports: [PagedListComponent, ReportedUserComponent],
  styleUrl: './reported-users.css',
  template: `
    <app-paged-list list="userReports">
      <div class="rows">
        @for (report of store.userReports(); track report.id) {
          <app-reported-user [userReport]="report" />
        }
      </div>
    </app-paged-list>
  `,
})
export class UsersReportsComponent {
  protected readonly store = inject(ModerationPanelStore);
}
