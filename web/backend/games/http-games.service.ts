/*
 * Carries out the GamesService port over HTTP. restPort gets a function that receives rest and
 * returns one member per operation; a member describes its request by verb and address, then a
 * body, form or query, a reply function that reshapes the answer, and rules that turn failures
 * into domain errors. Differences in naming between the port and the server are settled here, so
 * callers see just the port's names. Where two rules share a status, the narrower one stands
 * first.
 */
import { Service } from '@angular/core';
import { manifestUpload } from '@backend/upload/manifest-upload';
import { uploadOf } from '@backend/upload/part-upload';
import {
  httpPassing,
  httpToUnknown,
  noMapping,
  on,
  only401,
  serverMessage,
} from '@backend/rest/failure-rules';
import { stylesText } from '@backend/rest/fields';
import { OwnRemovalError } from '@backend/rest/own-removal-error';
import { restPort } from '@backend/rest/rest-port';
import {
  GameAlreadyVotedError,
  IncorrectPasswordError,
  InvalidCssError,
  InvalidGameCoverError,
  InvalidGameVersionError,
  InvalidImageError,
  InvalidParameterError,
  InvalidVideoUrlError,
  LastGameVersionError,
  MaxImagesReachedError,
  UnauthorizedError,
} from '@kernel/errors/domain-errors';
import { GamesService } from '@kernel/ports/games.service';
import type { CatalogueGame, GameSummary } from '@kernel/records/game';

/**
 * The list as it arrives: requirements is still JSON text in each game, and getGamesByFilters
 * parses it before the games leave this class.
 */
interface GamesReply {
  totalItems: number;
  games: (Omit<CatalogueGame, 'requirements'> & { requirements: string })[];
}

@Service()
export class HttpGamesService extends restPort(GamesService, (rest) => ({
  deleteGameVersion: ({ gameId, version }) =>
    rest.put(`games/${gameId}/remove-version`, {
      body: { version },
      failures: [on(400, LastGameVersionError)],
    }),

  // The ids are sent as JSON text inside the body, not as an array: [3, 4] becomes collaborators:
  // "[3,4]".
  addCollaborators: (gameId, collaboratorIds) =>
    rest.post(`games/${gameId}/add-collaborators`, {
      body: { collaborators: JSON.stringify(collaboratorIds) },
    }),

  removeCollaborator: (gameId, collaboratorId) =>
    rest.delete(`games/${gameId}/remove-collaborator`, {
      query: { collaboratorId },
      failures: [on(403, OwnRemovalError)],
    }),

  featureGame: (gameId) => rest.put(`games/${gameId}/feature`),

  removeFeatureGame: (gameId) => rest.put(`games/${gameId}/remove-feature`),

  removeGameFromAccount: (gameId) => rest.delete(`user-games/${gameId}`),

  searchGames: (query) =>
    rest.get('games/search', {
      query: { searchValue: query },
      // The answer already has the shape that the port gives out, so this just puts a type on it.
      reply: (found: { games: GameSummary[] }) => found,
      failures: [httpPassing],
    }),

  uploadManifest: manifestUpload(),

  // First step of sending a build: the server learns the size and name, and uploadOf gets the file
  // itself to work with the answer. completeUpload comes later, since it needs the upload's id and
  // its parts.
  upload: ({ file, filename, gameId, version }) =>
    rest.put(`games/${gameId}/init-upload`, {
      body: { fileSize: file.size, fileName: filename, version },
      reply: uploadOf(file),
      failures: [httpToUnknown],
    }),

  completeUpload: ({ gameId, fileName, uploadId, parts, version }) =>
    rest.put(`games/${gameId}/complete-upload`, {
      body: { fileName, uploadId, parts, version },
      failures: [httpToUnknown],
    }),

  // gameId goes into the address and whatever else the input holds becomes the body, so a field
  // added to the input is sent without an edit here.
  updateGameVersion: ({ gameId, ...builds }) =>
    rest.put(`games/${gameId}/update-game-version`, {
      body: builds,
      failures: [on(400, InvalidGameVersionError), only401],
    }),

  deleteVideo: ({ gameId, videoUrl }) =>
    rest.put(`games/${gameId}/delete-video`, { body: { videoName: videoUrl } }),

  // The port's videoUrl is called video in this request but videoName in deleteVideo, so the two
  // bodies can't share code as they are.
  updateVideos: ({ gameId, videoUrl }) =>
    rest.put(`games/${gameId}/attach-video`, {
      body: { video: videoUrl },
      reply: ({ videos }: { videos: string[] }) => ({ newVideos: videos }),
      failures: [on(400, InvalidVideoUrlError)],
    }),

  // Both rules are for status 400. The one narrowed by 'Max' has to stay first, or the general
  // rule would take its cases and too many images would be reported as an invalid image.
  updateImages: ({ gameId, images, attempt }) =>
    rest.put(`games/${gameId}/upload-images`, {
      form: { images, attempt },
      reply: (stored: { images: string[] }) => ({ newImages: stored.images }),
      failures: [on(400, MaxImagesReachedError, 'Max'), on(400, InvalidImageError)],
    }),

  deleteImage: ({ gameId, imageName }) =>
    rest.put(`games/${gameId}/delete-image`, {
      body: { imageName },
      failures: [on(403, UnauthorizedError)],
    }),

  deleteCodeTutorials: (gameId) =>
    rest.put(`games/${gameId}/delete-code-tutorials`, { failures: [on(403, UnauthorizedError)] }),

  // The changes are spread into the form as they come, in the order of the given object. Of the
  // two rules for 400, the one narrowed by 'video' must precede the general one; serverMessage is
  // left for what neither takes.
  update: ({ gameId, game }) =>
    rest.put(`games/${gameId}/update`, {
      form: { ...game },
      failures: [
        on(400, InvalidVideoUrlError, 'video'),
        on(400, InvalidParameterError),
        serverMessage,
      ],
    }),

  updateScore: ({ gameId, isPositive }) =>
    rest.put(`games/${gameId}/vote`, {
      body: { isPositive },
      reply: (vote: { isFirstTimeVoting: boolean }) => vote,
      failures: [on(400, GameAlreadyVotedError)],
    }),

  deleteScore: ({ gameId }) => rest.delete(`games/${gameId}/remove-vote`),

  unban: (gameId) => rest.put(`games/${gameId}/unban`),

  sendRevalidation: (gameId) => rest.put(`games/${gameId}/send-revalidation`),

  // A game with id 7 is addressed as pending-games/7/update-cover while it is pending, and as
  // games/7/update-cover otherwise.
  updateCover: ({ gameId, cover, isPendingGame }) =>
    rest.put(`${isPendingGame ? 'pending-games' : 'games'}/${gameId}/update-cover`, {
      form: { cover },
      reply: ({ newCover }: { newCover: string }) => ({ newCoverUrl: newCover }),
      failures: [on(400, InvalidGameCoverError)],
    }),

  publishGame: (gameId) => rest.put(`games/${gameId}/publish`),

  // Everything except gameId counts as a style section and is joined into the single styles text.
  updateCss: ({ gameId, ...sections }) =>
    rest.put(`games/${gameId}/update-styles`, {
      body: { styles: stylesText(sections) },
      failures: [on(400, InvalidCssError)],
    }),

  registerInAccount: (gameId) => rest.post(`user-games/${gameId}`),

  incrementDownloads: (gameId) =>
    rest.put(`games/${gameId}/increment-downloads`, { failures: [httpPassing] }),

  incrementGamePlays: (gameId) =>
    rest.put(`games/${gameId}/increment-plays`, { failures: [httpPassing] }),

  deleteUserApproved: (id, password, twoFactorCode) =>
    rest.delete(`games/delete-published/${id}`, {
      query: { password, twoFactorCode },
      failures: [on(400, IncorrectPasswordError)],
    }),

  // limit stands after the spread so that the default of 15 replaces a missing or 0 limit; placed
  // before it, the filters would overwrite it. nonEmpty sees the page too, so the number 0 would
  // be left out, while the text '0' would stay.
  getGamesByFilters: (page, filters) =>
    rest.get('games', {
      query: nonEmpty({ page, ...filters, limit: filters.limit || 15 }),
      // JSON.parse throws on text that isn't JSON, so one such game would fail the whole list, not
      // just its own entry.
      reply: ({ totalItems, games }: GamesReply) => ({
        total: totalItems,
        games: games.map((game) => ({ ...game, requirements: JSON.parse(game.requirements) })),
      }),
      failures: [noMapping],
    }),
})) {}

/** The list knows no filter whose value is empty, 0 or false. */
function nonEmpty(filters: Record<string, string | number | boolean | null | undefined>) {
  // The test is truthiness, so null, undefined and NaN are dropped as well, while the texts '0'
  // and 'false' are kept.
  return Object.fromEntries(Object.entries(filters).filter(([, value]) => value));
}
