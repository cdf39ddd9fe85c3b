import { DestroyRef, computed, inject } from '@angular/core';
import { patchState, signalStore, withComputed, withMethods, withState } from '@ngrx/signals';
import { Store } from '@ngrx/store';
import { CreatePendingGameUseCase } from '@backend/pending-games/create-pending-game.use-case';
import { sendBuild } from '@backend/upload/send-build';
import {
  CompletePendingGameUploadUseCase,
  UploadPendingGameManifestUseCase,
  UploadPendingGameUseCase,
} from '@backend/upload/upload.use-cases';
import { JwtService } from '@kernel/auth/jwt.service';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { loadGenres, selectGenres } from '@kernel/genres/genres.reducer';
import { GetPersonalDataUploadQuery } from '@kernel/queries/account.queries';
import { CheckIfGameUrlIdentifierExistsQuery } from '@kernel/queries/games.queries';
import { GetMyJamsQuery } from '@kernel/queries/jams.queries';
import type { BuildPlatform } from '@kernel/ports/build-upload';
import { QueryBus } from '@kernel/queries/query-bus';
import { SearchUsersQuery } from '@kernel/queries/users.queries';
import type { PersonalData } from '@kernel/records/account';
import type { Jam, JamCustomField } from '@kernel/records/jam';
import type { UserSearchResult } from '@kernel/records/user';
import type { DropdownOption } from '@ui-kit/dropdown/dropdown.component';
import { concat, defer, endWith, finalize, ignoreElements, switchMap, tap } from 'rxjs';
import { archiveNames } from '../shared/archive-names';
import { manifestFile } from '../shared/manifest-file';
import { SENDING_ORDER } from '../shared/sending-order';
import type { PendingGameUpload } from './pending-game-upload';

/** The choice of no jam. */
export const NO_JAM = 0;

export type Collaborator = Pick<UserSearchResult, 'id' | 'avatar' | 'nick'>;

interface UploadState {
  /** "uploading" from the moment the game exists until its last build has arrived. */
  readonly state: 'idle' | 'loading' | 'uploading';
  readonly isLoggedIn: boolean;
  /** Absent until loaded. */
  readonly profile: Pick<PersonalData, 'id' | 'isEmailVerified' | 'hasBan'> | undefined;
  readonly myJams: readonly Jam[];
  readonly myJamsDropdown: readonly DropdownOption<number>[];
  /** What the chosen jam asks. */
  readonly customFieldsJam: readonly JamCustomField[];
  readonly currentStep: number;
  /** How much of the current build is sent. */
  readonly uploadPercentage: number;
  /** Another game has the address that was typed last. */
  readonly urlInUse: boolean;
  readonly isSearching: boolean;
  readonly collaboratorsSearchResult: readonly UserSearchResult[];
  /** The latest first. */
  readonly gameCollaborators: readonly Collaborator[];
}

interface Build {
  readonly platform: BuildPlatform;
  readonly file: File;
  readonly filename: string;
}

const accepts = ({ startDate, endDate }: Jam, now: number) =>
  !!startDate && Date.parse(startDate) < now && (!endDate || Date.parse(endDate) > now);

/** The upload wizard: what it has loaded, where the developer is in it, and the upload itself. */
export const UploadStore = signalStore(
  withState<UploadState>(() => ({
    state: 'idle',
    isLoggedIn: inject(JwtService).loggedIn,
    profile: undefined,
    myJams: [],
    myJamsDropdown: [
      { label: $localize`:@@publishing.upload.selectJam:Select jam`, value: NO_JAM },
    ],
    customFieldsJam: [],
    currentStep: 1,
    uploadPercentage: 0,
    urlInUse: false,
    isSearching: false,
    collaboratorsSearchResult: [],
    gameCollaborators: [],
  })),

  withComputed((_store, root = inject(Store)) => {
    const loaded = root.selectSignal(selectGenres);
    return { genres: computed(() => loaded() ?? []) };
  }),

  withMethods((store, queryBus = inject(QueryBus), root = inject(Store)) => {
    let newestSearch = 0;
    let newestAddress = 0;

    return {
      nextStep: () => patchState(store, ({ currentStep }) => ({ currentStep: currentStep + 1 })),
      previousStep: () =>
        patchState(store, ({ currentStep }) => ({ currentStep: currentStep - 1 })),

      async resolvePersonalData({ onError }: Pick<Hooks, 'onError'>): Promise<void> {
        if (!store.isLoggedIn()) return;
        patchState(store, { state: 'loading' });
        root.dispatch(loadGenres());
        const [data, failure] = await toResultPair(
          queryBus.execute(new GetPersonalDataUploadQuery()),
        );
        if (failure) onError(failure);
        else {
          const { id, isEmailVerified, hasBan } = data;
          patchState(store, { profile: { id, isEmailVerified, hasBan } });
        }
        patchState(store, { state: 'idle' });
      },

      /** Offers the jams that take games now, and that of `jamId` even when it is over. */
      async getMyJams({ jamId }: { jamId: number | undefined }, hooks: Hooks): Promise<void> {
        if (!store.isLoggedIn()) return;
        const [entries, failure] = await toResultPair(queryBus.execute(new GetMyJamsQuery()));
        if (failure) return hooks.onError(failure);

        const myJams = entries.map(({ jam }) => jam);
        const open = myJams.filter((jam) => jam.id === jamId || accepts(jam, Date.now()));
        patchState(store, ({ myJamsDropdown }) => ({
          myJams,
          myJamsDropdown: [
            ...myJamsDropdown,
            ...open.map(({ id, name }) => ({ label: name, value: id })),
          ],
        }));
        hooks.onSuccess();
      },

      /** Answers with what the jam asks; nothing without a jam. */
      setCustomFields(jamId: number): readonly JamCustomField[] {
        const customFieldsJam = store.myJams().find(({ id }) => id === jamId)?.customFields ?? [];
        patchState(store, { customFieldsJam });
        return customFieldsJam;
      },

      async searchCollaborators(query: string): Promise<void> {
        const search = ++newestSearch;
        patchState(store, { isSearching: true });
        const [found] = await toResultPair(queryBus.execute(new SearchUsersQuery({ query })));
        // Only the answer to the newest text counts.
        if (search !== newestSearch) return;
        patchState(store, { isSearching: false });
        if (!found) return;
        const chosen = new Set(store.gameCollaborators().map(({ id }) => id));
        patchState(store, {
          collaboratorsSearchResult: found.users.filter(({ id }) => !chosen.has(id)),
        });
      },

      clearCollaboratorsSearch(): void {
        newestSearch++;
        patchState(store, { isSearching: false, collaboratorsSearchResult: [] });
      },

      addCollaborator: ({ id, avatar, nick }: Collaborator) =>
        patchState(store, ({ gameCollaborators, collaboratorsSearchResult }) => ({
          gameCollaborators: [{ id, avatar, nick }, ...gameCollaborators],
          collaboratorsSearchResult: collaboratorsSearchResult.filter((user) => user.id !== id),
        })),

      removeCollaborator: (removed: number) =>
        patchState(store, ({ gameCollaborators }) => ({
          gameCollaborators: gameCollaborators.filter(({ id }) => id !== removed),
        })),

      async checkIfUrlIdentifierExists(urlIdentifier: string): Promise<void> {
        const check = ++newestAddress;
        const query = new CheckIfGameUrlIdentifierExistsQuery({ urlIdentifier });
        const [answer] = await toResultPair(queryBus.execute(query));
        if (answer && check === newestAddress) patchState(store, { urlInUse: answer.doesExist });
      },
    };
  }),

  withMethods(
    (
      store,
      opening = inject(UploadPendingGameUseCase),
      completion = inject(CompletePendingGameUploadUseCase),
      manifests = inject(UploadPendingGameManifestUseCase),
    ) => ({
      /** Sends one build while somebody listens. */
      handleGameUpload(pendingGameId: number, game: PendingGameUpload, build: Build) {
        const { platform, file, filename } = build;
        const target = { pendingGameId, isHtmlGame: platform === 'html', isJamGame: !!game.jamId };
        return sendBuild({
          file,
          open: () => opening.execute({ ...target, file, filename }),
          close: (uploaded) => completion.execute({ ...target, ...uploaded, fileName: filename }),
          ...(platform !== 'html' && {
            sendManifest: (url: string) => {
              const executableName = game[`${platform}ExecutableName`] ?? '';
              const version = game[`${platform}Version`] ?? '';
              return manifests.execute({
                url,
                manifestFile: manifestFile(executableName, version),
              });
            },
          }),
        }).pipe(tap((uploadPercentage) => patchState(store, { uploadPercentage })));
      },
    }),
  ),

  withMethods(
    (store, creation = inject(CreatePendingGameUseCase), destroyRef = inject(DestroyRef)) => {
      const create = (game: PendingGameUpload, builds: readonly Build[]) => {
        const collaborators = store.gameCollaborators().map(({ id }) => id);
        return creation.execute({
          ...game,
          ...Object.fromEntries(
            builds.flatMap(({ platform, file, filename }) => [
              [`${platform}Filename`, filename],
              [`${platform}FileSize`, file.size],
            ]),
          ),
          ...(collaborators.length > 0 && { gameCollaborators: collaborators }),
        });
      };

      return {
        /**
         * Creates the game, then sends its builds one after the other; the first that fails is the
         * last. Answers with the game's number. Ends in silence when the page goes.
         */
        uploadGame(game: PendingGameUpload, hooks: Hooks<Error, number>): void {
          patchState(store, { state: 'loading', uploadPercentage: 0 });
          const nameOf = archiveNames(game.title);
          const builds = SENDING_ORDER.flatMap((platform): Build[] => {
            const file = game[`${platform}File`];
            return file ? [{ platform, file, filename: nameOf(platform) }] : [];
          });
          const upload = defer(() => create(game, builds))
            .pipe(
              tap(() => patchState(store, { state: 'uploading' })),
              switchMap(({ pendingGameId }) =>
                concat(
                  ...builds.map((build) => store.handleGameUpload(pendingGameId, game, build)),
                ).pipe(ignoreElements(), endWith(pendingGameId)),
              ),
              finalize(() => patchState(store, { state: 'idle' })),
            )
            .subscribe({ next: hooks.onSuccess, error: hooks.onError });
          destroyRef.onDestroy(() => upload.unsubscribe());
        },
      };
    },
  ),
);
