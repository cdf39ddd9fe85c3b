import { DecimalPipe } from '@angular/common';
import { Component, LOCALE_ID, computed, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { RouterLink } from '@angular/router';
import {
  LucideArrowRight,
  LucideCrown,
  LucideDownload,
  LucideStar,
  LucideThumbsUp,
} from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { MetaService } from '@kernel/meta/meta.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import { PagerComponent } from '@ui-kit/pager/pager.component';
import { GameCardComponent } from '../game-card/game-card.component';
import { ALL_GENRES, genreOptions } from '../games-list/genre-options';
import { NoGamesComponent } from '../no-games/no-games.component';
import { CarouselComponent } from './carousel/carousel.component';
import { GetPopularGamesHandler, GetRandomFeaturedGameHandler } from './explore.handlers';
import { type ExplorePreset, ExploreStore } from './explore.store';
import { FeaturedGameComponent } from './featured/featured-game.component';
import { PopularGameComponent } from './popular/popular-game.component';
import { ShelfComponent } from './shelf/shelf.component';
import { ShortcutsComponent } from './shortcuts/shortcuts.component';

/** The showcase of the catalogue. */
@Component({
  selector: 'app-games',
  imports: [
    CarouselComponent,
    DecimalPipe,
    DropdownComponent,
    FeaturedGameComponent,
    GameCardComponent,
    LucideArrowRight,
    LucideCrown,
    LucideDownload,
    LucideStar,
    LucideThumbsUp,
    NoGamesComponent,
    PagerComponent,
    PopularGameComponent,
    ReactiveFormsModule,
    RouterLink,
    ShelfComponent,
    ShortcutsComponent,
  ],
  providers: [
    ExploreStore,
    provideQueryBus([GetPopularGamesHandler, GetRandomFeaturedGameHandler]),
  ],
  templateUrl: './explore.component.html',
  styleUrl: './explore.component.css',
})
export class GamesComponent {
  protected readonly store = inject(ExploreStore);
  private readonly meta = inject(MetaService);
  private readonly locale = inject(LOCALE_ID);

  protected readonly genreDD = new FormControl(ALL_GENRES, { nonNullable: true });
  protected readonly genresDropdownData = computed(() =>
    genreOptions(this.store.genres(), this.locale),
  );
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
  /** The list's first entries stand at the top of the page as well. */
  protected readonly newGames = computed(() => this.store.games().slice(0, 4));
  protected readonly places = Array.from({ length: 18 }, (_, index) => index);

  constructor() {
    this.setExplorePreset('new');
    void this.store.getPopularGames();
    void this.store.getFeaturedGame();
    this.updateMeta();
  }

  protected setExplorePreset(preset: ExplorePreset): void {
    const genre = this.genreDD.value;
    this.store.setPreset(preset, genre === ALL_GENRES ? null : genre);
    this.filterGames();
  }

  protected filterGames(): void {
    void this.store.getGames();
  }

  protected getPage(page: number): void {
    this.store.setPage(page);
    this.filterGames();
  }

  protected getMostRatedGames(): void {
    void this.store.getUniverseMostRatedGames();
  }

  protected getMostDownloadedGames(): void {
    void this.store.getUniverseMostDownloadedGames();
  }

  private updateMeta(): void {
    this.meta.updateAll(
      $localize`:@@catalogue.explore.metaTitle:Explore Indie Games - Quorvel Games`,
      $localize`:@@catalogue.explore.description:Explore indie games and creations around the world. Indie developers and students are willing to share their work`,
      `${AppConstants.BUCKET}/media/logo.png`,
    );
    this.meta.setCanonicalUrl('explore');
  }
}
