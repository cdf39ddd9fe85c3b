import { Service } from '@angular/core';
import { noMapping, on } from '@backend/rest/failure-rules';
import { restHandler } from '@backend/rest/rest-handler';
import { defineQuery } from '@kernel/domain/query';
import { GameNotFoundError } from '@kernel/errors/domain-errors';

/** Milliseconds. The downloads that wait behind this one would wait with it, for as long as it takes. */
const SILENCE = 15_000;

export interface DownloadParts {
  /** One for each part, in order. */
  readonly urls: readonly string[];
  /** Storage path of the archive. */
  readonly fileName: string;
  readonly fileSize: number;
  /** Newer than what the library knew when it was loaded, perhaps. */
  readonly version?: string;
}

type DownloadPartsReply = Omit<DownloadParts, 'fileSize'> & { fileSize: number | string };

/** `startByte` only when a paused download goes on. */
export class GetGameDownloadPartsQuery extends defineQuery<
  { gameId: number; os: 'Windows' | 'Linux' | 'html'; startByte?: number },
  DownloadParts
>('get-game-download-parts') {}

@Service()
export class GetGameDownloadPartsHandler extends restHandler(
  GetGameDownloadPartsQuery,
  (rest, { gameId, os, startByte }) =>
    rest.get(`games/${gameId}/prepare-download`, {
      query: { os, start: startByte },
      timeout: SILENCE,
      reply: (reply: DownloadPartsReply) => ({
        urls: reply.urls,
        fileName: reply.fileName,
        fileSize: Number(reply.fileSize),
        // A server from before doesn't tell it.
        ...('version' in reply && { version: reply.version }),
      }),
      failures: [on(404, GameNotFoundError), noMapping],
    }),
) {}
