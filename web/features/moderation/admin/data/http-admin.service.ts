/*
 * Turns the administrators' changes to events, games, articles and users into REST calls, behind
 * the contract of `AdminService`. Each entry maps its argument to a path with a form, body or
 * query. Where the server names its results otherwise, `reply` renames them, so that callers get
 * the same names from creating and editing. The rules in `failures` tie a status such as 400 to an
 * error of the domain.
 */
import { Service } from '@angular/core';
import { localToUnknown, on, serverMessage } from '@backend/rest/failure-rules';
import { restPort } from '@backend/rest/rest-port';
import type { EventField } from '@kernel/events/event-fields';
import type { GameEdit, NewGame } from './admin.records';
import {
  AdminService,
  InvalidArticleArgumentError,
  InvalidGameArgumentError,
} from './admin.service';

/** Where no file was chosen, an empty text says so. */
const NONE = '';

const invalidArticle = on(400, InvalidArticleArgumentError);
const invalidGame = on(400, InvalidGameArgumentError);

/**
 * Serves creating and editing alike: `id` is added only when the record has that key. Lists become
 * texts joined by commas, so genres with the ids 3 and 8 give `genreID` "3,8", and missing genres
 * give undefined.
 */
const formOf = (game: NewGame | GameEdit) => ({
  ...('id' in game && { id: game.id }),
  title: game.title,
  description: game.description,
  shortDescription: game.shortDescription,
  requirements: game.requirements,
  cover: game.cover ?? NONE,
  developer: game.developer,
  genre: game.genres?.names.join(','),
  technologies: game.technologies?.join(','),
  version: game.version,
  game: game.windowsFile ?? NONE,
  engine: game.engine,
  linuxGame: game.linuxFile,
  genreID: game.genres?.ids.join(','),
});

@Service({ autoProvided: false })
export class HttpAdminService extends restPort(AdminService, (rest) => ({
  // `satisfies` makes the compiler demand an entry for each `EventField`, `hosts` and `attempt`,
  // and refuse others, so a field added to the type can't be forgotten here.
  createEvent: (event) =>
    rest.post('events', {
      form: {
        name: event.name,
        description: event.description,
        banner: event.banner ?? NONE,
        eventKey: event.eventKey,
        icon: event.icon ?? NONE,
        homeBanner: event.homeBanner ?? NONE,
        primaryColor: event.primaryColor,
        secondaryColor: event.secondaryColor,
        url: event.url,
        startDate: event.startDate,
        endDate: event.endDate,
        country: event.country,
        hosts: event.hosts,
        instagramLink: event.instagramLink || undefined,
        twitterLink: event.twitterLink || undefined,
        webLink: event.webLink || undefined,
        attempt: event.attempt,
      } satisfies Record<EventField | 'hosts' | 'attempt', unknown>,
    }),

  createGame: (game) =>
    rest.post('games/create.php', {
      form: formOf(game),
      reply: (made: { cover: string; gameFile: string; lastId: number }) => ({
        newId: made.lastId,
        newCover: made.cover,
        newWindowsFile: made.gameFile,
      }),
      failures: [invalidGame],
    }),

  editGame: (game) =>
    rest.post('games/update.php', {
      form: formOf(game),
      // The file is called `gameFile` in the answer to creating, but `file` here; both reach the
      // callers as `newWindowsFile`.
      reply: ({ newCover, file }: { newCover: string; file: string }) => ({
        newCover,
        newWindowsFile: file,
      }),
      failures: [invalidGame],
    }),

  deleteGame: (gameId) => rest.delete('games/delete.php', { query: { id: gameId } }),

  createArticle: ({ title, content, cover, author, attempt }) =>
    rest.post('articles', {
      form: { title, content, cover: cover ?? NONE, author, attempt },
      // The id may come as a number or as text; after `Number`, "42" and 42 are the same to
      // callers.
      reply: ({ newId, newCover }: { newId: number | string; newCover: string }) => ({
        newId: Number(newId),
        newCover,
      }),
      failures: [invalidArticle, localToUnknown, serverMessage],
    }),

  // Unlike in `createArticle`, a missing cover is handed on as it is, not as `NONE`.
  editArticle: ({ id, title, content, cover, author }) =>
    rest.put('articles', {
      form: { id, title, content, cover, author },
      reply: (answer: { newCover?: string }) => answer,
      failures: [invalidArticle],
    }),

  deleteArticle: (articleId) => rest.delete(`articles/${articleId}`),

  editUser: ({ id, nick, email, role }) =>
    rest.put('users/edit', { body: { nick, email, role, id } }),

  deleteUser: (userId) => rest.delete(`users/${userId}`),

  unbanUser: (userId) => rest.post(`users/unban/${userId}`),
})) {}
