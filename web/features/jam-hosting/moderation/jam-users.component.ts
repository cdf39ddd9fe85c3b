/*
 * Lets a host page through the participants of a jam, narrow them by name, and accept or remove
 * them. getPage puts the page into the store and loads it with the text of the search box. The
 * store sends the requests and adjusts its rows; the component answers with toasts and decides
 * when the page must be loaded anew. The store is provided here, so its rows and page last as long
 * as the component.
 */
import { DatePipe } from '@angular/common';
import { Component, type OnInit, inject, input, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { LucideCheck, LucideShield, LucideX } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import type { JamParticipant } from '@kernel/records/jam';
import { isGone } from '@kernel/toasts/failure-reason';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { DeleteConfirmDialog } from '@ui-kit/confirm-dialogs/delete-confirm-dialog.component';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { PagerComponent } from '@ui-kit/pager/pager.component';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { JamUsersStore } from './jam-users.store';

/** Who takes part in the jam; those who wait for a host come first. */
@Component({
  selector: 'app-jam-users',
  imports: [
    DatePipe,
    DeleteConfirmDialog,
    DialogComponent,
    LoadFailedComponent,
    LoaderComponent,
    LucideCheck,
    LucideShield,
    LucideX,
    PagerComponent,
    ReactiveFormsModule,
    RouterLink,
    SrcsetPipe,
    TooltipDirective,
  ],
  providers: [JamUsersStore],
  templateUrl: './jam-users.component.html',
  styleUrls: ['./lists.css', './jam-users.component.css'],
})
export class JamUsersComponent implements OnInit {
  readonly jamId = input.required<number>();

  protected readonly store = inject(JamUsersStore);
  private readonly toasts = inject(ToastService);
  protected readonly searchInput = new FormControl('', { nonNullable: true });
  protected readonly pictures = `${AppConstants.BUCKET}/users/`;
  /** Whom the host is asked about. */
  protected readonly leaving = signal<JamParticipant | undefined>(undefined);

  /**
   * The first load waits for this hook because a required input can't be read in the constructor.
   */
  ngOnInit(): void {
    this.getPage(1);
  }

  /**
   * The page must be set before loading, as getJamUsers isn't told its number. A search of mere
   * spaces is trimmed to an empty name, which the store sends as no filter.
   */
  protected getPage(page: number): void {
    this.store.setPage(page);
    void this.store.getJamUsers(this.jamId(), this.searchInput.value.trim());
  }

  /**
   * The row is already marked as accepted when onSuccess runs, so no reload is needed. After a
   * failure the rows are untouched, and just the case of a participant who is gone loads the page
   * again.
   */
  protected acceptJamUser(id: number): void {
    void this.store.acceptJamUser(this.jamId(), id, {
      onSuccess: () =>
        this.toasts.success(SUCCESS, $localize`:@@jam-hosting.mod.accepted:User accepted for jam`),
      onError: (failure) => {
        this.toasts.failure(failure);
        // Another host has removed them meanwhile.
        if (isGone(failure)) this.getPage(this.store.page());
      },
    });
  }

  protected removeJamUser(id: number): void {
    void this.store.removeJamUser(this.jamId(), id, {
      // The store has taken the row out by now, so the length counts who is left. Removing one of
      // two rows leaves 1 and sends nothing; removing the last leaves 0 and loads the page again.
      onSuccess: () => {
        this.toasts.success(SUCCESS, $localize`:@@jam-hosting.mod.removed:User removed from jam`);
        // Others may move up from the next page.
        if (!this.store.jamUsers().length) this.getPage(this.store.page());
      },
    });
  }
}
