/*
 * Shows the games of the engine that the address names, with a search, a genre, a sort and pages.
 * The controls and `orderBy` hold what the visitor chose, while the store holds the page and the
 * games. `fetchGames` copies the choices into the store and then loads, so whoever changes the
 * page must do so before calling it. An unknown engine ends in the missing page, without any
 * request from here.
 */
import { Component, LOCALE_ID, computed, inject, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { ActivatedRoute, Router } from '@angular/router';
import { LucideArrowDown, LucideArrowUp, LucideExternalLink } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { ENGINES } from '@kernel/games/engines';
import { MetaService } from '@kernel/meta/meta.service';
import { showMissingPage } from '@kernel/routing/missing-page';
import { OutsideLinkDirective } from '@ui-kit/directives/outside-link.directive';
import { DropdownComponent, type DropdownOption } from '@ui-kit/dropdown/dropdown.component';
import { PagerComponent } from '@ui-kit/pager/pager.component';
import { CoverCardComponent } from '../cover-card/cover-card.component';
import { ALL_GENRES, genreOptions } from '../games-list/genre-options';
import { NoGamesComponent } from '../no-games/no-games.component';
import { EngineStore } from './engine.store';

/** The games made with one engine. */
@Component({
  selector: 'app-engine',
  imports: [
    CoverCardComponent,
    DropdownComponent,
    LucideArrowDown,
    LucideArrowUp,
    LucideExternalLink,
    NoGamesComponent,
    OutsideLinkDirective,
    PagerComponent,
    ReactiveFormsModule,
  ],
  providers: [EngineStore],
  templateUrl: './engine.component.html',
  styleUrl: './engine.component.css',
})
export class EngineComponent {
  protected readonly store = inject(EngineStore);
  private readonly meta = inject(MetaService);
  private readonly locale = inject(LOCALE_ID);
  /**
   * Read once at creation, so the engine stays the same for the component's life. It must stand
   * above `engine`, whose initializer uses it.
   */
  private readonly slug = inject(ActivatedRoute).snapshot.paramMap.get('engine') ?? '';

  /**
   * The key of `ENGINES` becomes `name`, which the server filters by, while `page` is the word in
   * the address: `unreal-engine` finds "Unreal Engine". The result is `undefined` when no entry
   * matches.
   */
  protected readonly engine = Object.entries(ENGINES)
    .map(([name, engine]) => ({ name, ...engine }))
    .find(({ page }) => page === this.slug);
  protected readonly media = `${AppConstants.BUCKET}/media/`;
  protected readonly places = Array.from({ length: 10 }, (_, index) => index);

  protected readonly orderDropdownData: readonly DropdownOption<string>[] = [
    { label: $localize`:@@catalogue.engine.date:Date`, value: 'launchDate' },
    { label: $localize`:@@catalogue.engine.score:Score`, value: 'score' },
  ];
  protected readonly genresDropdownData = computed(() =>
    genreOptions(this.store.genres(), this.locale),
  );
  protected readonly searchControl = new FormControl('', { nonNullable: true });
  protected readonly orderDD = new FormControl('launchDate', { nonNullable: true });
  protected readonly genreDD = new FormControl(ALL_GENRES, { nonNullable: true });
  /** The direction of the sort. */
  protected readonly orderBy = signal<'asc' | 'desc'>('desc');

  constructor() {
    if (!this.engine) {
      // `inject` works here because the constructor still runs in the injection context; it would
      // throw in a later callback.
      showMissingPage(inject(Router));
      return;
    }
    this.updateMeta(this.engine);
    this.fetchGames();
  }

  protected fetchGames(): void {
    const genre = this.genreDD.value;
    // The `!` relies on the constructor's check: without an engine this line would throw. "All
    // genres" is a dropdown value only and reaches the store as `null`.
    this.store.setFilters({
      order: this.orderBy(),
      orderBy: this.orderDD.value,
      genres: genre === ALL_GENRES ? null : genre,
      engine: this.engine!.name,
      title: this.searchControl.value,
    });
    void this.store.getGames();
  }

  protected changeOrderBy(): void {
    // Page 3 of the old direction means nothing in the new one, so the list starts over before it
    // is fetched.
    this.store.setPage(1);
    this.orderBy.update((direction) => (direction === 'desc' ? 'asc' : 'desc'));
    this.fetchGames();
  }

  protected getPage(page: number): void {
    this.store.setPage(page);
    this.fetchGames();
  }

  private updateMeta({ name, logo }: { name: string; logo: string }): void {
    this.meta.updateAll(
      $localize`:@@catalogue.engine.metaTitle:Games made with ${name}:engine: - Quorvel Games`,
      $localize`:@@catalogue.engine.description:Explore and filter latest indie games made with ${name}:engine:`,
      this.media + logo,
    );
    // Leaves out page, sort and filters: all views of one engine share this address.
    this.meta.setCanonicalUrl(`engine/${this.slug}`);
  }
}
