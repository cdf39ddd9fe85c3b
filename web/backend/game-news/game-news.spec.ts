/*
 * Checks the game news use cases together with HttpGameNewsService, from the caller's input to the
 * request sent and the value returned. Shared fixtures describe one valid post and one page of
 * news; the cases spread the post and change single fields, so a failure points at the field that
 * was changed.
 */
import { inject } from '@angular/core';
import {
  noMapping,
  only401,
  serverMessage,
  testOperations,
  testRefusals,
} from '@backend/testing/operations';
import { GameNewsService } from '@kernel/ports/game-news.service';
import * as useCases from './game-news.use-cases';
import { HttpGameNewsService } from './http-game-news.service';

const providers = [{ provide: GameNewsService, useExisting: HttpGameNewsService }];

const cover = new File(['cover'], 'cover.png', { type: 'image/png' });
const post = { gameId: 7, title: 'Version 2', body: '<p>Out now</p>', url: '' };
const news = { totalItems: 0, gameNews: [], gameInfo: { id: 7 } };

describe('game news', () => {
  testOperations(providers, [
    {
      // The form carries gameId as the text '7', and the server's newId of '12' must come back as
      // the number 12.
      call: () => inject(useCases.CreateGameNewUseCase).execute(post),
      sends: 'POST game-news',
      body: [
        ['title', 'Version 2'],
        ['body', '<p>Out now</p>'],
        ['gameId', '7'],
      ],
      reply: { newCover: '', newId: '12' },
      gives: { newCover: '', newId: 12 },
      fails: serverMessage,
    },
    {
      // With a url and a cover given, both join the form after the fields that creating sends;
      // gameNewId goes into the path only.
      call: () =>
        inject(useCases.EditGameNewUseCase).execute({
          ...post,
          gameNewId: 12,
          url: 'version-2',
          cover,
        }),
      sends: 'PUT game-news/12',
      body: [
        ['title', 'Version 2'],
        ['body', '<p>Out now</p>'],
        ['gameId', '7'],
        ['url', 'version-2'],
        ['cover', cover],
      ],
      reply: { newCover: 'cover-large.webp' },
      gives: { newCover: 'cover-large.webp' },
      fails: serverMessage,
    },
    {
      call: () => inject(useCases.DeleteGameNewUseCase).execute({ gameNewId: 12 }),
      sends: 'DELETE game-news/12',
      fails: only401,
    },
    {
      call: () =>
        inject(useCases.GetGameNewsUseCase).execute({ page: 1, gameId: 'my-game', limit: 3 }),
      sends: 'GET game-news?page=1&gameId=my-game&limit=3',
      reply: news,
      gives: news,
      fails: noMapping,
    },
    {
      // The title filter is sent under the name value, and the gameId may be a number here or an
      // address word as in the case before.
      call: () =>
        inject(useCases.GetGameNewsUseCase).execute({
          page: 2,
          gameId: 7,
          limit: 6,
          filters: { title: 'out' },
        }),
      sends: 'GET game-news?page=2&gameId=7&limit=6&value=out',
      reply: news,
      gives: news,
      fails: noMapping,
    },
  ]);

  // These helpers return functions because inject would throw if it ran while the cases are being
  // listed.
  const create = (changes: Partial<typeof post>) => () =>
    inject(useCases.CreateGameNewUseCase).execute({ ...post, ...changes });
  const list = (title: unknown) => () =>
    inject(useCases.GetGameNewsUseCase).execute({
      page: 1,
      gameId: 7,
      limit: 6,
      filters: { title: title as string },
    });

  // The first two calls break two rules each, and the field declared first in the use case
  // supplies the message: gameId before url, url before body. For the title filter, the type is
  // checked before the content.
  testRefusals(providers, [
    ['gameId must be a valid number', create({ gameId: 7.5, url: 'A url' })],
    ['Url must be kebab case', create({ url: 'A url', body: '' })],
    ['value must not be empty', create({ body: '' })],
    ['title must be a string', list(5)],
    ['value must not be empty', list('')],
  ]);
});
