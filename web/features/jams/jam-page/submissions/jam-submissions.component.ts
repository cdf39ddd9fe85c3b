import { Component, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { LucideSearch } from '@ui-kit/icons';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { PagerComponent } from '@ui-kit/pager/pager.component';
import { JamActions } from '../jam-actions';
import { JamDetailsStore } from '../jam-details.store';
import { SubmissionCardComponent } from './submission-card.component';

/** All games of the jam, to be looked through and voted for. */
@Component({
  selector: 'app-jam-submissions',
  imports: [
    LoaderComponent,
    LucideSearch,
    PagerComponent,
    ReactiveFormsModule,
    SubmissionCardComponent,
  ],
  templateUrl: './jam-submissions.component.html',
  styleUrl: './jam-submissions.component.css',
})
export class JamSubmissionsComponent {
  protected readonly store = inject(JamDetailsStore);
  private readonly actions = inject(JamActions);
  protected readonly searchInput = new FormControl(this.store.submissionsFilters()?.title ?? '', {
    nonNullable: true,
  });

  protected setSearchValue(): void {
    this.store.search(this.searchInput.value);
    void this.getSubmissions();
  }

  protected getSubmissionsPage(page: number): void {
    this.store.setPage(page);
    void this.getSubmissions();
  }

  private async getSubmissions(): Promise<void> {
    await this.store.getSubmissions({ onError: this.actions.explain });
    const maxPages = this.store.maxPages();
    if (!maxPages || this.store.page() <= maxPages) return;
    // The search has left fewer pages than the one that was open.
    this.store.setPage(maxPages);
    await this.getSubmissions();
  }
}
