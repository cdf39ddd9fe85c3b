/*
 * Shows one user of the admin list and deletes that user through the shared AdminPanelStore. The
 * row keeps no copy of the record: its role and busy state are computed from the user input and
 * the store, so they change along with them.
 */
import { DatePipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideExternalLink } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { ToastService } from '@kernel/toasts/toast.service';
import { RoleBadgeComponent } from '@ui-kit/role-badge/role-badge.component';
import { RowTroubleComponent } from '../../lists/row-trouble.component';
import { AdminPanelStore } from '../admin-panel.store';
import type { AdminUser } from '../data/admin.records';
import { RowActionsComponent } from '../rows/row-actions.component';
import { DialogEditUser } from './dialog-edit-user.component';

@Component({
  selector: 'app-user-row',
  imports: [
    DatePipe,
    DialogEditUser,
    LucideExternalLink,
    RoleBadgeComponent,
    RouterLink,
    RowActionsComponent,
    RowTroubleComponent,
    SrcsetPipe,
  ],
  styleUrl: './user-row.component.css',
  templateUrl: './user-row.component.html',
})
export class UserRowComponent {
  readonly user = input.required<AdminUser>();

  protected readonly store = inject(AdminPanelStore);
  private readonly toasts = inject(ToastService);
  protected readonly pictures = `${AppConstants.BUCKET}/users/`;
  /**
   * True for the ADMIN role alone; a FOUNDER or MODERATOR gives false.
   */
  protected readonly isAdmin = computed(() => this.user().role === AppConstants.ROLES.ADMIN);
  /**
   * Looks up this user's id among the busy rows, so work on another row leaves this one usable.
   */
  protected readonly isBusy = computed(() => this.store.users.busyRows().has(this.user().id));

  protected delete(): void {
    // The outcome is reported through the callbacks, which is why the returned value is dropped.
    void this.store.deleteUser(this.user().id, {
      onSuccess: () => this.toasts.success('Éxito', 'Usuario eliminado'),
      onError: (error) => this.toasts.failure(error),
    });
  }
}
