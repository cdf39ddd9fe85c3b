import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { IpcService } from '@kernel/desktop/ipc.service';
import type { Hooks } from '@kernel/domain/hooks';
import { nextMessage } from '../next-message';

interface DialogOptionsState {
  readonly state: 'idle' | 'loading';
  /** Shown; the player may have just picked it. */
  readonly currentPath: string | undefined;
  /** The launcher's own when the dialog was made. */
  readonly initialPath: string | undefined;
  /** The launcher can't write to the picked folder. */
  readonly isRefused: boolean;
  /** Nothing before the first scan. */
  readonly scannedGames: number | undefined;
}

export const DialogOptionsStore = signalStore(
  withState<DialogOptionsState>({
    state: 'idle',
    currentPath: undefined,
    initialPath: undefined,
    isRefused: false,
    scannedGames: undefined,
  }),
  withMethods((store, ipc = inject(IpcService)) => ({
    async getCurrentPath(): Promise<void> {
      const answer = nextMessage(ipc, 'getPath-reply');
      ipc.send('getPath');
      const path = await answer;
      patchState(store, { currentPath: path, initialPath: path });
    },

    async openFolderSelectDialog(): Promise<void> {
      const answer = nextMessage(ipc, 'directoryChanged');
      ipc.openDialogDirectory();
      const [currentPath] = await answer;
      if (currentPath) patchState(store, { currentPath, isRefused: false });
    },

    /** Counts the games in the launcher's folder; the settings are only written anew for it. */
    async scanGames(): Promise<void> {
      patchState(store, { state: 'loading' });
      const answer = nextMessage(ipc, 'scaned-games');
      ipc.send('scan-games', { apply: store.currentPath() === store.initialPath() });
      const { scannedGames } = await answer;
      patchState(store, { state: 'idle', scannedGames });
    },

    async updatePath({ onSuccess }: Pick<Hooks, 'onSuccess'>): Promise<void> {
      patchState(store, { state: 'loading', isRefused: false });
      const answer = nextMessage(ipc, 'change-path-reply');
      ipc.send('change-path', store.currentPath() ?? '');
      const isRefused = (await answer) !== 'ok';
      patchState(store, { state: 'idle', isRefused });
      if (isRefused) return;
      ipc.send('scan-games', { apply: true });
      onSuccess();
    },
  })),
);
