/*
 * Keeps the user's library as a sorted list in which each game is joined with what the launcher's
 * settings say of its builds. The list comes from the platform, or from the launcher's own records
 * when the platform can't be had. Computed values add the download state, which lives in the root
 * store. Actions leave as launcher messages, root actions or use cases, and many of their effects
 * return through the subscriptions made in onInit, which refresh and sort the list. The flags
 * isOffline and hasRecords decide which source is in use, so the loading methods have to keep them
 * in step.
 */
import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import {
  patchState,
  signalStore,
  withComputed,
  withHooks,
  withMethods,
  withProps,
  withState,
} from '@ngrx/signals';
import { Store } from '@ngrx/store';
import { filter, fromEvent, merge, startWith } from 'rxjs';
import {
  IncrementDownloadsUseCase,
  IncrementPlaysUseCase,
  RemoveGameFromAccountUseCase,
} from '@backend/games/games.use-cases';
import { GetUserGamesUseCase } from '@backend/games/get-user-games.use-case';
import { desktopFeature } from '@kernel/desktop/desktop.feature';
import { IpcService } from '@kernel/desktop/ipc.service';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import type { LibraryGame } from '@kernel/records/game';
import { WebsocketService } from '@kernel/socket/websocket.service';
import { ToastService } from '@kernel/toasts/toast.service';
import { versionField } from '../downloads/computer';
import { isOutOfReach } from '../downloads/download-failure';
import { DownloadsStore } from '../downloads/downloads.store';
import { nextMessage } from '../next-message';
import {
  type InstalledGame,
  type ShownGame,
  byInstalledThenHtml,
  byInstalledThenTitle,
  installedBuilds,
} from './library-game';

/** Milliseconds after which a player need not wait for the platform to play what is installed. */
const PATIENCE = 5000;

interface UserGamesState {
  /**
   * Only what this store does itself. Downloads are added by the computed state.
   */
  readonly activity: 'idle' | 'loading' | 'uninstalling';
  /** In the order in which the page shows them. */
  readonly games: readonly InstalledGame[];
  /** The list comes from the records that the launcher keeps, or is about to. */
  readonly isOffline: boolean;
  /** Those records are what the page shows. */
  readonly hasRecords: boolean;
  /**
   * Set when the platform could not give the list and no records take its place; a new connection
   * then leads to another load.
   */
  readonly hasFailed: boolean;
  /**
   * An id and not the game itself, so that selectedGame follows changes of the list and becomes
   * undefined once the game is gone.
   */
  readonly selectedId: number | undefined;
}

interface BuildOfGame {
  readonly gameId: number;
  readonly isHtml: boolean;
}

/** The games in the user's library, and what this computer has of them. */
export const UserGamesStore = signalStore(
  withState<UserGamesState>(() => ({
    activity: 'idle',
    games: [],
    isOffline: !navigator.onLine,
    hasRecords: false,
    hasFailed: false,
    selectedId: undefined,
  })),
  withProps((_, root = inject(Store)) => ({
    _downloads: root.selectSignal(desktopFeature.getAll),
  })),

  withComputed(({ activity, games, isOffline, _downloads }) => ({
    /** "installing" also while a download is paused. */
    state: () => {
      // A load takes precedence over a download, and a download over an uninstallation: with
      // activity "uninstalling" and a running download the result is "installing".
      if (activity() === 'loading' || _downloads().state === 'idle') return activity();
      return 'installing';
    },

    userGames: (): readonly ShownGame[] => {
      const { state, processingGame, gameDownloadQueue } = _downloads();
      return games().map((game) => ({
        ...game,
        state: {
          ...game.state,
          // The records that the launcher keeps may be older than what is installed.
          hasUpdate: game.state.hasUpdate && !isOffline(),
          hasHtmlUpdate: game.state.hasHtmlUpdate && !isOffline(),
          isInstalling: state === 'downloading' && processingGame?.id === game.id,
          isPaused: state === 'pause' && processingGame?.id === game.id,
          isOnQueue: gameDownloadQueue.some((queued) => queued.game.id === game.id),
        },
      }));
    },
  })),
  withComputed(({ userGames, selectedId }) => ({
    selectedGame: () => userGames().find(({ id }) => id === selectedId()),
  })),

  withMethods((store, ipc = inject(IpcService), downloads = inject(DownloadsStore)) => ({
    /** Games may have come with their folder, or while nobody was signed in: of those it has no record. */
    async _keepInstalledGames(): Promise<void> {
      // Records are matched by title: the installed titles go out, and those without a record come
      // back.
      const installed = store
        .games()
        .filter(({ state }) => state.isInstalled || state.isHtmlInstalled)
        .map(({ title }) => title);
      if (installed.length === 0) return;
      const missing = nextMessage(ipc, 'missing-offline-games');
      ipc.send('get-missing-offline-games', installed);
      for (const title of await missing) {
        // Looked up only now, as the list may have changed during the wait. A title that is no
        // longer listed is skipped.
        const game = store.games().find((listed) => listed.title === title);
        if (game) await downloads.keepForOffline(game);
      }
    },
  })),

  withMethods((store, ipc = inject(IpcService), getUserGames = inject(GetUserGamesUseCase)) => {
    // Builds each state anew from the settings, so passing the store's own games refreshes a list
    // that is already there.
    function processUserGames(userGames: readonly LibraryGame[]): void {
      const games = userGames.map((game) => ({
        ...game,
        state: installedBuilds(game, (key) => ipc.get(key)),
      }));
      // The array is fresh from map, so sorting it in place leaves the stored list untouched.
      patchState(store, { games: games.sort(byInstalledThenHtml) });
    }

    async function getUserGamesOffline(): Promise<void> {
      patchState(store, { activity: 'loading', hasFailed: false });
      const answer = nextMessage(ipc, 'stored-offline-games');
      ipc.send('get-store-games-offline');
      const { games } = await answer;
      // The connection came back during the wait. The load from the platform now owns both the
      // list and the activity, so neither is touched.
      if (!store.isOffline()) return;
      processUserGames(games);
      patchState(store, { activity: 'idle', hasRecords: true });
    }

    /** There may be a network, and yet no way to the platform, or none that answers. */
    async function doWithoutPlatform(): Promise<void> {
      // A list that is already shown stays; the records only fill an empty page.
      if (store.games().length > 0) return;
      // The flag has to be set before the call, or getUserGamesOffline would drop its own answer.
      patchState(store, { isOffline: true, hasFailed: false });
      await getUserGamesOffline();
    }

    return {
      processUserGames,

      async getUserGames(): Promise<void> {
        patchState(store, { activity: 'loading', hasFailed: false });
        // The timer doesn't cancel the request. After 5000 ms the records may appear, and a later
        // answer from the platform still replaces them.
        const waiting = setTimeout(doWithoutPlatform, PATIENCE);
        const [answer, failure] = await toResultPair(getUserGames.execute());
        clearTimeout(waiting);
        // The connection went away meanwhile, and the offline event has started a load of the
        // records that sets the activity itself.
        if (!navigator.onLine) return;
        if (answer) {
          processUserGames(answer.userGames);
          patchState(store, { activity: 'idle', isOffline: false, hasRecords: false });
          // Runs after the activity is idle again, so the page need not wait for the records to be
          // completed.
          return store._keepInstalledGames();
        }
        console.error(failure);
        // The records are in use or on their way, so the failure is logged but not shown.
        if (store.isOffline()) return patchState(store, { activity: 'idle' });
        patchState(store, { activity: 'idle', hasFailed: true });
        // With an empty list this turns to the records and clears hasFailed again.
        if (isOutOfReach(failure)) await doWithoutPlatform();
      },

      getUserGamesOffline,

      selectGame: (selectedId: number | undefined) => patchState(store, { selectedId }),

      // Unlike the order after a load, this one ignores HTML files. The list is copied because
      // state must not be changed in place.
      orderByInstalled: () =>
        patchState(store, ({ games }) => ({ games: games.toSorted(byInstalledThenTitle) })),

      /** What has just been installed has no update: it may be newer than this list. */
      changeInstalledStatus({ gameId, isHtml }: BuildOfGame) {
        const changes = isHtml
          ? { isHtmlInstalled: true, hasHtmlUpdate: false }
          : { isInstalled: true, hasUpdate: false };
        const field = isHtml ? 'htmlVersion' : versionField();
        // The new version goes into the list too, or the next processUserGames would compare the
        // recorded version with the older listed one. For game 1 on Linux the key is
        // 1linuxVersion. Without a version field for this system, version is undefined and
        // spreading it adds nothing.
        const version = field && { [field]: ipc.get(gameId + field) };
        patchState(store, ({ games }) => ({
          games: games.map((game) =>
            game.id === gameId
              ? { ...game, ...version, state: { ...game.state, ...changes } }
              : game,
          ),
        }));
      },
    };
  }),

  withMethods((store) => ({
    /** From the platform, or without a connection from the launcher's own records. */
    load(): void {
      // Records stay what they are until the platform answers.
      patchState(store, { isOffline: !navigator.onLine || store.hasRecords() });
      // The flag is set first, because getUserGamesOffline discards its answer when isOffline is
      // false.
      void (navigator.onLine ? store.getUserGames() : store.getUserGamesOffline());
    },
  })),

  withMethods(
    (
      store,
      ipc = inject(IpcService),
      root = inject(Store),
      incrementDownloads = inject(IncrementDownloadsUseCase),
      incrementPlays = inject(IncrementPlaysUseCase),
      removeFromAccount = inject(RemoveGameFromAccountUseCase),
      downloads = inject(DownloadsStore),
      toasts = inject(ToastService),
    ) => {
      const addToQueue = (game: LibraryGame, isHtml: boolean) =>
        root.dispatch(desktopFeature.queueGame({ game, isHtml }));

      // A game that has left the list has no title any more, but the failure is still shown.
      const tell = (gameId: number, failure: string) =>
        toasts.error(store.games().find(({ id }) => id === gameId)?.title ?? '', failure);

      const tellStays = (gameId: number) =>
        tell(
          gameId,
          $localize`:@@launcher.library.stays:This game can't be uninstalled. Close it if it is running, and make sure that its folder can be changed.`,
        );

      return {
        _tellMissing: (gameId: number) =>
          tell(
            gameId,
            $localize`:@@launcher.library.missing:This game can't be started. Its files may be missing or damaged, or the disk with your games may not be connected.`,
          ),

        addToQueue,
        removeFromQueue: (game: LibraryGame) =>
          root.dispatch(desktopFeature.removeFromQueue({ game })),
        resumeDownload: (game: LibraryGame) =>
          root.dispatch(desktopFeature.resumeDownload({ game })),

        installGame(game: LibraryGame, isHtml: boolean): void {
          if (store.isOffline()) return;
          // There is one download at a time.
          if (store._downloads().state !== 'idle') return addToQueue(game, isHtml);
          // Not awaited: toResultPair turns a failure into a value, so the installation starts
          // whether or not the download is counted.
          void toResultPair(incrementDownloads.execute({ gameId: game.id }));
          root.dispatch(desktopFeature.installGame({ game, isHtml }));
        },

        async uninstallGame(gameId: number, isHtml: boolean): Promise<void> {
          patchState(store, { activity: 'uninstalling' });
          // With /games as the download path, game 7 is removed from /games/7, and its HTML build
          // from /games/html/7.
          const folder = `${ipc.get('game-download-path')}${isHtml ? '/html' : ''}`;
          // Both listeners are in place before the request, and the first message to arrive
          // decides the race.
          const removed = nextMessage(ipc, 'uninstalled').then(() => true);
          const failed = nextMessage(ipc, 'uninstall-failed').then(() => false);
          ipc.send('uninstall', { id: gameId, path: `${folder}/${gameId}` });
          const isGone = await Promise.race([removed, failed]);
          // The list is not changed here; the subscription to the same message in onInit reads the
          // settings again.
          patchState(store, { activity: 'idle' });
          if (!isGone) tellStays(gameId);
        },

        /** Its installed files stay, and nothing more of it is installed. */
        async removeGameFromAccount(
          gameId: number,
          { onSuccess }: Pick<Hooks, 'onSuccess'>,
        ): Promise<void> {
          const [, failure] = await toResultPair(removeFromAccount.execute({ gameId }));
          // Nothing local has changed yet, so after a refusal the list and the queue stay as they
          // were.
          if (failure) return console.error(failure);
          onSuccess();
          // The game is needed for its title and for the queue. If it is no longer listed,
          // onSuccess has run but nothing is left to tidy up.
          const game = store.games().find(({ id }) => id === gameId);
          if (!game) return;
          ipc.send('remove-store-game-offline', game.title);
          root.dispatch(desktopFeature.removeFromQueue({ game }));
          const isOnItsWay = ['downloading', 'pause'].includes(downloads.state());
          // The id is compared so that removing game 8 doesn't stop the download of game 7.
          if (isOnItsWay && downloads.processingGame()?.id === gameId) downloads.abortDownload();
          patchState(store, ({ games }) => ({ games: games.filter(({ id }) => id !== gameId) }));
        },

        playGame(gameId: number): void {
          ipc.send('play', { id: gameId });
          // Counting comes second and its failure is ignored, so a game starts without the server
          // too.
          void toResultPair(incrementPlays.execute({ gameId }));
        },
      };
    },
  ),

  withHooks({
    onInit(
      store,
      ipc = inject(IpcService),
      actions = inject(Actions),
      downloads = inject(DownloadsStore),
      socket = inject(WebsocketService),
    ) {
      // A network that has just come back may lead to the platform only moments later.
      const isBack = socket
        .connections()
        .pipe(filter(() => store.isOffline() || store.hasFailed()));
      // The null from startWith makes the first load, without waiting for an event. Connection
      // reports pass only while the store is offline or has failed; otherwise each of them would
      // fetch a list that is already there.
      merge(fromEvent(window, 'online'), fromEvent(window, 'offline'), isBack)
        .pipe(startWith(null), takeUntilDestroyed())
        .subscribe(() => store.load());

      // The games folder was searched, and the settings written anew.
      ipc
        .on('scaned-games')
        ?.pipe(takeUntilDestroyed())
        .subscribe(() => {
          // The states have to be refreshed first, because _keepInstalledGames picks the installed
          // games by them.
          store.processUserGames(store.games());
          void store._keepInstalledGames();
        });

      // Also a removal that an earlier page has begun: the game may be back already.
      ipc
        .on('uninstalled')
        ?.pipe(takeUntilDestroyed())
        .subscribe(() => {
          // The settings decide what is left, whichever game the message names. Sorting follows,
          // as processUserGames has put games with an HTML file first.
          store.processUserGames(store.games());
          store.orderByInstalled();
        });

      ipc
        .on('play-failed')
        ?.pipe(takeUntilDestroyed())
        .subscribe((id) => store._tellMissing(Number(id)));

      // Also of downloads that the queue has started.
      actions.pipe(ofType(desktopFeature.gameInstalled), takeUntilDestroyed()).subscribe(() => {
        // The action's content is not used: the downloads store tells which game and which build
        // were being processed.
        const gameId = downloads.processingGame()?.id;
        if (gameId === undefined) return;
        store.changeInstalledStatus({ gameId, isHtml: downloads.isHtml() });
        store.orderByInstalled();
      });
    },
  }),
);
