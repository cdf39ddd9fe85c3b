/*
 * Tests the reducer without a store: `after` folds a list of actions over the initial state, and
 * the expectations look at the state that results. A table covers the course of a download, and a
 * separate test the queue.
 */
import type { LibraryGame } from '@kernel/records/game';
import { Action } from '@ngrx/store';
import { DesktopState, desktopFeature } from './desktop.feature';

const {
  installGame,
  pauseGame,
  resumeDownload,
  gameInstalled,
  gameAborted,
  queueGame,
  removeFromQueue,
} = desktopFeature;
const game = { id: 1 } as LibraryGame;
const other = { id: 2 } as LibraryGame;

function after(...actions: Action[]): DesktopState {
  // No handler knows this action, so the undefined state falls back to the initial one.
  const start = desktopFeature.reducer(undefined, { type: 'start' });
  return actions.reduce(desktopFeature.reducer, start);
}

describe('download queue', () => {
  const install = installGame({ game, isHtml: false });

  it.each<[string, Action[], Partial<DesktopState>]>([
    ['starts idle', [], { state: 'idle', processingGame: undefined }],
    ['downloads', [install], { state: 'downloading', processingGame: game }],
    ['pauses', [install, pauseGame({ game })], { state: 'pause', processingGame: game }],
    ['resumes', [pauseGame({ game }), resumeDownload({ game })], { state: 'downloading' }],
    ['ends', [install, gameInstalled()], { state: 'idle', processingGame: undefined }],
    ['aborts', [install, gameAborted()], { state: 'idle', processingGame: undefined }],
    [
      'takes another',
      [install, installGame({ game: other, isHtml: true })],
      { processingGame: other },
    ],
  ])('%s', (_name, actions, expected) => {
    // Compares only the properties that a row names: `resumes`, for one, says nothing about
    // `processingGame`.
    expect(after(...actions)).toMatchObject(expected);
  });

  it('keeps the order of arrival, and removes every entry of a game at once', () => {
    // The third entry holds a copy of the first game, another object with the same id 1. Removal
    // therefore has to compare ids: both entries go, and only id 2 is left.
    const queued = [
      queueGame({ game, isHtml: true }),
      queueGame({ game: other, isHtml: false }),
      queueGame({ game: { ...game }, isHtml: false }),
    ];
    expect(after(...queued).gameDownloadQueue).toEqual([
      { game, isHtmlGame: true },
      { game: other, isHtmlGame: false },
      { game, isHtmlGame: false },
    ]);
    expect(after(...queued, removeFromQueue({ game })).gameDownloadQueue).toEqual([
      { game: other, isHtmlGame: false },
    ]);
  });
});
