import { Component, type OnInit, input, model } from '@angular/core';
import { LucideSearch, LucideX } from '@ui-kit/icons';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { PagerComponent } from '@ui-kit/pager/pager.component';
import { ListBodyComponent } from './list-body.component';
import type { ShownList } from './panel-list';

/** A list of a panel between its search and its pager. The rows stand inside. */
@Component({
  selector: 'app-paged-list',
  imports: [ListBodyComponent, LoaderComponent, LucideSearch, LucideX, PagerComponent],
  styleUrl: './paged-list.component.css',
  templateUrl: './paged-list.component.html',
})
export class PagedListComponent implements OnInit {
  readonly list = input.required<ShownList>();
  readonly total = input('Total Reports:');
  readonly isSearchable = input(true);
  /** What stands in the search box. Lists may share it; else it begins with the search that holds. */
  readonly searchInput = model<string>();

  ngOnInit(): void {
    if (this.searchInput() === undefined) this.searchInput.set(this.list().title());
  }

  protected search(): void {
    void this.list().search(this.searchInput() ?? '');
  }
}
