/*
 * Checks each administrator use case from its call down to the HTTP request and back. A table
 * lists for each operation the call, the expected request and body, the server's reply, the value
 * that must result and the errors for given failures. A second, shorter table holds input that
 * must be refused. The fixtures at the top pair each record with the form fields it should turn
 * into.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { inject } from '@angular/core';
import { common, serverMessage, testOperations, testRefusals } from '@backend/testing/operations';
import { UnknownError } from '@kernel/errors/domain-errors';
import { provideQueryBus } from '@kernel/queries/query-bus';
import * as handlers from './admin.handlers';
import {
  AdminService,
  InvalidArticleArgumentError,
  InvalidGameArgumentError,
} from './admin.service';
import * as useCases from './admin.use-cases';
import { HttpAdminService } from './http-admin.service';

/**
 * Takes every export of both modules, so a new use case or handler is provided here without
 * another line. This works only while those modules export nothing but providers.
 */
const providers = [
  { provide: AdminService, useClass: HttpAdminService },
  Object.values(useCases),
  provideQueryBus(Object.values(handlers)),
];

/**
 * Pictures and builds use different files, so a body with the two swapped would not match.
 */
const cover = new File(['cover'], 'cover.png', { type: 'image/png' });
const build = new File(['build'], 'build.zip', { type: 'application/zip' });

const article = { title: 'News', content: '<p>Hi</p>', author: 'Quorvel Games' };
/**
 * Leaves out the author because the cover, which differs between creating and editing, stands
 * before it in the expected body.
 */
const articleFields = [
  ['title', 'News'],
  ['content', '<p>Hi</p>'],
] as const;

/**
 * Genres hold ids and names in the same order: 16 is Action, 32 is Puzzle. They are sent as two
 * separate fields.
 */
const game = {
  title: 'Kite',
  description: '<p>Up</p>',
  shortDescription: 'Up',
  requirements: '{}',
  cover: undefined,
  developer: 7,
  engine: 'Unity',
  genres: { ids: [16, 32], names: ['Action', 'Puzzle'] },
  technologies: ['C++', 'Lua'],
  version: '1.0',
  windowsFile: build,
};
/**
 * Form values are texts: developer 7 becomes '7', lists are joined by commas and a missing cover
 * becomes an empty text. The genreID field is added by each test, since an edit with a Linux build
 * puts linuxGame before it.
 */
const gameFields = [
  ['title', 'Kite'],
  ['description', '<p>Up</p>'],
  ['shortDescription', 'Up'],
  ['requirements', '{}'],
  ['cover', ''],
  ['developer', '7'],
  ['genre', 'Action,Puzzle'],
  ['technologies', 'C++,Lua'],
  ['version', '1.0'],
  ['game', build],
  ['engine', 'Unity'],
] as const;
/**
 * Replaces what a 400 gives with the error for games and keeps the other common failures.
 */
const gameFails = { ...common, 400: InvalidGameArgumentError };

const event = {
  name: 'Expo',
  description: '',
  url: 'expo',
  eventKey: 'sesame',
  primaryColor: '#000',
  secondaryColor: '#fff',
  icon: undefined,
  banner: cover,
  homeBanner: undefined,
  instagramLink: '',
  twitterLink: '',
  webLink: '',
};
/**
 * Holds no links, dates, country or hosts: those are sent only when filled, while a missing icon
 * or homeBanner is still sent as an empty text.
 */
const eventFields = [
  ['name', 'Expo'],
  ['description', ''],
  ['banner', cover],
  ['eventKey', 'sesame'],
  ['icon', ''],
  ['homeBanner', ''],
  ['primaryColor', '#000'],
  ['secondaryColor', '#fff'],
  ['url', 'expo'],
] as const;

/**
 * Lacks bannedUntil and the two flags, which the first test adds for each case.
 */
const user = {
  id: 3,
  avatar: 'a',
  banner: '',
  email: 'nova@example.com',
  nick: 'Nova',
  role: 'USER',
  registerDate: '2026-01-01',
  strikes: 1,
};

describe('what administrators read and change', () => {
  testOperations(providers, [
    {
      // Three users that differ only in bannedUntil cover no ban, the permanent date and the same
      // day with a time, which is a ban but not a permanent one.
      call: () =>
        inject(useCases.GetUsersUseCase).execute({ filters: { name: 'no' }, page: 1, limit: 15 }),
      sends: 'GET users?page=1&limit=15&value=no',
      reply: {
        totalItems: 3,
        users: [null, '2033-12-12', '2033-12-12T10:00'].map((bannedUntil) => ({
          ...user,
          bannedUntil,
        })),
      },
      gives: {
        totalItems: 3,
        users: [
          { ...user, bannedUntil: null, hasBan: false, hasPermanentBan: false },
          { ...user, bannedUntil: '2033-12-12', hasBan: true, hasPermanentBan: true },
          { ...user, bannedUntil: '2033-12-12T10:00', hasBan: true, hasPermanentBan: false },
        ],
      },
    },
    {
      // An empty title must leave value out of the query altogether.
      call: () =>
        inject(useCases.GetGamesUseCase).execute({ filters: { title: '' }, page: 2, limit: 15 }),
      sends: 'GET games/admin?page=2&limit=15',
      reply: { totalItems: 0, games: [] },
      gives: { totalItems: 0, games: [] },
    },
    {
      // The date is for the list and must not appear in the body. The server's newId '12' comes as
      // text and must result in the number 12.
      call: () =>
        inject(useCases.CreateArticleUseCase).execute({
          newArticle: { ...article, cover: undefined, date: 'today' },
        }),
      sends: 'POST articles',
      body: [...articleFields, ['cover', ''], ['author', 'Quorvel Games']],
      reply: { newId: '12', newCover: 'c' },
      gives: { newId: 12, newCover: 'c' },
      fails: { ...serverMessage, 400: InvalidArticleArgumentError, local: UnknownError },
    },
    {
      // Without a reply the result has no newCover, by which the caller knows to keep the old
      // cover. A 500 comes through as the plain HttpErrorResponse.
      call: () =>
        inject(useCases.EditArticleUseCase).execute({
          article: { id: 4, ...article, cover },
        }),
      sends: 'PUT articles',
      body: [['id', '4'], ...articleFields, ['cover', cover], ['author', 'Quorvel Games']],
      gives: {},
      fails: { 400: InvalidArticleArgumentError, 500: HttpErrorResponse },
    },
    {
      // The reply uses other names: cover becomes newCover, gameFile becomes newWindowsFile and
      // lastId becomes newId.
      call: () => inject(useCases.CreateGameUseCase).execute({ newGame: game }),
      sends: 'POST games/create.php',
      body: [...gameFields, ['genreID', '16,32']],
      reply: { cover: 'c', gameFile: 'g', lastId: 9 },
      gives: { newId: 9, newCover: 'c', newWindowsFile: 'g' },
      fails: gameFails,
    },
    {
      // The reply to an edit differs from that to a creation: the cover is already called
      // newCover, and the build comes as file.
      call: () =>
        inject(useCases.EditGameUseCase).execute({
          game: { ...game, id: 9, linuxFile: build },
        }),
      sends: 'POST games/update.php',
      body: [['id', '9'], ...gameFields, ['linuxGame', build], ['genreID', '16,32']],
      reply: { newCover: 'c', file: 'g' },
      gives: { newCover: 'c', newWindowsFile: 'g' },
      fails: gameFails,
    },
    {
      call: () => inject(useCases.CreateEventUseCase).execute({ newEvent: event }),
      sends: 'POST events',
      body: [...eventFields],
    },
    {
      // Hosts are sent as JSON, '[3,4]', unlike genre ids, which are joined as '16,32'. The links
      // still empty stay out.
      call: () =>
        inject(useCases.CreateEventUseCase).execute({
          newEvent: { ...event, hosts: [3, 4], country: 'AR', webLink: 'https://expo.example' },
        }),
      sends: 'POST events',
      body: [
        ...eventFields,
        ['country', 'AR'],
        ['hosts', '[3,4]'],
        ['webLink', 'https://expo.example'],
      ],
    },
    {
      // The body is an object here and not a list of form fields, and the id travels inside it
      // rather than in the path.
      call: () =>
        inject(useCases.EditUserUseCase).execute({
          user: { id: 3, nick: 'Nova', email: 'n@example.com', role: 'FOUNDER' },
        }),
      sends: 'PUT users/edit',
      body: { nick: 'Nova', email: 'n@example.com', role: 'FOUNDER', id: 3 },
    },
    {
      call: () => inject(useCases.UnbanUserUseCase).execute({ userId: 3 }),
      sends: 'POST users/unban/3',
    },
    {
      call: () => inject(useCases.DeleteUserUseCase).execute({ userId: 3 }),
      sends: 'DELETE users/3',
    },
    {
      // The id goes into the query, where users and articles have it in the path.
      call: () => inject(useCases.DeleteGameUseCase).execute({ gameId: 9 }),
      sends: 'DELETE games/delete.php?id=9',
    },
    {
      call: () => inject(useCases.DeleteArticleUseCase).execute({ articleId: 4 }),
      sends: 'DELETE articles/4',
    },
  ]);

  // The casts to never let wrong types past the compiler, so the checks at run time are what is
  // tested. The message names the inner field, name, and not filters.
  testRefusals(providers, [
    [
      'userId must be a number',
      () => inject(useCases.DeleteUserUseCase).execute({ userId: '3' as never }),
    ],
    [
      'name must be a string',
      () =>
        inject(useCases.GetUsersUseCase).execute({
          filters: { name: 5 as never },
          page: 1,
          limit: 15,
        }),
    ],
  ]);
});
