/*
 * Lists the users held by AdminPanelStore, one row component for each, inside a paged list whose
 * search text is bound both ways to AdminPage. Rows are tracked by user id, so a row survives when
 * its record is replaced.
 */
import { Component, inject } from '@angular/core';
import { PagedListComponent } from '../../lists/paged-list.component';
import { AdminPage } from '../admin-page';
import { AdminPanelStore } from '../admin-panel.store';
import { UserRowComponent } from './user-row.component';

@Component({
  selector: 'app-admin-users',
  imports: [PagedListComponent, UserRowComponent],
  styleUrl: '../rows/rows.css',
  template: `
    <app-paged-list total="Total users:" [list]="store.users" [(searchInput)]="page.searchInput">
      <div class="rows card">
        @for (user of store.users.rows(); track user.id) {
          <app-user-row [user]="user" />
        }
      </div>
    </app-paged-list>
  `,
})
export class UsersComponent {
  protected readonly store = inject(AdminPanelStore);
  protected readonly page = inject(AdminPage);
}
