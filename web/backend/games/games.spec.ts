/*
 * Runs the game use cases against HttpGamesService and compares the request they send, the value
 * they return and the errors they report with what is written in the cases. Successful calls and
 * server failures go through testOperations, and input that must be turned down goes through
 * testRefusals. The last test stands apart: it calls a use case directly to prove when the check
 * happens. The fixtures at the top are shared, so changing gameId or a file affects many
 * expectations.
 */
import { inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import {
  common,
  filesOf,
  httpPassing,
  noMapping,
  only401,
  serverMessage,
  testOperations,
  testRefusals,
} from '@backend/testing/operations';
import * as errors from '@kernel/errors/domain-errors';
import { GamesService } from '@kernel/ports/games.service';
import { GAME_SECTIONS } from '@kernel/styles/page-sections';
import * as useCases from './games.use-cases';
import { HttpGamesService } from './http-games.service';
import { UpdateGameUseCase } from './update-game.use-case';

/**
 * Asking for the port gives the HttpGamesService instance itself, so these cases cover the input
 * checks and the REST mapping in one go.
 */
const providers = [{ provide: GamesService, useExisting: HttpGamesService }];

const gameId = 7;
const picture = new File(['picture'], 'picture.png', { type: 'image/png' });
const other = new File(['other'], 'other.png', { type: 'image/png' });
/**
 * Every section starts as an empty object, which lets a case override just the one it is about.
 * The cast restores the section names that Object.fromEntries loses.
 */
const styles = Object.fromEntries(GAME_SECTIONS.map((section) => [section, {}])) as Record<
  (typeof GAME_SECTIONS)[number],
  object
>;

describe('games', () => {
  testOperations(providers, [
    {
      call: () => inject(useCases.PublishGameUseCase).execute({ gameId }),
      sends: 'PUT games/7/publish',
    },
    {
      call: () => inject(useCases.FeatureGameUseCase).execute({ gameId }),
      sends: 'PUT games/7/feature',
    },
    {
      call: () => inject(useCases.RemoveFeatureGameUseCase).execute({ gameId }),
      sends: 'PUT games/7/remove-feature',
    },
    {
      call: () => inject(useCases.UnbanGameUseCase).execute({ gameId }),
      sends: 'PUT games/7/unban',
    },
    {
      call: () => inject(useCases.SendRevalidationUseCase).execute({ gameId }),
      sends: 'PUT games/7/send-revalidation',
    },
    {
      // Adding to and removing from an account share the path user-games/7 and differ only in the
      // HTTP method.
      call: () => inject(useCases.AddGameToAccountUseCase).execute({ gameId }),
      sends: 'POST user-games/7',
    },
    {
      call: () => inject(useCases.RemoveGameFromAccountUseCase).execute({ gameId }),
      sends: 'DELETE user-games/7',
    },
    {
      // Unlike the neighbouring cases that build on common, the two counters expect failures to
      // follow httpPassing.
      call: () => inject(useCases.IncrementDownloadsUseCase).execute({ gameId }),
      sends: 'PUT games/7/increment-downloads',
      fails: httpPassing,
    },
    {
      call: () => inject(useCases.IncrementPlaysUseCase).execute({ gameId }),
      sends: 'PUT games/7/increment-plays',
      fails: httpPassing,
    },
    {
      // The 403 is written after the spread so that it replaces any 403 that common holds; the
      // other way round, common would win.
      call: () => inject(useCases.DeleteCodeTutorialsUseCase).execute({ gameId }),
      sends: 'PUT games/7/delete-code-tutorials',
      fails: { ...common, 403: errors.UnauthorizedError },
    },
    {
      // A downvote is the useful example: isPositive is false and must still be in the body, so a
      // mapping that drops falsy values would fail here.
      call: () => inject(useCases.UpdateScoreUseCase).execute({ gameId, isPositive: false }),
      sends: 'PUT games/7/vote',
      body: { isPositive: false },
      reply: { isFirstTimeVoting: true },
      gives: { isFirstTimeVoting: true },
      fails: { ...common, 400: errors.GameAlreadyVotedError },
    },
    {
      call: () => inject(useCases.DeleteScoreUseCase).execute({ gameId }),
      sends: 'DELETE games/7/remove-vote',
    },
    {
      // The ids travel as the JSON text '[3,5]' under the name collaborators, not as an array.
      call: () =>
        inject(useCases.AddCollaboratorsUseCase).execute({ gameId, collaboratorsId: [3, 5] }),
      sends: 'POST games/7/add-collaborators',
      body: { collaborators: '[3,5]' },
    },
    {
      call: () => inject(useCases.RemoveCollaboratorUseCase).execute({ gameId, collaboratorId: 3 }),
      sends: 'DELETE games/7/remove-collaborator?collaboratorId=3',
      fails: { ...common, 403: "You can't remove yourself!" },
    },
    {
      call: () => inject(useCases.DeleteGameImageUseCase).execute({ gameId, imageName: 'a.webp' }),
      sends: 'PUT games/7/delete-image',
      body: { imageName: 'a.webp' },
      fails: { ...common, 403: errors.UnauthorizedError },
    },
    {
      // Two files give two parts with the same name, images, in the order they were chosen. The
      // server's images list comes back as newImages. A 400 with the text 'Max images: 10' must
      // give MaxImagesReachedError, and a 400 without it InvalidImageError, so the more specific
      // rule has to be tried first.
      call: () =>
        inject(useCases.UpdateGameImagesUseCase).execute({
          gameId,
          images: filesOf(picture, other),
          attempt: '1-2',
        }),
      sends: 'PUT games/7/upload-images',
      body: [
        ['images', picture],
        ['images', other],
        ['attempt', '1-2'],
      ],
      reply: { images: ['a.webp', 'b.webp'] },
      gives: { newImages: ['a.webp', 'b.webp'] },
      fails: {
        ...common,
        '400 Max images: 10': errors.MaxImagesReachedError,
        400: errors.InvalidImageError,
      },
    },
    {
      // The same videoUrl input is called videoName in this body but video when one is attached,
      // as the next case shows.
      call: () =>
        inject(useCases.DeleteGameVideoUseCase).execute({ gameId, videoUrl: 'https://v/1' }),
      sends: 'PUT games/7/delete-video',
      body: { videoName: 'https://v/1' },
    },
    {
      call: () =>
        inject(useCases.UpdateGameVideosUseCase).execute({ gameId, videoUrl: 'https://v/1' }),
      sends: 'PUT games/7/attach-video',
      body: { video: 'https://v/1' },
      reply: { videos: ['https://v/1'] },
      gives: { newVideos: ['https://v/1'] },
      fails: { ...common, 400: errors.InvalidVideoUrlError },
    },
    ...(['games', 'pending-games'] as const).map((collection) => ({
      // One case is written for both collections: isPendingGame is true only for pending-games and
      // must switch the path from games/7 to pending-games/7. The server's newCover is returned as
      // newCoverUrl.
      call: () =>
        inject(useCases.UpdateCoverUseCase).execute({
          gameId,
          cover: picture,
          isPendingGame: collection === 'pending-games',
        }),
      sends: `PUT ${collection}/7/update-cover`,
      body: [['cover', picture]] as const,
      reply: { newCover: 'c.webp' },
      gives: { newCoverUrl: 'c.webp' },
      fails: { ...common, 400: errors.InvalidGameCoverError },
    })),
    {
      // As with events, the sections are JSON text inside a larger JSON text. The expected value
      // is a single string, so the order of its keys is part of the check.
      call: () =>
        inject(useCases.UpdateGameCssUseCase).execute({
          gameId,
          ...styles,
          titleBar: { color: 'red' },
        }),
      sends: 'PUT games/7/update-styles',
      body: {
        styles: JSON.stringify({
          background: '{}',
          containerBackground: '{}',
          description: '{}',
          requirements: '{}',
          titleBar: '{"color":"red"}',
          comments: '{}',
          downloadButton: '{}',
          playButton: '{}',
          htmlGameBackground: '{}',
          newsBackground: '{}',
        }),
      },
      fails: { ...common, 400: errors.InvalidCssError },
    },
    {
      // Falsy values count as changes here: isPrivate false, teamSize 0 and an empty genres list
      // are all sent, as 'false', '0' and '[]'. The requirements become one JSON text, and the
      // files become repeated images parts. The order of parts is fixed by the mapping, not by
      // these props: htmlResolution is given first and expected last.
      call: () =>
        inject(UpdateGameUseCase).execute({
          gameId,
          props: {
            htmlResolution: '800x600',
            title: '',
            description: 'Fly',
            genres: [],
            requirements: { os: 'Any', cpu: '', gpu: '', ram: '', storage: '', other: '' },
            cover: picture,
            isPrivate: false,
            urlIdentifier: '',
            teamSize: 0,
            images: filesOf(picture, other),
          },
        }),
      sends: 'PUT games/7/update',
      body: [
        ['description', 'Fly'],
        ['cover', picture],
        ['requirements', '{"os":"Any","cpu":"","gpu":"","ram":"","storage":"","other":""}'],
        ['genres', '[]'],
        ['isPrivate', 'false'],
        ['urlIdentifier', ''],
        ['teamSize', '0'],
        ['images', picture],
        ['images', other],
        ['htmlResolution', '800x600'],
      ],
      fails: {
        ...serverMessage,
        '400 Invalid video URL': errors.InvalidVideoUrlError,
        400: errors.InvalidParameterError,
      },
    },
    {
      // Only the Windows pair belongs in the body. A file name and its version go together, which
      // the refusals below check from both sides for Mac.
      call: () =>
        inject(useCases.UpdateGameVersionUseCase).execute({
          gameId,
          windowsFileName: 'kite.zip',
          windowsVersion: '1.2',
          htmlVersion: '',
        }),
      sends: 'PUT games/7/update-game-version',
      body: { windowsFileName: 'kite.zip', windowsVersion: '1.2' },
      fails: { ...only401, 400: errors.InvalidGameVersionError },
    },
    {
      call: () => inject(useCases.DeleteGameVersionUseCase).execute({ gameId, version: 'linux' }),
      sends: 'PUT games/7/remove-version',
      body: { version: 'linux' },
      fails: { ...common, 400: errors.LastGameVersionError },
    },
    {
      // The id goes into the path and the two-factor code into the query, and a 400 means
      // IncorrectPasswordError.
      call: () =>
        inject(useCases.DeleteApprovedGameUseCase).execute({
          id: gameId,
          password: '',
          twoFactorCode: '123456',
        }),
      sends: 'DELETE games/delete-published/7?twoFactorCode=123456',
      fails: { ...common, 400: errors.IncorrectPasswordError },
    },
    {
      // The ampersand has to be sent as %26; left as it is, it would end searchValue after the a
      // and begin another parameter.
      call: () => inject(useCases.SearchGamesUseCase).execute({ query: 'a&b' }),
      sends: 'GET games/search?searchValue=a%26b',
      reply: { games: [] },
      gives: { games: [] },
      fails: httpPassing,
    },
    {
      // The page may be given as text. Filters holding false, 0 or null are left out of the
      // address, so teamSize 0 means no filter here although it is a real value in an update. The
      // limit of 15 is added without being asked for. In the reply, totalItems becomes total and
      // each game's requirements are parsed from JSON text.
      call: () =>
        inject(useCases.GetGamesByFiltersUseCase).execute({
          page: '2',
          filters: { title: '', genres: '1,2', hasTutorials: false, teamSize: 0, engine: null },
        }),
      sends: 'GET games?page=2&genres=1,2&limit=15',
      reply: { totalItems: 16, games: [{ id: 1, requirements: '{"os":"Any"}' }] },
      gives: { total: 16, games: [{ id: 1, requirements: { os: 'Any' } }] },
      fails: noMapping,
    },
  ]);

  // Casts let wrong values past the compiler so that the checks at run time are what refuses them.
  // Version names are case-sensitive, so 'Windows' fails; a single text among the collaborator ids
  // spoils the whole list; and a Mac version without a file, or a file without its version, is
  // refused.
  testRefusals(providers, [
    ['gameId must be a number', () => inject(useCases.PublishGameUseCase).execute({ gameId: 1.5 })],
    [
      'version must be windows, linux, mac or html',
      () =>
        inject(useCases.DeleteGameVersionUseCase).execute({
          gameId,
          version: 'Windows' as 'windows',
        }),
    ],
    [
      'At least one file is required',
      () => inject(useCases.UpdateGameVersionUseCase).execute({ gameId, macVersion: '1' }),
    ],
    [
      'Mac version is required',
      () => inject(useCases.UpdateGameVersionUseCase).execute({ gameId, macFileName: 'a.zip' }),
    ],
    [
      'collaboratorId must be a number array',
      () =>
        inject(useCases.AddCollaboratorsUseCase).execute({
          gameId,
          collaboratorsId: [3, '5' as never],
        }),
    ],
    [
      'page must be a number',
      () => inject(useCases.GetGamesByFiltersUseCase).execute({ page: 'two', filters: {} }),
    ],
    ['value must not be empty', () => inject(useCases.SearchGamesUseCase).execute({ query: '' })],
    [
      'The CSS JSON Cannot have banned CSS Properties',
      () =>
        inject(useCases.UpdateGameCssUseCase).execute({
          gameId,
          ...styles,
          comments: { position: 'fixed' },
        }),
    ],
  ]);

  // A caller that ignores the returned value still learns of bad input, because the error is
  // thrown by execute itself.
  it('checks a count at the call itself, before anything runs', () => {
    // This test does not use the shared helpers, so it has to register the providers itself before
    // injecting.
    TestBed.configureTestingModule({ providers });
    const count = TestBed.inject(useCases.IncrementPlaysUseCase);
    // The arrow function lets expect catch the error; calling execute directly would throw before
    // toThrow could look at it. The text '7' shows that a numeric string is not converted.
    expect(() => count.execute({ gameId: '7' as never })).toThrow('gameId must be a number');
  });
});
