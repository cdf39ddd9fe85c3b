import { computed, inject } from '@angular/core';
import { patchState, signalStore, withComputed, withMethods, withState } from '@ngrx/signals';
import { GetArticlesUseCase } from '@backend/articles/get-articles.use-case';
import { GetGamesByFiltersUseCase } from '@backend/games/games.use-cases';
import { HtmlReader } from '@kernel/browser/html-reader';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { GetActiveHomeBannerQuery } from '@kernel/queries/games.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { Article } from '@kernel/records/article';
import { processDescription } from '@ui-kit/trusted-iframe/process-description';
import { type ListedGame, listedGame } from '../listed-game';

const SHOWN_GAMES = 3;

interface HomeState {
  readonly articles: readonly Article[];
  readonly latestGames: readonly ListedGame[];
  readonly loading: { readonly games: boolean; readonly articles: boolean };
  /** The page of articles. */
  readonly page: number;
  readonly totalItems: number;
  readonly itemsPerPage: number;
  /** The banner that replaces the page's own, and where it leads. */
  readonly banner: string | null;
  readonly bannerLink: string | null;
}

export const HomeStore = signalStore(
  withState<HomeState>({
    articles: [],
    latestGames: [],
    loading: { games: false, articles: false },
    page: 1,
    totalItems: 0,
    itemsPerPage: 10,
    banner: null,
    bannerLink: null,
  }),

  withComputed(({ totalItems, itemsPerPage }) => ({
    maxPages: computed(() => Math.ceil(totalItems() / itemsPerPage())),
  })),

  withMethods((store) => ({
    setPage: (page: number) => patchState(store, { page }),

    setLoading: (change: Partial<HomeState['loading']>) =>
      patchState(store, ({ loading }) => ({ loading: { ...loading, ...change } })),
  })),

  withMethods(
    (
      store,
      queryBus = inject(QueryBus),
      gamesByFilters = inject(GetGamesByFiltersUseCase),
      getArticles = inject(GetArticlesUseCase),
      reader = inject(HtmlReader),
    ) => ({
      async getGames(): Promise<void> {
        store.setLoading({ games: true });
        const filters = { order: 'desc', orderBy: 'launchDate' } as const;
        const [found, failure] = await toResultPair(gamesByFilters.execute({ page: 1, filters }));
        if (failure) console.error(failure);
        else patchState(store, { latestGames: found.games.slice(0, SHOWN_GAMES).map(listedGame) });
        store.setLoading({ games: false });
      },

      async getHomeBannerIfExists(): Promise<void> {
        const [found, failure] = await toResultPair(
          queryBus.execute(new GetActiveHomeBannerQuery()),
        );
        if (failure) console.error(failure);
        else patchState(store, { banner: found.banner || null, bannerLink: found.link || null });
      },

      /** Loads the page that `page` names. One that cannot be loaded leaves the shown one. */
      async getArticles(): Promise<void> {
        const page = store.page();
        store.setLoading({ articles: true });
        const [found] = await toResultPair(getArticles.execute({ page }));
        // Whoever turned the page meanwhile waits for another one.
        if (page !== store.page()) return;
        if (found) {
          const articles = found.articles.map((article) => ({
            ...article,
            content: processDescription(article.content, reader),
          }));
          patchState(store, { articles, totalItems: found.totalItems });
        }
        store.setLoading({ articles: false });
      },
    }),
  ),
);
