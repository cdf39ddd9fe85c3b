/*
 * Carries out the PendingGamesService port over HTTP, with one request for each operation. An
 * operation names its path, what goes out as body, form or query, how the reply becomes the port's
 * result, and which failures turn into which domain errors. Creation alone goes through formOf,
 * because the server's form uses other names for some fields and needs values tied to a missing
 * build left out.
 */
import { Service } from '@angular/core';
import {
  httpToUnknown,
  localToUnknown,
  on,
  only401,
  serverMessage,
} from '@backend/rest/failure-rules';
import { restPort } from '@backend/rest/rest-port';
import { manifestUpload } from '@backend/upload/manifest-upload';
import { uploadOf } from '@backend/upload/part-upload';
import {
  IncorrectPasswordError,
  InvalidGameVersionError,
  InvalidImageError,
  InvalidParameterError,
  MaxImagesReachedError,
  UnauthorizedError,
} from '@kernel/errors/domain-errors';
import type { EachOf, NewGameField } from '@kernel/games/game-fields';
import { type NewGame, PendingGamesService } from '@kernel/ports/pending-games.service';

@Service()
export class HttpPendingGamesService extends restPort(PendingGamesService, (rest) => ({
  deleteImage: ({ pendingGameId, imageName }) =>
    rest.put(`pending-games/${pendingGameId}/delete-image`, {
      body: { imageName },
      failures: [on(403, UnauthorizedError)],
    }),

  updateImages: ({ pendingGameId, images, attempt }) =>
    rest.put(`pending-games/${pendingGameId}/upload-images`, {
      form: { images, attempt },
      // The rule that looks for "Max" must stand before the general one for 400. A reply such as
      // "Max images: 10" then becomes MaxImagesReachedError, and other 400 replies mean a bad
      // image.
      reply: (stored: { images: string[] }) => ({ newImages: stored.images }),
      failures: [on(400, MaxImagesReachedError, 'Max'), on(400, InvalidImageError)],
    }),

  // The changes go out under their own names and with their falsy values: an empty urlIdentifier,
  // a teamSize of 0 and false are all sent.
  update: ({ pendingGameId, game }) =>
    rest.put(`pending-games/${pendingGameId}/update`, {
      form: { ...game },
      failures: [on(400, InvalidParameterError), serverMessage],
    }),

  // Whatever accompanies the id describes the builds and becomes the body, so the id appears only
  // in the path.
  updateGameVersion: ({ pendingGameId, ...builds }) =>
    rest.put(`pending-games/${pendingGameId}/update-pending-game-version`, {
      body: builds,
      failures: [on(400, InvalidGameVersionError), only401],
    }),

  completeUpload: (upload) =>
    rest.put('pending-games/complete-upload', { body: { ...upload }, failures: [httpToUnknown] }),

  uploadManifest: manifestUpload(),

  // This request carries only the size and name of the file; uploadOf receives the reply and has
  // the file itself to go on with.
  upload: ({ pendingGameId, file, filename, isHtmlGame, isJamGame }) =>
    rest.post(`pending-games/${pendingGameId}/init-upload`, {
      body: { fileSize: file.size, fileName: filename, isHtmlGame, isJamGame },
      reply: uploadOf(file),
      failures: [only401],
    }),

  reject: ({ pendingGameId, reason }) =>
    rest.put(`pending-games/reject/${pendingGameId}`, { body: { reason } }),

  approve: (pendingGameId) =>
    rest.post(`pending-games/approve/${pendingGameId}`, { failures: [only401] }),

  create: (game) =>
    rest.post('pending-games/create', {
      form: formOf(game),
      // The server may give the id as a text, so "57" becomes 57 to keep the promised number.
      reply: ({ lastId }: { lastId: number | string }) => ({ pendingGameId: Number(lastId) }),
      failures: [localToUnknown, serverMessage],
    }),

  // The password travels in the query, and a 400 reply is taken to mean that it was wrong.
  delete: (id, password) =>
    rest.delete(`pending-games/${id}`, {
      query: { password },
      failures: [on(400, IncorrectPasswordError)],
    }),
})) {}

/** The form names some fields otherwise. */
function formOf(game: NewGame) {
  // Each size is guarded by its filename: with "kite-linux.zip" the size is passed on, and without
  // a filename the missing value takes its place. The same holds for the Html download choice and
  // resolution, where false survives as long as there is a filename. A jamId or teamSize of 0
  // becomes null, meaning none. The satisfies at the end makes the compiler demand every field of
  // the form.
  return {
    title: game.title,
    description: game.description,
    shortDescription: game.shortDescription,
    requirements: game.requirements,
    cover: game.cover,
    genres: game.genres,
    eventKey: game.eventKey,
    attempt: game.attempt,
    jamId: game.jamId || null,
    lateSubmissionCode: game.lateSubmissionCode,
    customJamFields: game.customJamFields,
    customFields: game.customFields,
    windowsVersion: game.windowsVersion,
    macVersion: game.macVersion,
    linuxVersion: game.linuxVersion,
    htmlVersion: game.htmlVersion,
    codeAndTutorials: game.codeAndTutorials,
    engine: game.engine,
    technologies: game.technologies,
    immediatePublish: game.immediatePublish,
    collaborators: game.gameCollaborators,
    windowsFileName: game.windowsFilename,
    windowsFileSize: game.windowsFilename && game.windowsFileSize,
    macFileName: game.macFilename,
    macFileSize: game.macFilename && game.macFileSize,
    linuxFileName: game.linuxFilename,
    linuxFileSize: game.linuxFilename && game.linuxFileSize,
    htmlFileName: game.htmlFilename,
    htmlFileSize: game.htmlFilename && game.htmlFileSize,
    htmlDownloadable: game.htmlFilename && game.htmlDownloadable,
    htmlResolution: game.htmlFilename && game.htmlResolution,
    urlIdentifier: game.urlIdentifier,
    teamSize: game.teamSize || null,
    images: game.images,
  } satisfies EachOf<NewGameField>;
}
