/*
 * Checks the input of the game upload calls and hands it to the port for published or for pending
 * games. Most of the classes come from `useCase`, which runs the checks in the order they are
 * listed and then makes a single port call. The one for a published game's new build is written
 * out, because it has to look into the archive between the checks and the call. Completing an
 * upload is a call of its own, which carries the upload's id and its parts.
 */
import { inject, Service } from '@angular/core';
import {
  boolean,
  file,
  must,
  number,
  oneOf,
  string,
  unchecked,
  wholeNumber,
} from '@backend/use-case/checks';
import { checkInput, type InputOf } from '@backend/use-case/input';
import { useCase } from '@backend/use-case/use-case';
import { guard } from '@kernel/domain/guard';
import { UseCase } from '@kernel/domain/use-case';
import { InvalidGameFileError } from '@kernel/errors/domain-errors';
import {
  BUILD_PLATFORMS,
  type MultipartUpload,
  type UploadedPart,
} from '@kernel/ports/build-upload';
import { GamesService } from '@kernel/ports/games.service';
import { PendingGamesService } from '@kernel/ports/pending-games.service';
import { isZip, ManifestService } from './manifest.service';

/**
 * Not the shared `string` check: that one would put the key `fileName` into the message, this one
 * says `filename`.
 */
const fileName = must<string>('filename must be a string', (name) => typeof name === 'string');
/**
 * `checkInput` drops fields without a check, so the parts need this entry to reach the port at
 * all.
 */
const parts = unchecked<readonly UploadedPart[]>();
const manifest = {
  url: unchecked<string>(),
  manifestFile: must<File>('manifest must be a valid File', (file) => file instanceof File),
};

/**
 * The `undefined` in its type is what lets callers leave `executableName` out. As a `gameId`, 7
 * passes, while 7.5 and NaN are refused.
 */
const newBuild = {
  file,
  filename: string,
  version: oneOf(BUILD_PLATFORMS, '{} must be linux, mac, html or windows'),
  gameId: wholeNumber,
  /** Native builds only. */
  executableName: unchecked<string | undefined>(),
};

/** Opens the upload of a published game's new build, once its archive holds what starts the game. */
@Service()
export class UploadGameUpdateUseCase extends UseCase<InputOf<typeof newBuild>, MultipartUpload> {
  private readonly gamesService = inject(GamesService);
  private readonly manifestService = inject(ManifestService);

  async execute(input: InputOf<typeof newBuild>): Promise<MultipartUpload> {
    // `executableName` serves only the check of the archive and is split off here, so the port
    // gets `build` without it.
    const { executableName = '', ...build } = checkInput(newBuild, input);
    guard('file must be a zip', isZip(build.file), new InvalidGameFileError());
    // Both checks are awaited, so a refused archive ends the call before an upload is opened.
    if (build.version === 'html') await this.manifestService.checkIndexHtml(build.file);
    else await this.manifestService.checkExecutableFile(build.file, executableName);
    return this.gamesService.upload(build);
  }
}

@Service()
export class CompleteGameUploadUseCase extends useCase(
  GamesService,
  {
    fileName,
    gameId: number,
    uploadId: string,
    version: oneOf(BUILD_PLATFORMS, '{} must be windows, mac, html or linux'),
    parts,
  },
  (gamesService, upload) => gamesService.completeUpload(upload),
) {}

@Service()
export class UploadGameManifestUseCase extends useCase(
  GamesService,
  manifest,
  (gamesService, manifest) => gamesService.uploadManifest(manifest),
) {}

@Service()
export class UploadPendingGameUseCase extends useCase(
  PendingGamesService,
  { file, filename: string, pendingGameId: number, isHtmlGame: boolean, isJamGame: boolean },
  (pendingGamesService, build) => pendingGamesService.upload(build),
) {}

@Service()
export class CompletePendingGameUploadUseCase extends useCase(
  PendingGamesService,
  {
    fileName,
    pendingGameId: number,
    uploadId: string,
    isHtmlGame: boolean,
    isJamGame: boolean,
    parts,
  },
  (pendingGamesService, upload) => pendingGamesService.completeUpload(upload),
) {}

@Service()
export class UploadPendingGameManifestUseCase extends useCase(
  PendingGamesService,
  manifest,
  (pendingGamesService, manifest) => pendingGamesService.uploadManifest(manifest),
) {}
