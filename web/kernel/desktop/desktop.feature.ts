/*
 * Holds the launcher's download state as an NgRx feature. Actions move it between idle,
 * downloading and paused, while a separate list takes the games that wait. The two parts don't
 * touch each other: the end of a download starts no queued game, and an entry stays until
 * `removeFromQueue` names its game.
 */
import type { LibraryGame } from '@kernel/records/game';
import {
  createActionGroup,
  createFeature,
  createReducer,
  emptyProps,
  on,
  props,
} from '@ngrx/store';

export interface QueuedGame {
  readonly game: LibraryGame;
  /** The HTML build is to be installed, not the desktop build. */
  readonly isHtmlGame: boolean;
}

export interface DesktopState {
  /**
   * Changes together with `processingGame`: `idle` goes with undefined, the other two with a game.
   */
  readonly state: 'idle' | 'downloading' | 'pause';
  /** The game being downloaded or paused. */
  readonly processingGame: LibraryGame | undefined;
  /**
   * In order of arrival. The same game can be in it more than once, as queueing doesn't look for
   * duplicates.
   */
  readonly gameDownloadQueue: readonly QueuedGame[];
}

const initialState: DesktopState = {
  state: 'idle',
  processingGame: undefined,
  gameDownloadQueue: [],
};

/**
 * NgRx derives the creators' names from the keys: `Install Game` becomes `installGame`, with the
 * type `[Desktop] Install Game`.
 */
const actions = createActionGroup({
  source: 'Desktop',
  events: {
    'Install Game': props<{ game: LibraryGame; isHtml: boolean }>(),
    'Pause Game': props<{ game: LibraryGame }>(),
    'Resume Download': props<{ game: LibraryGame }>(),
    /** The main process is downloading or installing it already. */
    'Follow Download': props<{ game: LibraryGame }>(),
    'Queue Game': props<{ game: LibraryGame; isHtml: boolean }>(),
    'Remove From Queue': props<{ game: LibraryGame }>(),
    'Game Installed': emptyProps(),
    'Game Aborted': emptyProps(),
  },
});

/**
 * No handler checks the state it starts from: an install during a download simply replaces the
 * game, and a pause works from idle too.
 */
const feature = createFeature({
  name: 'desktop',
  reducer: createReducer<DesktopState>(
    initialState,
    on(actions.installGame, actions.resumeDownload, actions.followDownload, (state, { game }) => ({
      ...state,
      state: 'downloading',
      processingGame: game,
    })),
    on(actions.pauseGame, (state, { game }) => ({
      ...state,
      state: 'pause',
      processingGame: game,
    })),
    on(actions.gameInstalled, actions.gameAborted, (state) => ({
      ...state,
      state: 'idle',
      processingGame: undefined,
    })),
    on(actions.queueGame, (state, { game, isHtml }) => ({
      ...state,
      gameDownloadQueue: [...state.gameDownloadQueue, { game, isHtmlGame: isHtml }],
    })),
    on(actions.removeFromQueue, (state, { game }) => ({
      ...state,
      gameDownloadQueue: state.gameDownloadQueue.filter((queued) => queued.game.id !== game.id),
    })),
  ),
});

/** Which game the launcher is downloading, and which ones wait for their turn. */
export const desktopFeature = {
  name: feature.name,
  reducer: feature.reducer,
  ...actions,
  getProcessingGame: feature.selectProcessingGame,
  getInstallationState: feature.selectState,
  getDownloadQueue: feature.selectGameDownloadQueue,
  getAll: feature.selectDesktopState,
};
