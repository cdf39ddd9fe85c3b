/*
 * Shows the jam's games page by page, with a search by title. Filter and page live in
 * JamDetailsStore, and just the text being typed is held here until it is submitted.
 */
import { Component, inject, signal } from '@angular/core';
import { LucideSearch } from '@ui-kit/icons';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { PagerComponent } from '@ui-kit/pager/pager.component';
import { JamDetailsStore } from '../jam-details.store';
import { SubmissionCardComponent } from './submission-card.component';

/** All games of the jam, to be looked through and voted for. */
@Component({
  selector: 'app-jam-submissions',
  imports: [
    LoadFailedComponent,
    LoaderComponent,
    LucideSearch,
    PagerComponent,
    SubmissionCardComponent,
  ],
  templateUrl: './jam-submissions.component.html',
  styleUrl: './jam-submissions.component.css',
})
export class JamSubmissionsComponent {
  protected readonly store = inject(JamDetailsStore);
  /**
   * Starts from the filter already in the store, so coming back shows the search still in force.
   */
  protected readonly searchInput = signal(this.store.submissionsFilters()?.title ?? '');

  protected setSearchValue(): void {
    this.store.search(this.searchInput());
    // A new search may leave fewer pages than the current one.
    this.getSubmissionsPage(1);
  }

  protected getSubmissionsPage(page: number): void {
    this.store.setPage(page);
    void this.store.getSubmissions();
  }
}
