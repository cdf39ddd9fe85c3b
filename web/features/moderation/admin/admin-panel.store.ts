/*
 * Keeps the administrators' lists of users, articles and games, together with the hosts picked for
 * a new event, and sends the requests that change them. Creations go through `send` under a
 * request name of their own, while deletions and unbanning go through the list that holds the row.
 * After a creation or an unban the row is written from values already at hand instead of loading
 * the list again. The blocks build on each other: each one can use only what those above it have
 * added, so their order matters.
 */
import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withProps, withState } from '@ngrx/signals';
import { GetArticlesUseCase } from '@backend/articles/get-articles.use-case';
import type { Hooks } from '@kernel/domain/hooks';
import { withGenres } from '@kernel/genres/with-genres';
import type { UserSearchResult } from '@kernel/records/user';
import { userSearch } from '@kernel/requests/user-search';
import { type Outcome, withRequests } from '@kernel/requests/with-requests';
import { listOf, panelList } from '../lists/panel-list';
import type { AdminUser, NewArticle, NewEvent, NewGame } from './data/admin.records';
import * as useCases from './data/admin.use-cases';
import { parseRequirements } from './data/requirements';

/**
 * The few fields kept of a chosen user. A whole search result can be passed where a host is
 * expected.
 */
export type EventHost = Pick<UserSearchResult, 'id' | 'nick' | 'avatar'>;

interface AdminPanelState {
  /** Of the event that is being made. */
  readonly eventHosts: readonly EventHost[];
}

/** As the server sends them. */
const ARTICLES_PER_PAGE = 10;

/** What only administrators have. It lives as long as the feature, so that lists are found as they were left. */
export const AdminPanelStore = signalStore(
  withState<AdminPanelState>({ eventHosts: [] }),
  withGenres(),
  withRequests<'article' | 'game' | 'event' | 'hosts'>(),

  withProps(
    (_store, users = inject(useCases.GetUsersUseCase), articles = inject(GetArticlesUseCase)) => ({
      users: listOf('users', {
        // The lists call their search text `title`, whereas this use case filters users by `name`.
        // Page and other listing values pass through unchanged.
        execute: ({ filters, ...listing }) =>
          users.execute({ ...listing, filters: { name: filters.title } }),
      }),
      articles: panelList(async ({ filters, page, id }) => {
        // Translates between the list's terms and those of the articles use case, in both
        // directions. No page size is passed here, so ARTICLES_PER_PAGE has to agree with what the
        // server sends.
        const answer = await articles.execute({ page, nameFilter: filters.title, id });
        return { rows: answer.articles, totalItems: answer.totalItems };
      }, ARTICLES_PER_PAGE),
      games: listOf('games', inject(useCases.GetGamesUseCase)),
    }),
  ),

  withMethods(
    (
      store,
      articleCreation = inject(useCases.CreateArticleUseCase),
      gameCreation = inject(useCases.CreateGameUseCase),
      eventCreation = inject(useCases.CreateEventUseCase),
    ) => ({
      // The server's answer supplies only the id and the cover; the rest of the row comes from the
      // submitted article. The row is added before the caller's onSuccess runs, so the caller
      // already finds it in the list.
      createArticle: (newArticle: NewArticle, { onSuccess }: Outcome<void>) =>
        store.send('article', articleCreation.execute({ newArticle }), {
          onSuccess: ({ newId, newCover }) => {
            const { title, content, author, date } = newArticle;
            const row = { id: newId, title, content, author, publishDate: date, cover: newCover };
            store.articles.addRow(row);
            onSuccess?.();
          },
        }),

      // The requirements are parsed before the request starts, inside an async function. A text
      // that cannot be read therefore rejects the promise given to `send`, which reports it like a
      // failed request, and no game is sent. Parsing after the awaited call would come too late,
      // as the game would already exist. The developer's name is a separate parameter because
      // `newGame` holds only the id.
      createGame(newGame: NewGame, developerName: string, { onSuccess }: Outcome<void>) {
        // One unreadable text would keep the whole list from loading.
        const create = async () => ({
          requirements: parseRequirements(newGame.requirements),
          ...(await gameCreation.execute({ newGame })),
        });
        return store.send('game', create(), {
          onSuccess: ({ newId, newCover, newWindowsFile, requirements }) => {
            const { developer, genres } = newGame;
            // Built by hand so that the table can show the game at once. A new game starts
            // private, unbanned and without a Linux file, and its launch date is today by the
            // browser's clock.
            store.games.addRow({
              id: newId,
              title: newGame.title,
              description: newGame.description,
              shortDescription: newGame.shortDescription,
              engine: newGame.engine,
              technologies: newGame.technologies,
              version: newGame.version,
              requirements,
              coverUrl: newCover,
              windowsFileUrl: newWindowsFile,
              linuxFileUrl: '',
              linuxVersion: '',
              developer: { id: developer, name: developerName },
              genresNames: genres.names,
              images: [],
              launchDate: new Date().toDateString(),
              isPrivate: true,
              isDeleted: false,
              ban: null,
            });
            onSuccess?.();
          },
        });
      },

      createEvent(newEvent: NewEvent, outcome: Outcome<void>) {
        // The store's hosts replace any in `newEvent`, because they are spread last. With nobody
        // chosen the field becomes undefined rather than an empty array.
        const hosts = store.eventHosts().map(({ id }) => id);
        return store.send(
          'event',
          eventCreation.execute({
            newEvent: { ...newEvent, hosts: hosts.length ? hosts : undefined },
          }),
          outcome,
        );
      },
    }),
  ),

  withMethods(
    (
      { articles, games, users },
      articleDeletion = inject(useCases.DeleteArticleUseCase),
      gameDeletion = inject(useCases.DeleteGameUseCase),
      userDeletion = inject(useCases.DeleteUserUseCase),
      unban = inject(useCases.UnbanUserUseCase),
    ) => ({
      // The request is handed over as a function, so nothing is sent until the list calls it. The
      // same holds for the other deletions and for unbanning.
      deleteArticle: (articleId: number, hooks: Hooks) =>
        articles.remove(articleId, () => articleDeletion.execute({ articleId }), hooks),
      deleteGame: (gameId: number, hooks: Hooks) =>
        games.remove(gameId, () => gameDeletion.execute({ gameId }), hooks),
      deleteUser: (userId: number, hooks: Hooks) =>
        users.remove(userId, () => userDeletion.execute({ userId }), hooks),

      unbanUser: (user: AdminUser) =>
        users.act(user.id, () => unban.execute({ userId: user.id }), {
          // Clears all three ban fields together, so that the row cannot contradict itself. The
          // other fields are those of the `user` passed in.
          onSuccess: () =>
            users.replaceRow({
              ...user,
              bannedUntil: null,
              hasBan: false,
              hasPermanentBan: false,
            }),
        }),
    }),
  ),

  withProps((store) => {
    // The chosen hosts are passed along so that the results leave them out: with Ada chosen, an
    // answer of Ada and Cleo shows only Cleo.
    const { results, search } = userSearch(store, 'hosts', store.eventHosts);
    return { hostsSearchResult: results, searchHosts: search };
  }),

  withMethods((store) => ({
    // Puts the host first and drops an earlier entry with the same id. Adding Ada, then Ben gives
    // Ben, Ada; adding Ada again moves her to the front without a duplicate.
    addHost: ({ id, nick, avatar }: EventHost) =>
      patchState(store, ({ eventHosts }) => ({
        eventHosts: [{ id, nick, avatar }, ...eventHosts.filter((host) => host.id !== id)],
      })),

    removeHost: (removed: number) =>
      patchState(store, ({ eventHosts }) => ({
        eventHosts: eventHosts.filter(({ id }) => id !== removed),
      })),
  })),
);
