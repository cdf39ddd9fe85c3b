/*
 * Starts the loads of the showcase and hands their results to its sections. The store is provided
 * here, so the list, the popular games and the shelves inside share this one instance, and it goes
 * when the page does. The list, the popular games and the featured game are asked for at once; the
 * shelves ask for theirs later.
 */
import { Component, computed, inject } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import { MetaService } from '@kernel/meta/meta.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { GameCardComponent } from '../game-card/game-card.component';
import { GetPopularGamesHandler, GetRandomFeaturedGameHandler } from './explore.handlers';
import { ExploreStore } from './explore.store';
import { FeaturedGameComponent } from './featured/featured-game.component';
import { ExploreListComponent } from './list/explore-list.component';
import { PopularGamesComponent } from './popular/popular-games.component';
import { BestGamesComponent } from './shelf/best-games.component';
import { ShortcutsComponent } from './shortcuts/shortcuts.component';

/** The showcase of the catalogue. */
@Component({
  selector: 'app-games',
  imports: [
    BestGamesComponent,
    ExploreListComponent,
    FeaturedGameComponent,
    GameCardComponent,
    PopularGamesComponent,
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

  /** The list's first entries stand at the top of the page as well. */
  protected readonly newGames = computed(() => this.store.games().slice(0, 4));
  /**
   * As many places as `newGames` has entries at most.
   */
  protected readonly places = [1, 2, 3, 4];

  constructor() {
    // Has to come before `getGames`, which loads by the filters that the store holds. `null`
    // stands for all genres.
    this.store.setPreset('new', null);
    // None of the three is awaited, so a slow one does not hold up the others. The store itself
    // deals with failures of the popular and the featured games.
    void this.store.getGames();
    void this.store.getPopularGames();
    void this.store.getFeaturedGame();
    this.updateMeta();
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
