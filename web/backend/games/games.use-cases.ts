/*
 * Declares the game operations that callers can run, with every class built by useCase or
 * eagerUseCase from three parts: the GamesService port, a map of checks for the input fields, and
 * a function that gets the port and the input. That last function picks a port method and hands
 * over either separate arguments or the whole input object, so no request is described here.
 * Operations that need a game id under the plain number check come from forGame; the others spell
 * out their own checks or argument shape.
 */
import { Service } from '@angular/core';
import {
  all,
  boolean,
  css,
  each,
  file,
  fileList,
  isNumber,
  must,
  number,
  oneOf,
  optional,
  password,
  text,
  unchecked,
  wholeNumber,
} from '@backend/use-case/checks';
import { complete, newVersions } from '@backend/upload/new-versions';
import { eagerUseCase, useCase } from '@backend/use-case/use-case';
import { BUILD_PLATFORMS } from '@kernel/ports/build-upload';
import { type GamesFilters, GamesService } from '@kernel/ports/games.service';
import { GAME_SECTIONS } from '@kernel/styles/page-sections';

/** What the game's id alone is enough for. */
const forGame = <Operation extends GameOperation>(operation: Operation) =>
  useCase(GamesService, { gameId: number }, (gamesService, { gameId }) =>
    gamesService[operation](gameId),
  );

/**
 * These names double as method names of GamesService, because forGame looks the method up with
 * gamesService[operation]. A name belongs here only if that method can be called with the game id
 * alone: 'featureGame' ends up as gamesService.featureGame(gameId).
 */
type GameOperation =
  | 'registerInAccount'
  | 'removeGameFromAccount'
  | 'featureGame'
  | 'removeFeatureGame'
  | 'sendRevalidation'
  | 'unban';

@Service()
export class AddGameToAccountUseCase extends forGame('registerInAccount') {}

@Service()
export class RemoveGameFromAccountUseCase extends forGame('removeGameFromAccount') {}

@Service()
export class FeatureGameUseCase extends forGame('featureGame') {}

@Service()
export class RemoveFeatureGameUseCase extends forGame('removeFeatureGame') {}

@Service()
export class SendRevalidationUseCase extends forGame('sendRevalidation') {}

@Service()
export class UnbanGameUseCase extends forGame('unban') {}

/**
 * Written out because the id goes through wholeNumber, while forGame checks it with number.
 */
@Service()
export class PublishGameUseCase extends useCase(
  GamesService,
  { gameId: wholeNumber },
  (gamesService, { gameId }) => gamesService.publishGame(gameId),
) {}

/**
 * Takes the id just as a forGame class does, but is built by eagerUseCase, so it can't be folded
 * into forGame without changing how it runs.
 */
@Service()
export class IncrementDownloadsUseCase extends eagerUseCase(
  GamesService,
  { gameId: number },
  (gamesService, { gameId }) => gamesService.incrementDownloads(gameId),
) {}

@Service()
export class IncrementPlaysUseCase extends eagerUseCase(
  GamesService,
  { gameId: number },
  (gamesService, { gameId }) => gamesService.incrementGamePlays(gameId),
) {}

/**
 * The message speaks of id although the field is gameId, which is why this check is built with
 * must instead of the ready-made number.
 */
@Service()
export class DeleteCodeTutorialsUseCase extends useCase(
  GamesService,
  { gameId: must<number>('id must be a number', isNumber) },
  (gamesService, { gameId }) => gamesService.deleteCodeTutorials(gameId),
) {}

/**
 * The page test converts the value just for the comparison: '2' passes and stays the text '2',
 * while 'abc' becomes NaN and is refused. An empty text converts to 0, so it passes too.
 */
@Service()
export class GetGamesByFiltersUseCase extends useCase(
  GamesService,
  {
    // A page read from the address is text, and goes on as it is.
    page: must<number | string>('{} must be a number', (page) => !isNaN(Number(page))),
    filters: unchecked<GamesFilters>(),
  },
  (gamesService, { page, filters }) => gamesService.getGamesByFilters(page, filters),
) {}

@Service()
export class SearchGamesUseCase extends useCase(
  GamesService,
  { query: text },
  (gamesService, { query }) => gamesService.searchGames(query),
) {}

/**
 * The input object goes on whole, so its field names must match the ones that the port method
 * takes apart.
 */
@Service()
export class DeleteGameImageUseCase extends useCase(
  GamesService,
  { gameId: number, imageName: text },
  (gamesService, image) => gamesService.deleteImage(image),
) {}

@Service()
export class UpdateGameImagesUseCase extends useCase(
  GamesService,
  { gameId: number, images: fileList, attempt: optional(text) },
  (gamesService, images) => gamesService.updateImages(images),
) {}

@Service()
export class DeleteGameVideoUseCase extends useCase(
  GamesService,
  { gameId: number, videoUrl: text },
  (gamesService, video) => gamesService.deleteVideo(video),
) {}

@Service()
export class UpdateGameVideosUseCase extends useCase(
  GamesService,
  { gameId: number, videoUrl: text },
  (gamesService, video) => gamesService.updateVideos(video),
) {}

/**
 * isPendingGame is needed beside the file because the HTTP service picks the address from it.
 */
@Service()
export class UpdateCoverUseCase extends useCase(
  GamesService,
  { gameId: number, isPendingGame: boolean, cover: file },
  (gamesService, cover) => gamesService.updateCover(cover),
) {}

/**
 * each adds a css check for the names in GAME_SECTIONS, next to gameId at the top level. The HTTP
 * service takes gameId off again and treats all remaining fields as sections, so another field
 * added here would be sent as a style.
 */
@Service()
export class UpdateGameCssUseCase extends useCase(
  GamesService,
  { gameId: number, ...each(GAME_SECTIONS, css) },
  (gamesService, styles) => gamesService.updateCss(styles),
) {}

@Service()
export class UpdateScoreUseCase extends useCase(
  GamesService,
  { gameId: number, isPositive: boolean },
  (gamesService, vote) => gamesService.updateScore(vote),
) {}

/**
 * forGame doesn't fit here: deleteScore takes an object that holds gameId, not the bare id.
 */
@Service()
export class DeleteScoreUseCase extends useCase(
  GamesService,
  { gameId: number },
  (gamesService, vote) => gamesService.deleteScore(vote),
) {}

/**
 * The array test is listed before the element test because ids.every exists only on an array. An
 * empty list meets both conditions, as every is true when there is nothing to test.
 */
@Service()
export class AddCollaboratorsUseCase extends useCase(
  GamesService,
  {
    gameId: number,
    collaboratorsId: all(
      must<number[]>('collaboratorId must be a array', Array.isArray),
      must<number[]>('collaboratorId must be a number array', (ids) => ids.every(isNumber)),
    ),
  },
  (gamesService, { gameId, collaboratorsId }) =>
    gamesService.addCollaborators(gameId, collaboratorsId),
) {}

@Service()
export class RemoveCollaboratorUseCase extends useCase(
  GamesService,
  { gameId: number, collaboratorId: number },
  (gamesService, { gameId, collaboratorId }) =>
    gamesService.removeCollaborator(gameId, collaboratorId),
) {}

/** Makes uploaded builds the ones that players get. */
@Service()
export class UpdateGameVersionUseCase extends useCase(
  GamesService,
  { gameId: number, ...newVersions },
  (gamesService, builds) => gamesService.updateGameVersion(complete(builds)),
) {}

/**
 * The allowed values come from BUILD_PLATFORMS, but the message names them by hand, so a change to
 * the constant needs a change to the text as well.
 */
@Service()
export class DeleteGameVersionUseCase extends useCase(
  GamesService,
  {
    gameId: number,
    version: oneOf(BUILD_PLATFORMS, '{} must be windows, linux, mac or html'),
  },
  (gamesService, build) => gamesService.deleteGameVersion(build),
) {}

/**
 * The arguments are positional, and password and twoFactorCode are both texts: swapping them would
 * not show up as a type error.
 */
@Service()
export class DeleteApprovedGameUseCase extends useCase(
  GamesService,
  { id: number, password: optional(password), twoFactorCode: optional(text) },
  (gamesService, { id, password, twoFactorCode }) =>
    gamesService.deleteUserApproved(id, password, twoFactorCode),
) {}
