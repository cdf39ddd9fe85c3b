/*
 * Runs the upload use cases against a fake server, with the ports bound to their HTTP services.
 * The first table states the request each one sends, what it gives back and how failures reach the
 * caller. The second holds input that has to be refused before any request goes out. Both run
 * their calls in an injection context, which is why `inject` stands inside the functions.
 */
import { inject } from '@angular/core';
import { HttpGamesService } from '@backend/games/http-games.service';
import { HttpPendingGamesService } from '@backend/pending-games/http-pending-games.service';
import { archiveOf } from '@backend/testing/archives';
import {
  httpToUnknown,
  noMapping,
  only401,
  testOperations,
  testRefusals,
} from '@backend/testing/operations';
import type { BuildPlatform } from '@kernel/ports/build-upload';
import { GamesService } from '@kernel/ports/games.service';
import { PendingGamesService } from '@kernel/ports/pending-games.service';
import * as useCases from './upload.use-cases';

const providers = [
  { provide: GamesService, useExisting: HttpGamesService },
  { provide: PendingGamesService, useExisting: HttpPendingGamesService },
];

const uploadId = 'upload';
const parts = [{ ETag: '"a"', PartNumber: 1 }];
const reply = {
  uploadId,
  urls: { 0: 'https://b/0', 1: 'https://b/1' },
  manifestUrl: 'https://b/m',
};
/**
 * The part of the result that can be compared: two addresses in the reply make two parts. The
 * result also carries the `upload` observable, hence `objectContaining` below.
 */
const opened = { uploadId, numberOfParts: 2, manifestUrl: 'https://b/m' };
const manifestFile = new File(['{"path":"run.sh","version":"2"}'], 'manifest.json');

// Asynchronous because the rows need the finished archive, whose size they read while the tests
// are being declared.
describe('uploads', async () => {
  const file = await archiveOf('game/run.sh');

  // An update that passes the checks unless a change spoils it: "run.sh" is found in
  // "game/run.sh". `version` comes after the spread and is cast, so that wrong text such as
  // "Linux" can be passed.
  const update = (changes: Partial<{ version: string; executableName: string; file: File }> = {}) =>
    inject(useCases.UploadGameUpdateUseCase).execute({
      file,
      filename: 'kite.zip',
      gameId: 7,
      executableName: 'run.sh',
      ...changes,
      version: (changes.version ?? 'linux') as BuildPlatform,
    });
  const pending = { pendingGameId: 7, isHtmlGame: false, isJamGame: true };

  testOperations(providers, [
    {
      call: () => update(),
      sends: 'PUT games/7/init-upload',
      body: { fileSize: file.size, fileName: 'kite.zip', version: 'linux' },
      reply,
      gives: expect.objectContaining(opened),
      fails: httpToUnknown,
    },
    {
      // No `reply` and no `gives`: the server answers with an empty object, and the use case has
      // to resolve to undefined.
      call: () =>
        inject(useCases.CompleteGameUploadUseCase).execute({
          fileName: 'kite.zip',
          gameId: 7,
          version: 'linux',
          uploadId,
          parts,
        }),
      sends: 'PUT games/7/complete-upload',
      body: { fileName: 'kite.zip', version: 'linux', uploadId, parts },
      fails: httpToUnknown,
    },
    {
      // The game's id goes into the path here and is absent from the body; on completion below it
      // is the other way round.
      call: () =>
        inject(useCases.UploadPendingGameUseCase).execute({
          ...pending,
          file,
          filename: 'kite.zip',
        }),
      sends: 'POST pending-games/7/init-upload',
      body: { fileSize: file.size, fileName: 'kite.zip', isHtmlGame: false, isJamGame: true },
      reply,
      gives: expect.objectContaining(opened),
      fails: only401,
    },
    {
      call: () =>
        inject(useCases.CompletePendingGameUploadUseCase).execute({
          ...pending,
          fileName: 'kite.zip',
          uploadId,
          parts,
        }),
      sends: 'PUT pending-games/complete-upload',
      body: { ...pending, fileName: 'kite.zip', uploadId, parts },
      fails: httpToUnknown,
    },
    ...[useCases.UploadGameManifestUseCase, useCases.UploadPendingGameManifestUseCase].map(
      (useCase, index) => ({
        // These addresses are absolute, so the whole address with its query is expected. The index
        // keeps the two test titles apart. Failures of HTTP reach the caller as they are.
        call: () =>
          inject(useCase).execute({ url: `https://b/m?signature=${index}`, manifestFile }),
        sends: `PUT https://b/m?signature=${index}`,
        body: manifestFile,
        reply: 'stored',
        fails: noMapping,
      }),
    ),
  ]);

  // The second row has the content of a proper archive, so its media type alone gets it refused.
  // In the fourth, "run.sh" would be found, but an HTML build is searched for index.html. The last
  // passes a string where a File is due, which the cast hides from the type checker.
  testRefusals(providers, [
    ['version must be linux, mac, html or windows', () => update({ version: 'Linux' })],
    [
      'Invalid game file, it must be a Zip file',
      () => update({ file: new File([file], 'build.zip', { type: 'text/plain' }) }),
    ],
    ['The executable filename provide does not exist', () => update({ executableName: 'Run.sh' })],
    [
      'The index.html file was not found in the .zip root',
      () => update({ version: 'html', executableName: 'run.sh' }),
    ],
    [
      'manifest must be a valid File',
      () =>
        inject(useCases.UploadGameManifestUseCase).execute({
          url: 'https://b/m',
          manifestFile: '{}' as never,
        }),
    ],
  ]);
});
