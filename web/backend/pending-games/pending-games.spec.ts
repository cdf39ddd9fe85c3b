/*
 * Tests the pending game operations from the call down to the HTTP request. The first table gives
 * for each call the expected request, the reply to play back, the result and the errors for failed
 * replies. The second lists calls that must be refused, with the message expected. Both build on
 * one valid submission with a Linux build, which single cases change or extend, so a change to
 * that submission can affect many of them.
 */
import { inject } from '@angular/core';
import { archiveOf } from '@backend/testing/archives';
import {
  common,
  filesOf,
  only401,
  serverMessage,
  testOperations,
  testRefusals,
} from '@backend/testing/operations';
import { NonEmptyString } from '@kernel/domain/non-empty-string';
import * as errors from '@kernel/errors/domain-errors';
import { PendingGamesService } from '@kernel/ports/pending-games.service';
import { DownloadPendingGameQuery } from '@kernel/queries/pending-games.queries';
import { CreatePendingGameUseCase, type GameSubmission } from './create-pending-game.use-case';
import { DownloadPendingGameHandler } from './download-pending-game.handler';
import { HttpPendingGamesService } from './http-pending-games.service';
import * as useCases from './pending-games.use-cases';

/**
 * With useExisting the port and the HTTP class are one instance, so cases that inject the port
 * reach the real requests.
 */
const providers = [{ provide: PendingGamesService, useExisting: HttpPendingGamesService }];

/**
 * The expected paths below spell this out as 7, so the two must change together.
 */
const pendingGameId = 7;
const picture = new File(['picture'], 'picture.png', { type: 'image/png' });
/**
 * The use case insists on a real FileList, which an array would not satisfy. Two files show that
 * each image becomes a form entry of its own.
 */
const images = filesOf(picture, new File(['other'], 'other.png', { type: 'image/png' }));
const text = (value: string) => new NonEmptyString({ value });

// The callback is async because the archives must exist before the tables are built: the
// submission reads their sizes straight away.
describe('pending games', async () => {
  // The script lies in a folder, yet the submission names just run.sh, so this also covers an
  // executable below the root. Having no index.html, the archive serves as a faulty Html build
  // too.
  const linux = await archiveOf('game/run.sh');
  const html = await archiveOf('index.html');
  // The bytes are those of the good archive; only the name and type differ, so these are what get
  // it refused.
  const unknownType = new File([linux], 'build.rar', { type: 'application/x-rar' });

  // Must pass every check as it stands, or the refusals below would fail for the wrong reason.
  const submission: GameSubmission = {
    title: 'Kite',
    shortDescription: 'Fly',
    description: '<p>Fly</p>',
    engine: 'Godot',
    cover: picture,
    images,
    genres: [1, 2],
    technologies: ['Aseprite'],
    requirements: '{"storage":"1 GB"}',
    developer: 3,
    immediatePublish: false,
    linuxFile: linux,
    linuxFileSize: linux.size,
    linuxVersion: '1.0',
    linuxExecutableName: 'run.sh',
    linuxFilename: 'kite-linux.zip',
  };
  // Kept apart so that the cases that need an Html build can add a complete one and then spoil a
  // single field.
  const htmlBuild = {
    htmlFile: html,
    htmlFileSize: html.size,
    htmlVersion: '1.1',
    htmlFilename: 'kite-html.zip',
    htmlDownloadable: false,
  };
  // Changes are typed as unknown so that a case can pass a wrong type, such as a text for the
  // developer; the cast then silences the compiler. Inject runs on each call, when the test's
  // providers are in place.
  const create = (changes: Partial<Record<keyof GameSubmission, unknown>> = {}) =>
    inject(CreatePendingGameUseCase).execute({ ...submission, ...changes } as GameSubmission);

  testOperations(providers, [
    {
      // Fills nearly every optional field to pin the renamed ones, such as gameCollaborators to
      // collaborators. Lists are expected as JSON text, and the Windows and Mac fields are absent
      // because those builds are. The reply's id is a text, which covers its conversion to 57.
      call: () =>
        create({
          ...htmlBuild,
          htmlResolution: '800x600',
          gameCollaborators: [],
          jamId: 4,
          customJamFields: ['yes', [true, false]],
          lateSubmissionCode: 'late',
          eventKey: 'key',
          urlIdentifier: 'kite-2',
          teamSize: 2,
          codeAndTutorials: '[]',
        }),
      sends: 'POST pending-games/create',
      body: [
        ['title', 'Kite'],
        ['description', '<p>Fly</p>'],
        ['shortDescription', 'Fly'],
        ['requirements', '{"storage":"1 GB"}'],
        ['cover', picture],
        ['genres', '[1,2]'],
        ['eventKey', 'key'],
        ['jamId', '4'],
        ['lateSubmissionCode', 'late'],
        ['customJamFields', '["yes",[true,false]]'],
        ['linuxVersion', '1.0'],
        ['htmlVersion', '1.1'],
        ['codeAndTutorials', '[]'],
        ['engine', 'Godot'],
        ['technologies', '["Aseprite"]'],
        ['immediatePublish', 'false'],
        ['collaborators', '[]'],
        ['linuxFileName', 'kite-linux.zip'],
        ['linuxFileSize', String(linux.size)],
        ['htmlFileName', 'kite-html.zip'],
        ['htmlFileSize', String(html.size)],
        ['htmlDownloadable', 'false'],
        ['htmlResolution', '800x600'],
        ['urlIdentifier', 'kite-2'],
        ['teamSize', '2'],
        ['images', images[0]!],
        ['images', images[1]!],
      ],
      reply: { lastId: '57' },
      gives: { pendingGameId: 57 },
      fails: { ...serverMessage, local: errors.UnknownError },
    },
    {
      // Empty text, 0 and false must all reach the server here, whereas creation turns a teamSize
      // of 0 into null.
      call: () =>
        inject(PendingGamesService).update({
          pendingGameId,
          game: { title: text('Kite'), urlIdentifier: '', teamSize: 0, htmlDownloadable: false },
        }),
      sends: 'PUT pending-games/7/update',
      body: [
        ['title', 'Kite'],
        ['urlIdentifier', ''],
        ['teamSize', '0'],
        ['htmlDownloadable', 'false'],
      ],
      fails: { ...serverMessage, 400: errors.InvalidParameterError },
    },
    {
      call: () =>
        inject(useCases.UpdatePendingGameVersionUseCase).execute({
          pendingGameId,
          macFileName: 'kite.zip',
          macVersion: '2',
        }),
      sends: 'PUT pending-games/7/update-pending-game-version',
      body: { macFileName: 'kite.zip', macVersion: '2' },
      fails: { ...only401, 400: errors.InvalidGameVersionError },
    },
    {
      // Two 400 replies differ only in their text, which pins the order of the failure rules.
      call: () =>
        inject(useCases.UpdatePendingGameImagesUseCase).execute({ pendingGameId, images }),
      sends: 'PUT pending-games/7/upload-images',
      body: [...images].map((image) => ['images', image] as const),
      reply: { images: ['a.webp'] },
      gives: { newImages: ['a.webp'] },
      fails: {
        ...common,
        '400 Max images: 10': errors.MaxImagesReachedError,
        400: errors.InvalidImageError,
      },
    },
    {
      call: () =>
        inject(useCases.DeletePendingGameImageUseCase).execute({ pendingGameId, imageName: 'a' }),
      sends: 'PUT pending-games/7/delete-image',
      body: { imageName: 'a' },
      fails: { ...common, 403: errors.UnauthorizedError },
    },
    {
      // An empty password passes the check and adds nothing to the address, unlike the
      // seven-character one refused below.
      call: () => inject(useCases.DeletePendingGameUseCase).execute({ id: 7, password: '' }),
      sends: 'DELETE pending-games/7',
      fails: { ...common, 400: errors.IncorrectPasswordError },
    },
    {
      // Approval and rejection are called on the port itself, without a use case between.
      call: () => inject(PendingGamesService).approve(pendingGameId),
      sends: 'POST pending-games/approve/7',
      fails: only401,
    },
    {
      call: () => inject(PendingGamesService).reject({ pendingGameId, reason: text('Empty') }),
      sends: 'PUT pending-games/reject/7',
      body: { reason: 'Empty' },
    },
    {
      // Shows both renamings: pendingGameId goes out as id, and url comes back as presignedUrl.
      call: () =>
        inject(DownloadPendingGameHandler).handle(
          new DownloadPendingGameQuery({ pendingGameId, os: 'linux' }),
        ),
      sends: 'GET pending-games/download?id=7&os=linux',
      reply: { url: 'https://bucket/build.zip?signed' },
      gives: { presignedUrl: 'https://bucket/build.zip?signed' },
    },
  ]);

  // A complete Windows build made from the Linux archive. It holds no kite.exe, which is what the
  // case with that executable name relies on.
  const windows = { windowsFile: linux, windowsFileSize: linux.size, windowsVersion: '1' };
  // Some calls have two faults on purpose, and the expected message shows which check comes first.
  // With neither build nor cover, the missing build is reported. With a missing Windows version
  // and a bad developer, Windows wins, but with a missing Linux version the developer does. The
  // limits are tested one step beyond: 9 technologies, 4 genres, 21 collaborators and a password
  // of 7 characters.
  testRefusals(providers, [
    ['At least one game file is required', () => create({ linuxFile: null, cover: null })],
    ['Cover must be a file', () => create({ cover: 'picture.png' })],
    // The Windows build comes before the game's own data, the others after it.
    [
      'Windows version is required',
      () => create({ ...windows, windowsVersion: null, developer: '3' }),
    ],
    ['Developer must be a number', () => create({ linuxVersion: null, developer: '3' })],
    ['Linux version is required', () => create({ linuxVersion: null })],
    ['Max technologies allowed are 8', () => create({ technologies: Array(9).fill('a') })],
    ['Max genres allowed are 3', () => create({ genres: [1, 2, 3, 4] })],
    ['Requirements store should not be empty', () => create({ requirements: '{"storage":""}' })],
    ['Max game collaborators allowed are 20', () => create({ gameCollaborators: Array(21) })],
    ['Jam id must be a valid number', () => create({ jamId: 1.5 })],
    ['Html game must be a zip file', () => create({ ...htmlBuild, htmlFile: unknownType })],
    ['Url identifier must be kebab case', () => create({ urlIdentifier: 'kite--2' })],
    ['value must not be empty', () => create({ title: '' })],
    ['Invalid game file, it must be a Zip file', () => create({ linuxFile: unknownType })],
    [
      'The executable filename provide does not exist',
      () => create({ ...windows, windowsExecutableName: 'kite.exe' }),
    ],
    [
      'The index.html file was not found in the .zip root',
      () => create({ ...htmlBuild, htmlFile: linux }),
    ],
    [
      'password must be 8 characters min',
      () => inject(useCases.DeletePendingGameUseCase).execute({ id: 7, password: '1234567' }),
    ],
  ]);
});
