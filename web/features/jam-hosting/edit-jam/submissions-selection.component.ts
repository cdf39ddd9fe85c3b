/*
 * Lets hosts search and page through a jam's games, choose some for the selection and save or
 * remove them. The store holds the lists, the filter and the page; this component triggers the
 * loading and reports success in toasts. It expects the jam to be in the store when it is created.
 */
import { Component, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { LucidePlus, LucideX } from '@ui-kit/icons';
import type { JamSubmission } from '@kernel/records/jam';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { PagerComponent } from '@ui-kit/pager/pager.component';
import { HostedGameComponent } from '../game-card.component';
import { EditJamStore } from './edit-jam.store';

/** Where hosts choose the games that the jam's page shows first. */
@Component({
  selector: 'app-submissions-selection',
  imports: [
    HostedGameComponent,
    LoadFailedComponent,
    LucidePlus,
    LucideX,
    PagerComponent,
    ReactiveFormsModule,
  ],
  templateUrl: './submissions-selection.component.html',
  styleUrl: './submissions-selection.component.css',
})
export class SubmissionsSelectionComponent {
  protected readonly store = inject(EditJamStore);
  private readonly toasts = inject(ToastService);
  /**
   * Begins with the title in the store, so the field matches the results that the constructor
   * loads.
   */
  protected readonly searchSubmissionsControl = new FormControl(
    this.store.submissionsFilters.title(),
    { nonNullable: true },
  );

  constructor() {
    void this.store.getSubmissionsSelection();
    void this.store.getSubmissions();
  }

  protected setSearchValue(): void {
    // The store must have the new title first, because getSubmissions builds its request from it.
    this.store.search(this.searchSubmissionsControl.value);
    void this.store.getSubmissions();
  }

  /**
   * Keeps the current title, unlike a search, which returns to the first page.
   */
  protected getPage(page: number): void {
    this.store.setPage(page);
    void this.store.getSubmissions();
  }

  protected saveSelection(): void {
    void this.store.saveSubmissionsSelection({
      onSuccess: () => {
        this.toasts.success(SUCCESS, $localize`:@@jam-hosting.selection.saved:Selection saved!`);
        // Without those that have left the jam meanwhile.
        void this.store.getSubmissionsSelection();
      },
    });
  }

  /**
   * Shows the toast only on success; the store has already dropped the game by then.
   */
  protected removeGameFromSelection(game: JamSubmission): void {
    void this.store.removeGameFromSelection(game, {
      onSuccess: () =>
        this.toasts.success(
          SUCCESS,
          $localize`:@@jam-hosting.selection.removed:Game removed from selection`,
        ),
    });
  }
}
