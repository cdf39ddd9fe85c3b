/*
 * Answers the download query with a GET request, sending pendingGameId under the name id and
 * giving the reply's url back as presignedUrl.
 */
import { Service } from '@angular/core';
import { restHandler } from '@backend/rest/rest-handler';
import { DownloadPendingGameQuery } from '@kernel/queries/pending-games.queries';

@Service()
export class DownloadPendingGameHandler extends restHandler(
  DownloadPendingGameQuery,
  (rest, { pendingGameId, os }) =>
    rest.get('pending-games/download', {
      query: { id: pendingGameId, os },
      reply: ({ url }: { url: string }) => ({ presignedUrl: url }),
    }),
) {}
