/*
 * Holds what the home page loads: articles, the latest games and a banner. Each of its three loads
 * runs under a request name of its own, so their loading states stay apart, and a success changes
 * only its own part of the state. Failures are logged and leave the state's content as it was.
 * Articles go through `loadPage`, which supplies the current page; the other two use the plain
 * `load`.
 */
import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { GetArticlesUseCase } from '@backend/articles/get-articles.use-case';
import { GetGamesByFiltersUseCase } from '@backend/games/games.use-cases';
import { HtmlReader } from '@kernel/browser/html-reader';
import { GetActiveHomeBannerQuery } from '@kernel/queries/games.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { Article } from '@kernel/records/article';
import { withPages } from '@kernel/requests/with-pages';
import { withRequests } from '@kernel/requests/with-requests';
import { processDescription } from '@ui-kit/trusted-iframe/process-description';
import { type ListedGame, listedGame } from '../listed-game';

const SHOWN_GAMES = 3;

interface HomeState {
  readonly articles: readonly Article[];
  readonly latestGames: readonly ListedGame[];
  /** The banner that replaces the page's own, and where it leads. */
  readonly banner: string | null;
  readonly bannerLink: string | null;
}

/** The page has more to show than what fails here: nobody needs to be told. */
const onError = (failure: Error) => console.error(failure);

/**
 * A store feature sees only the ones before it, so the methods come last to reach `load` and
 * `loadPage`.
 */
export const HomeStore = signalStore(
  withState<HomeState>({ articles: [], latestGames: [], banner: null, bannerLink: null }),
  withRequests<'games' | 'banner' | 'articles'>(),
  withPages(10),

  withMethods(
    (
      store,
      queryBus = inject(QueryBus),
      gamesByFilters = inject(GetGamesByFiltersUseCase),
      getArticles = inject(GetArticlesUseCase),
      reader = inject(HtmlReader),
    ) => ({
      getGames: () =>
        store.load(
          'games',
          () =>
            gamesByFilters.execute({
              page: 1,
              filters: { order: 'desc', orderBy: 'launchDate' },
            }),
          {
            onError,
            // The request sets no limit, so the reply can hold more games than are shown. Taking
            // the first ones is right only because the filters ask for the newest first.
            onSuccess: ({ games }) =>
              patchState(store, { latestGames: games.slice(0, SHOWN_GAMES).map(listedGame) }),
          },
        ),

      getHomeBannerIfExists: () =>
        store.load('banner', () => queryBus.execute(new GetActiveHomeBannerQuery()), {
          onError,
          // `||` and not `??`, so that an empty string becomes null too: a banner with the link ''
          // is kept, with `bannerLink` null.
          onSuccess: ({ banner, link }) =>
            patchState(store, { banner: banner || null, bannerLink: link || null }),
        }),

      /** Loads the page that `page` names. One that cannot be loaded leaves the shown one. */
      getArticles: () =>
        store.loadPage('articles', ({ page }) => getArticles.execute({ page }), {
          onError,
          // Each content passes through `processDescription` before it enters the state, so the
          // reply's own HTML is not what the articles show.
          onSuccess: ({ articles }) =>
            patchState(store, {
              articles: articles.map((article) => ({
                ...article,
                content: processDescription(article.content, reader),
              })),
            }),
        }),
    }),
  ),
);
