/*
 * Sends game news operations to the server and narrows the replies to what the port promises.
 * Writing goes out as a form, since a cover file may be included, while listing uses query
 * parameters.
 */
import { Service } from '@angular/core';
import { noMapping, only401, serverMessage } from '@backend/rest/failure-rules';
import { restPort } from '@backend/rest/rest-port';
import { GameNewsService } from '@kernel/ports/game-news.service';
import type { GameNewsPage } from '@kernel/records/game-new';

@Service()
export class HttpGameNewsService extends restPort(GameNewsService, (rest) => ({
  edit: ({ gameNewId, title, body, gameId, url, cover }) =>
    rest.put(`game-news/${gameNewId}`, {
      form: { title, body, gameId, url, cover },
      reply: ({ newCover }: { newCover: string }) => ({ newCover }),
      failures: [serverMessage],
    }),

  delete: ({ gameNewId }) => rest.delete(`game-news/${gameNewId}`, { failures: [only401] }),

  create: ({ title, body, gameId, url, cover, attempt }) =>
    rest.post('game-news', {
      form: { title, body, gameId, url, cover, attempt },
      // The id may arrive as a number or as text, so Number evens it out: '12' becomes 12.
      reply: ({ newCover, newId }: { newCover: string; newId: number | string }) => ({
        newCover,
        newId: Number(newId),
      }),
      failures: [serverMessage],
    }),

  // The server reads the title filter from value. Without filters, optional chaining yields
  // undefined in place of throwing.
  getGameNews: ({ page, gameId, limit, filters, withoutBody }) =>
    rest.get('game-news', {
      query: { page, gameId, limit, value: filters?.title, withoutBody },
      reply: (news: GameNewsPage) => news,
      failures: [noMapping],
    }),
})) {}
