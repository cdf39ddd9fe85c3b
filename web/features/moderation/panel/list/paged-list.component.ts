/*
 * Keeps the search text of one list and passes searches and page changes on to the store. Paging
 * and filters live in the store under the list's name, so this component can be destroyed without
 * losing them.
 */
import { Component, type OnInit, computed, inject, input, signal } from '@angular/core';
import { LucideSearch } from '@ui-kit/icons';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { PagerComponent } from '@ui-kit/pager/pager.component';
import { ModerationPanelStore, type PagedListName } from '../moderation-panel.store';
import { ListBodyComponent } from './list-body.component';

/** A list of the panel between its search and its pager. The rows stand inside. */
@Component({
  selector: 'app-paged-list',
  imports: [ListBodyComponent, LoaderComponent, LucideSearch, PagerComponent],
  styleUrl: './paged-list.component.css',
  templateUrl: './paged-list.component.html',
})
export class PagedListComponent implements OnInit {
  readonly list = input.required<PagedListName>();
  readonly total = input('Total Reports:');
  readonly isSearchable = input(true);

  protected readonly store = inject(ModerationPanelStore);
  protected readonly paging = computed(() => this.store.pagination()[this.list()]);
  /**
   * A draft, copied from the store's filter once on init. The filter changes only when search()
   * hands the draft over.
   */
  protected readonly searchInput = signal('');

  /**
   * Runs here because the required list input can't be read any earlier. A list without a title
   * filter starts with an empty text.
   */
  ngOnInit(): void {
    // An earlier search still holds: it must not do so unseen.
    this.searchInput.set(this.store.filters()[this.list()].title ?? '');
  }

  protected search(): void {
    void this.store.search(this.list(), this.searchInput());
  }

  protected goTo(page: number | string): void {
    void this.store.goToPage(this.list(), page);
  }
}
