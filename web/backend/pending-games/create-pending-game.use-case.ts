/*
 * Checks a game handed in by the upload wizard and creates it as a pending game. The use case
 * first makes sure that there is a build and a cover, then checks the builds and the details in a
 * fixed order, looking into each archive through ManifestService. Only then do the fields in
 * sentFields go to PendingGamesService, which gives back the new id. Nothing is created if a check
 * fails, and the first failure is the one the caller sees.
 */
import { inject, Service } from '@angular/core';
import { isZip, ManifestService } from '@backend/upload/manifest.service';
import { each, isKebabCase, isNumber, optional, text, unchecked } from '@backend/use-case/checks';
import { checkInput, type InputOf } from '@backend/use-case/input';
import { guard } from '@kernel/domain/guard';
import { UseCase } from '@kernel/domain/use-case';
import { InvalidGameFileError } from '@kernel/errors/domain-errors';
import type { EachOf } from '@kernel/games/game-fields';
import { type NewGame, PendingGamesService } from '@kernel/ports/pending-games.service';
import type { JamCustomField } from '@kernel/records/jam-custom-field';

/** What goes to the back end once everything else is checked. */
const sentFields = {
  ...each(['title', 'shortDescription', 'description', 'engine'], text),
  ...each(
    [
      'windowsVersion',
      'macVersion',
      'linuxVersion',
      'htmlVersion',
      'codeAndTutorials',
      'linuxFilename',
      'macFilename',
      'windowsFilename',
      'htmlFilename',
      'htmlResolution',
      'urlIdentifier',
      'lateSubmissionCode',
      'eventKey',
      'attempt',
    ],
    optional(text),
  ),
  ...each(
    ['windowsFileSize', 'macFileSize', 'linuxFileSize', 'htmlFileSize', 'jamId', 'teamSize'],
    unchecked<number | null | undefined>(),
  ),
  cover: unchecked<File>(),
  images: unchecked<FileList>(),
  genres: unchecked<number[]>(),
  technologies: unchecked<string[]>(),
  requirements: unchecked<string>(),
  immediatePublish: unchecked<boolean>(),
  htmlDownloadable: unchecked<boolean | undefined>(),
  gameCollaborators: unchecked<number[] | null | undefined>(),
  customJamFields: unchecked<unknown[] | null | undefined>(),
  customFields: unchecked<readonly JamCustomField[] | undefined>(),
} satisfies EachOf<keyof NewGame>;

/**
 * The names in GameSubmission and validateGameFile are built from these, so "linux" stands for
 * linuxFile, linuxVersion, linuxFileSize and linuxExecutableName. Html is kept out because it
 * starts from an index.html and has no executable name.
 */
type NativePlatform = 'windows' | 'linux' | 'mac';

/** A game as the upload wizard hands it in: its data, the chosen archives and what starts them. */
export type GameSubmission = InputOf<typeof sentFields> & { developer: number } & Partial<
    Record<`${NativePlatform | 'html'}File`, File | null> &
      Record<`${NativePlatform}ExecutableName`, string | null>
  >;

@Service()
export class CreatePendingGameUseCase extends UseCase<GameSubmission, { pendingGameId: number }> {
  private readonly pendingGamesService = inject(PendingGamesService);
  private readonly manifestService = inject(ManifestService);

  async execute(game: GameSubmission): Promise<{ pendingGameId: number }> {
    // Null and undefined both count as no build, and one build of any platform is enough.
    guard(
      'At least one game file is required',
      !!(game.windowsFile || game.linuxFile || game.htmlFile || game.macFile),
    );
    guard('Cover must be a file', game.cover instanceof File);
    // The checks are awaited one after another so that the order of errors stays fixed: Windows,
    // the details, Linux, Mac, Html. Running them together would let a slower archive change which
    // error is reported.
    await this.validateGameFile(game, 'windows', 'Windows');
    checkDetails(game);
    await this.validateGameFile(game, 'linux', 'Linux');
    await this.validateGameFile(game, 'mac', 'Mac');
    await this.checkHtmlBuild(game);
    const { urlIdentifier, teamSize } = game;
    guard('Url identifier must be kebab case', !urlIdentifier || isKebabCase(urlIdentifier));
    // Zero, null and undefined mean that no team size was given; 2.5 is refused.
    guard('Team size must be a valid number', !teamSize || Number.isSafeInteger(teamSize));

    // The archives, executable names and developer have no entry in sentFields: they serve the
    // checks above and are not part of what is sent.
    const { htmlDownloadable, ...sent } = checkInput(sentFields, game);
    // The download choice belongs to the Html build, so a value left over without one is dropped.
    return this.pendingGamesService.create({
      ...sent,
      htmlDownloadable: game.htmlFile ? htmlDownloadable : undefined,
    });
  }

  /**
   * A platform without an archive is skipped, so its other fields may be missing. For a chosen one
   * the cheap checks come first and the archive is opened last.
   */
  private async validateGameFile(game: GameSubmission, platform: NativePlatform, name: string) {
    const archive = game[`${platform}File`];
    if (!archive) return;
    guard(`${name} version is required`, isGiven(game[`${platform}Version`]));
    guard(`${name} Game must be a file`, archive instanceof File);
    guard(`${name} file size must be a number`, isNumber(game[`${platform}FileSize`]));
    // The third argument replaces the plain message with an error of its own type.
    guard('file must be a zip', isZip(archive), new InvalidGameFileError());
    const executableName = game[`${platform}ExecutableName`] ?? '';
    await this.manifestService.checkExecutableFile(archive, executableName);
  }

  /**
   * Differs from the native builds in that it also needs the download choice, where false is a
   * valid answer but undefined is not.
   */
  private async checkHtmlBuild(game: GameSubmission) {
    const archive = game.htmlFile;
    if (!archive) return;
    guard('Html version is required', isGiven(game.htmlVersion));
    guard('Html game must be a file', archive instanceof File);
    guard('Html file size must be a number', isNumber(game.htmlFileSize));
    guard('htmlDownloadable must be a boolean', typeof game.htmlDownloadable === 'boolean');
    guard('Html game must be a zip file', isZip(archive));
    await this.manifestService.checkIndexHtml(archive);
  }
}

/**
 * Holds the checks that need no archive, which is why it isn't async.
 */
function checkDetails(game: GameSubmission) {
  const { technologies, genres, gameCollaborators, jamId, customJamFields } = game;
  guard('Developer must be a number', isNumber(game.developer));
  guard('ImmediatePublish must be a boolean', typeof game.immediatePublish === 'boolean');
  // This has to come before the limit, since a text has a length as well.
  guard('Technologies must be an array', Array.isArray(technologies));
  guard('Max technologies allowed are 8', technologies.length <= 8);
  guard('genres must be an array', Array.isArray(genres));
  guard('Max genres allowed are 3', genres.length <= 3);
  guard('Images must be a FileList', game.images instanceof FileList);
  // Requirements arrive as JSON text: {"storage":"1 GB"} passes and {"storage":""} is refused.
  // Text that isn't JSON makes JSON.parse throw its own SyntaxError.
  guard('Requirements store should not be empty', JSON.parse(game.requirements).storage !== '');
  // Null and undefined skip both checks, while an empty list is truthy and passes them.
  if (gameCollaborators) {
    guard('gameCollaborators must be an array', Array.isArray(gameCollaborators));
    guard('Max game collaborators allowed are 20', gameCollaborators.length <= 20);
  }
  guard('Jam id must be a valid number', !jamId || Number.isSafeInteger(jamId));
  guard('custom jam fields must be an array', !customJamFields || Array.isArray(customJamFields));
}

/** An empty text is a value, too. */
const isGiven = (value: unknown) => value !== null && value !== undefined;
