import { DestroyRef, inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { UpdateGameVersionUseCase } from '@backend/games/games.use-cases';
import { UpdatePendingGameVersionUseCase } from '@backend/pending-games/pending-games.use-cases';
import { sendBuild } from '@backend/upload/send-build';
import {
  CompleteGameUploadUseCase,
  CompletePendingGameUploadUseCase,
  UploadGameManifestUseCase,
  UploadGameUpdateUseCase,
  UploadPendingGameUseCase,
} from '@backend/upload/upload.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import type { BuildPlatform } from '@kernel/ports/build-upload';
import { UnfinishedWork } from '@kernel/routing/unfinished-work';
import { type Observable, concat, defer, finalize, tap } from 'rxjs';
import { archiveNames } from '../shared/archive-names';
import { manifestFile } from '../shared/manifest-file';
import { SENDING_ORDER } from '../shared/sending-order';

/** What the form says about one platform. */
interface NewBuild {
  /** None when the build stays as it is. */
  readonly file: File | null;
  readonly version: string;
  /** Empty for the HTML build. */
  readonly executableName: string;
}

export interface GameUpdate {
  readonly gameId: number;
  readonly title: string;
  readonly isPendingGame: boolean;
  /** The game that awaits approval takes part in a jam. */
  readonly isJamGame: boolean;
  readonly builds: Readonly<Record<BuildPlatform, NewBuild>>;
}

interface BuildToSend extends NewBuild {
  readonly file: File;
  readonly filename: string;
  readonly platform: BuildPlatform;
}

/** An update that is not out yet: another try is the same one, and sends only what is missing. */
interface StartedUpdate {
  readonly gameId: number;
  readonly nameOf: (platform: BuildPlatform) => string;
  readonly builds: Map<
    BuildPlatform,
    Pick<BuildToSend, 'file' | 'executableName'> & { readonly sending: Observable<number> }
  >;
}

interface State {
  /** "loading" once a build is stored, while the next one or the versions are on their way. */
  readonly state: 'idle' | 'uploading' | 'loading';
  /** How much of the current build is sent. */
  readonly percentage: number;
}

/** Replaces builds of a game, and aborts what is on its way when the dialog goes. */
export const UpdateGameFilesStore = signalStore(
  withState<State>({ state: 'idle', percentage: 0 }),

  withMethods(
    (
      store,
      openUpload = inject(UploadGameUpdateUseCase),
      openPendingUpload = inject(UploadPendingGameUseCase),
      closeUpload = inject(CompleteGameUploadUseCase),
      closePendingUpload = inject(CompletePendingGameUploadUseCase),
      manifests = inject(UploadGameManifestUseCase),
    ) => ({
      /** `versionOf` tells the version as it is when the manifest goes out. */
      handleGameUpload(
        update: GameUpdate,
        build: BuildToSend,
        versionOf: () => string,
      ): Observable<number> {
        const { file, filename, platform, executableName } = build;
        const { gameId, isPendingGame, isJamGame } = update;
        const pending = { pendingGameId: gameId, isJamGame, isHtmlGame: platform === 'html' };
        const published = { gameId, version: platform };
        return sendBuild({
          file,
          open: () =>
            isPendingGame
              ? openPendingUpload.execute({ ...pending, file, filename })
              : openUpload.execute({ ...published, file, filename, executableName }),
          close: (uploaded) =>
            isPendingGame
              ? closePendingUpload.execute({ ...pending, ...uploaded, fileName: filename })
              : closeUpload.execute({ ...published, ...uploaded, fileName: filename }),
          ...(platform !== 'html' && {
            sendManifest: (url: string) =>
              manifests.execute({ url, manifestFile: manifestFile(executableName, versionOf()) }),
          }),
        }).pipe(
          tap({
            next: (percentage) => patchState(store, { state: 'uploading', percentage }),
            complete: () => patchState(store, { state: 'loading' }),
          }),
        );
      },
    }),
  ),

  withMethods(
    (
      store,
      versions = inject(UpdateGameVersionUseCase),
      pendingVersions = inject(UpdatePendingGameVersionUseCase),
      unfinished = inject(UnfinishedWork),
      destroyRef = inject(DestroyRef),
    ) => {
      let started: StartedUpdate | undefined;
      /** The version may be another one in the next try. */
      let versionOf: (platform: BuildPlatform) => string;

      const send = (update: GameUpdate, { builds }: StartedUpdate, build: BuildToSend) =>
        defer(() => {
          const { file, executableName, platform } = build;
          const known = builds.get(platform);
          if (known?.file === file && known.executableName === executableName) return known.sending;
          const sending = store.handleGameUpload(update, build, () => versionOf(platform));
          builds.set(platform, { file, executableName, sending });
          return sending;
        });

      /** Makes the stored archives the game's builds. */
      function recordVersions(update: GameUpdate, builds: readonly BuildToSend[]): Promise<void> {
        const replaced: Partial<Record<`${BuildPlatform}${'Version' | 'FileName'}`, string>> = {};
        for (const { platform, version, filename } of builds) {
          replaced[`${platform}Version`] = version;
          replaced[`${platform}FileName`] = filename;
        }
        return update.isPendingGame
          ? pendingVersions.execute({ pendingGameId: update.gameId, ...replaced })
          : versions.execute({ gameId: update.gameId, ...replaced });
      }

      return {
        updateGameFiles(update: GameUpdate, hooks: Hooks): void {
          // A double click can be faster than the page, and two uploads of one build spoil each other.
          if (store.state() !== 'idle') return;
          patchState(store, { state: 'uploading' });
          const end = unfinished.begin(
            $localize`:@@publishing.update.leave:Leave this page? The new builds are still on their way, and none of them would reach your players.`,
          );
          const { gameId, title } = update;
          if (started?.gameId !== gameId) {
            started = { gameId, nameOf: archiveNames(title), builds: new Map() };
          }
          const current = started;
          versionOf = (platform) => update.builds[platform].version;
          const builds = SENDING_ORDER.flatMap((platform) => {
            const { file, ...build } = update.builds[platform];
            return file ? [{ ...build, file, platform, filename: current.nameOf(platform) }] : [];
          });
          const run = concat(
            ...builds.map((build) => send(update, current, build)),
            defer(() => recordVersions(update, builds)),
          )
            .pipe(finalize(end))
            .subscribe({
              error: (error: Error) => {
                hooks.onError(error);
                patchState(store, { state: 'idle' });
              },
              complete: () => {
                started = undefined;
                hooks.onSuccess();
                patchState(store, { state: 'idle' });
              },
            });
          destroyRef.onDestroy(() => run.unsubscribe());
        },
      };
    },
  ),
);
