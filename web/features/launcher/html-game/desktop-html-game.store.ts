/*
 * Keeps what the page for one HTML game knows: its data, from the server or the launcher's own
 * list, and the path of an installed copy. The methods that ask the launcher start listening
 * before they send, since a reply could otherwise come while nobody listens.
 */
import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { IpcService } from '@kernel/desktop/ipc.service';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { GetUserGameQuery } from '@kernel/queries/games.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { LibraryGame } from '@kernel/records/game';
import { nextMessage } from '../next-message';
import { withPlays } from './with-plays';

interface DesktopHtmlGameState {
  readonly game: LibraryGame | undefined;
  /** There should be a copy on this computer; `gamePath` follows when the launcher has found it. */
  readonly isInstalled: boolean;
  readonly gamePath: string | undefined;
}

export const DesktopHtmlGameStore = signalStore(
  withPlays(),
  withState<DesktopHtmlGameState>({ game: undefined, isInstalled: false, gamePath: undefined }),
  withMethods((store, queryBus = inject(QueryBus), ipc = inject(IpcService)) => ({
    // Does not reject when the query fails: the failure goes to `onError`, and the game held so
    // far stays.
    async getUserGame(gameId: number, hooks: Hooks): Promise<void> {
      const [game, failure] = await toResultPair(
        queryBus.execute(new GetUserGameQuery({ gameId })),
      );
      if (failure) return hooks.onError(failure);
      patchState(store, { game });
      hooks.onSuccess();
    },

    /** Without a connection the launcher still knows the games that are installed. */
    async getStoredGame(gameId: number): Promise<void> {
      const answer = nextMessage(ipc, 'stored-offline-games');
      ipc.send('get-store-games-offline');
      const { games } = await answer;
      // A game missing from the launcher's list leaves `game` undefined, even if one was held
      // before.
      patchState(store, { game: games.find(({ id }) => id === gameId) as LibraryGame | undefined });
    },

    async checkIfInstalled(gameId: number): Promise<void> {
      // Anything but a stored `true`, such as a missing setting, counts as not installed, and no
      // message is sent.
      if (ipc.get(`${gameId}html`) !== true) return;
      patchState(store, { isInstalled: true });
      const answer = nextMessage(ipc, 'html-game-path');
      ipc.send('get-html-game-path', String(gameId));
      const gamePath = await answer;
      // Path and flag change together, so no reader sees a copy marked as installed after the
      // launcher failed to find it.
      patchState(store, { gamePath, isInstalled: gamePath !== undefined });
    },
  })),
);
