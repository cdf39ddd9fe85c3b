import { Component, inject } from '@angular/core';
import { PagedListComponent } from '../list/paged-list.component';
import { ModerationPanelStore } from '../moderation-panel.store';
import { ReportedUserComponent } from './reported-user.component';

@Component({
  selector: 'app-comments-reports',
  imports: [PagedListComponent, ReportedUserComponent],
  styleUrl: './reported-users.css',
  template: `
    <app-paged-list list="commentsReports">
      <div class="rows">
        @for (report of store.commentsReports(); track report.id) {
          <app-reported-user [commentReport]="report" />
        }
      </div>
    </app-paged-list>
  `,
})
export class CommentsReportsComponent {
  protected readonly store = inject(ModerationPanelStore);
}
