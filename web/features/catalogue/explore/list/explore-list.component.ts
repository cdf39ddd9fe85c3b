/*
 * Lets the visitor choose the order, the genre and the page of the list that the showcase's store
 * holds. Each choice is first written to the store, and `filterGames` then loads by what stands
 * there. The games are not kept here, so other parts of the page that read the store's list change
 * with it.
 */
import { Component, LOCALE_ID, computed, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { LucideArrowRight } from '@ui-kit/icons';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import { PagerComponent } from '@ui-kit/pager/pager.component';
import { GameCardComponent } from '../../game-card/game-card.component';
import { ALL_GENRES, genreOptions } from '../../games-list/genre-options';
import { NoGamesComponent } from '../../no-games/no-games.component';
import { type ExplorePreset, ExploreStore } from '../explore.store';

/** All games, in one of a few orders and of one genre or all. */
@Component({
  selector: 'app-explore-list',
  imports: [
    DropdownComponent,
    GameCardComponent,
    LucideArrowRight,
    NoGamesComponent,
    PagerComponent,
    ReactiveFormsModule,
    RouterLink,
  ],
  templateUrl: './explore-list.component.html',
  styleUrl: './explore-list.component.css',
})
export class ExploreListComponent {
  protected readonly store = inject(ExploreStore);
  private readonly locale = inject(LOCALE_ID);

  protected readonly genreDD = new FormControl(ALL_GENRES, { nonNullable: true });
  protected readonly genresDropdownData = computed(() =>
    genreOptions(this.store.genres(), this.locale),
  );
  /**
   * The type of `name` makes the compiler refuse an entry that the store has no preset for.
   */
  protected readonly presets: readonly { name: ExplorePreset; label: string }[] = [
    { name: 'new', label: $localize`:@@catalogue.explore.preset.new:New` },
    {
      name: 'popular-month',
      label: $localize`:@@catalogue.explore.preset.popular:Popular this month`,
    },
    { name: 'top-rated', label: $localize`:@@catalogue.explore.preset.rated:Top rated` },
    {
      name: 'most-downloaded',
      label: $localize`:@@catalogue.explore.preset.downloaded:Most downloaded`,
    },
  ];
  /**
   * 0 to 17, one for each game on a full page of the store.
   */
  protected readonly places = Array.from({ length: 18 }, (_, index) => index);

  protected setExplorePreset(preset: ExplorePreset): void {
    const genre = this.genreDD.value;
    // The store knows "all genres" as `null`, not as the dropdown's value.
    this.store.setPreset(preset, genre === ALL_GENRES ? null : genre);
    this.filterGames();
  }

  /**
   * Does not look at `genreDD`: a newly chosen genre counts only once `setExplorePreset` has
   * passed it to the store.
   */
  protected filterGames(): void {
    void this.store.getGames();
  }

  protected getPage(page: number): void {
    // Must precede the load, which takes the page from the store.
    this.store.setPage(page);
    this.filterGames();
  }
}
