import { Location } from '@angular/common';
import {
  Component,
  ElementRef,
  Injector,
  LOCALE_ID,
  afterNextRender,
  computed,
  effect,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationSkipped, type Params, Router } from '@angular/router';
import { LucideSlidersHorizontal } from '@ui-kit/icons';
import { filter } from 'rxjs';
import { AppConstants } from '@kernel/environment/app-constants';
import { MetaService } from '@kernel/meta/meta.service';
import { ClearOfToastsDirective } from '@ui-kit/layout/clear-of-toasts.directive';
import { PagerComponent } from '@ui-kit/pager/pager.component';
import { CoverCardComponent } from '../cover-card/cover-card.component';
import { NoGamesComponent } from '../no-games/no-games.component';
import { ActiveFiltersComponent } from './active-filters/active-filters.component';
import { AdvancedSearchStore } from './advanced-search.store';
import { FilterPanelComponent } from './filter-panel/filter-panel.component';
import {
  NEWEST_FIRST,
  type SearchFilters,
  readFilters,
  readPage,
  writeQuery,
} from './search-filters';
import { dynamicTitleBuilder } from './search-title';

/** All games, narrowed and sorted in every way there is. The address says how, to be passed on. */
@Component({
  selector: 'app-advanced-search',
  imports: [
    ActiveFiltersComponent,
    ClearOfToastsDirective,
    CoverCardComponent,
    FilterPanelComponent,
    LucideSlidersHorizontal,
    NoGamesComponent,
    PagerComponent,
  ],
  providers: [AdvancedSearchStore],
  templateUrl: './advanced-search.component.html',
  styleUrl: './advanced-search.component.css',
})
export class AdvancedSearchComponent {
  protected readonly store = inject(AdvancedSearchStore);
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly meta = inject(MetaService);
  private readonly locale = inject(LOCALE_ID);

  protected readonly filters = signal<SearchFilters>(NEWEST_FIRST);
  protected readonly title = computed(() =>
    dynamicTitleBuilder(this.filters(), this.store.genres(), this.locale),
  );
  protected readonly places = Array.from({ length: 12 }, (_, index) => index);
  /** On narrow screens, where the panel stands above the games. */
  protected readonly isPanelOpen = signal(false);
  private readonly results = viewChild.required<ElementRef<HTMLElement>>('results');
  private readonly injector = inject(Injector);

  constructor() {
    const entry = this.router.parseUrl(this.router.url).queryParams;
    this.checkQueryParams(entry);
    if (!entry['order'] || !entry['orderBy']) this.completeAddress(entry);

    // Our own changes of the address pass the router by. To it, the way back to the address by
    // which it came here leads nowhere, and neither does a link to that address.
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationSkipped),
        takeUntilDestroyed(),
      )
      .subscribe(({ url }) => {
        if (!this.isAt(url)) this.location.go(url);
        this.checkQueryParams(this.router.parseUrl(url).queryParams);
      });

    this.updateMeta();
    effect(() => this.meta.updateTitle(this.title()));
  }

  /** Leads to what the filters have found. */
  protected closePanel(): void {
    this.isPanelOpen.set(false);
    const results = this.results().nativeElement;
    afterNextRender(
      () => {
        results.focus({ preventScroll: true });
        results.scrollIntoView();
      },
      { injector: this.injector },
    );
  }

  protected change(changes: SearchFilters): void {
    this.search(readFilters({ ...this.filters(), ...changes }));
    this.updateParams();
  }

  protected resetFilters(): void {
    this.search(NEWEST_FIRST);
    this.updateParams();
  }

  protected getPage(page: number): void {
    this.search(this.filters(), page);
    this.updateParams();
  }

  protected filterGames(): void {
    void this.store.getGames();
  }

  private checkQueryParams(query: Params): void {
    this.search(readFilters(query), readPage(query));
  }

  private search(filters: SearchFilters, page = 1): void {
    this.filters.set(filters);
    this.store.setFilters(filters);
    this.store.setPage(page);
    this.filterGames();
  }

  private updateParams(): void {
    const address = this.addressWith((query) =>
      writeQuery(query, this.filters(), this.store.page()),
    );
    // The same search once more is no step on the way back.
    if (!this.isAt(address)) this.location.go(address);
  }

  /** Browsers write some characters in another way than the router, such as "'". */
  private isAt(address: string): boolean {
    return this.router.serializeUrl(this.router.parseUrl(this.location.path(true))) === address;
  }

  /** Writes the sort into an address that lacks it. */
  private completeAddress(query: Params): void {
    const { order, orderBy } = this.filters();
    const address = this.addressWith(() => ({ ...query, order, orderBy }));
    // A new entry on the way back would be one that nobody can go back past.
    const isWayBack = this.router.currentNavigation()?.trigger === 'popstate';
    if (isWayBack) this.location.replaceState(address);
    else this.location.go(address);
  }

  /** The address by which the router came here, with another query. */
  private addressWith(change: (query: Params) => Params): string {
    const address = this.router.parseUrl(this.router.url);
    address.queryParams = change(address.queryParams);
    return this.router.serializeUrl(address);
  }

  private updateMeta(): void {
    this.meta.updateAll(
      $localize`:@@catalogue.search.metaTitle:Advanced search`,
      $localize`:@@catalogue.search.description:Explore games by genre, game engine, technologies, team size and much more! Dive into a universe of indie games`,
      `${AppConstants.BUCKET}/media/logo.png`,
    );
    this.meta.setCanonicalUrl(this.router.url.replace(/^\/+/, ''));
  }
}
