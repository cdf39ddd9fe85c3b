import { DestroyRef, computed, inject } from '@angular/core';
import {
  patchState,
  signalStore,
  withComputed,
  withMethods,
  withProps,
  withState,
} from '@ngrx/signals';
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
import { GetJamQuery, GetMyJamsQuery } from '@kernel/queries/jams.queries';
import type { BuildPlatform } from '@kernel/ports/build-upload';
import { QueryBus } from '@kernel/queries/query-bus';
import { UnfinishedWork } from '@kernel/routing/unfinished-work';
import { userSearch } from '@kernel/requests/user-search';
import { withRequests } from '@kernel/requests/with-requests';
import type { PersonalDataUpload } from '@kernel/records/account';
import type { Jam } from '@kernel/records/jam';
import type { JamCustomField } from '@kernel/records/jam-custom-field';
import { isGone } from '@kernel/toasts/failure-reason';
import type { DropdownOption } from '@ui-kit/dropdown/dropdown.component';
import { concat, defer, finalize, ignoreElements, type Observable, switchMap, tap } from 'rxjs';
import { archiveNames } from '../shared/archive-names';
import { manifestFile } from '../shared/manifest-file';
import { SENDING_ORDER } from '../shared/sending-order';
import type { PendingGameUpload } from './pending-game-upload';
import { type Collaborator, NO_JAM } from './upload-forms';

type UploadVisitor = Pick<PersonalDataUpload, 'id' | 'isEmailVerified' | 'hasBan' | 'waitingGames'>;

interface UploadState {
  /**
   * "uploading" from the moment the game exists until its last build has arrived, "interrupted"
   * when one of them could not be sent.
   */
  readonly state: 'idle' | 'loading' | 'uploading' | 'interrupted';
  readonly isLoggedIn: boolean;
  /** Absent until loaded. */
  readonly profile: UploadVisitor | undefined;
  readonly myJams: readonly Jam[];
  readonly myJamsDropdown: readonly DropdownOption<number>[];
  /** What the chosen jam asks. */
  readonly customFieldsJam: readonly JamCustomField[];
  readonly currentStep: number;
  /** The game as it has been created. */
  readonly pendingGameId: number | undefined;
  /** The build that is on its way, and how much of it is sent. */
  readonly sending: BuildPlatform | undefined;
  readonly uploadPercentage: number;
  /** Another game has the address that was typed last. */
  readonly urlInUse: boolean;
  /** The latest first. */
  readonly gameCollaborators: readonly Collaborator[];
}

interface Build {
  readonly platform: BuildPlatform;
  readonly file: File;
  readonly filename: string;
}

const accepts = ({ startDate, endDate, votingStart }: Jam, now: number) => {
  // Without an end date, there is time until the voting.
  const end = endDate ?? votingStart;
  return !!startDate && Date.parse(startDate) < now && (!end || Date.parse(end) > now);
};

const toOption = ({ id, name }: Jam): DropdownOption<number> => ({ label: name, value: id });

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
    pendingGameId: undefined,
    sending: undefined,
    uploadPercentage: 0,
    urlInUse: false,
    gameCollaborators: [],
  })),

  withComputed((_store, root = inject(Store)) => {
    const loaded = root.selectSignal(selectGenres);
    return { genres: computed(() => loaded() ?? []) };
  }),

  withRequests<'visitor' | 'jams' | 'address' | 'collaborators'>(),

  withProps((store) => {
    const { results, search } = userSearch(store, 'collaborators', store.gameCollaborators);
    return { collaboratorsSearchResult: results, searchCollaborators: search };
  }),

  withMethods((store, queryBus = inject(QueryBus), root = inject(Store)) => ({
    nextStep: () => patchState(store, ({ currentStep }) => ({ currentStep: currentStep + 1 })),
    previousStep: () => patchState(store, ({ currentStep }) => ({ currentStep: currentStep - 1 })),

    async resolvePersonalData(): Promise<void> {
      if (!store.isLoggedIn()) return;
      root.dispatch(loadGenres());
      await store.load('visitor', () => queryBus.execute(new GetPersonalDataUploadQuery()), {
        onSuccess: ({ id, isEmailVerified, hasBan, waitingGames }) =>
          patchState(store, { profile: { id, isEmailVerified, hasBan, waitingGames } }),
      });
    },

    /** Offers the user's jams that take games now; `jamId` may be one that the user was invited to. */
    async getMyJams({ jamId }: { jamId: number | undefined }, hooks: Hooks): Promise<void> {
      if (!store.isLoggedIn()) return;
      const find = async () => {
        const entries = await queryBus.execute(new GetMyJamsQuery());
        const jams = entries.filter(({ isWaiting }) => !isWaiting).map(({ jam }) => jam);
        if (!jamId || jams.some(({ id }) => id === jamId)) return jams;
        // Who was invited to hand in a game late may not take part yet.
        const id = { identifiedBy: 'url', value: String(jamId) } as const;
        const [found, failure] = await toResultPair(queryBus.execute(new GetJamQuery({ id })));
        if (found) return [...jams, found.jam];
        if (!isGone(failure)) throw failure;
        // The game can do without a jam that is no more.
        hooks.onError(failure);
        return jams;
      };
      await store.load('jams', find, {
        onSuccess: (myJams) => {
          const open = myJams.filter((jam) => accepts(jam, Date.now()));
          patchState(store, ({ myJamsDropdown }) => ({
            myJams,
            myJamsDropdown: [...myJamsDropdown, ...open.map(toOption)],
          }));
          hooks.onSuccess();
        },
        onError: hooks.onError,
      });
    },

    /** Answers with what the chosen jam asks; nothing without a jam. */
    setCustomFields(jamId: number): readonly JamCustomField[] {
      const jam = store.myJams().find(({ id }) => id === jamId);
      const customFieldsJam = jam?.customFields ?? [];
      patchState(store, { customFieldsJam });
      // A link or what was typed before may have chosen one that takes no games now.
      if (jam && !store.myJamsDropdown().some(({ value }) => value === jamId)) {
        patchState(store, ({ myJamsDropdown }) => ({
          myJamsDropdown: [...myJamsDropdown, toOption(jam)],
        }));
      }
      return customFieldsJam;
    },

    /** Leads back to the jam's questions when its hosts have changed them since they were loaded. */
    async reviewCustomFields(
      jamId: number,
      ask: (questions: readonly JamCustomField[]) => void,
    ): Promise<void> {
      const id = { identifiedBy: 'url', value: String(jamId) } as const;
      const [found] = await toResultPair(queryBus.execute(new GetJamQuery({ id })));
      const customFieldsJam = found?.jam.customFields;
      if (!customFieldsJam) return;
      if (JSON.stringify(customFieldsJam) === JSON.stringify(store.customFieldsJam())) return;
      patchState(store, ({ myJams }) => ({
        myJams: myJams.map((jam) => (jam.id === jamId ? found.jam : jam)),
        customFieldsJam,
        currentStep: 1,
      }));
      ask(customFieldsJam);
    },

    addCollaborator: ({ id, avatar, nick }: Collaborator) =>
      patchState(store, ({ gameCollaborators }) => ({
        gameCollaborators: [{ id, avatar, nick }, ...gameCollaborators],
      })),

    removeCollaborator: (removed: number) =>
      patchState(store, ({ gameCollaborators }) => ({
        gameCollaborators: gameCollaborators.filter(({ id }) => id !== removed),
      })),

    /** The game may have been created already without an answer: then its address is its own. */
    checkIfUrlIdentifierExists: (urlIdentifier: string, attempt: string) =>
      store.load(
        'address',
        () => queryBus.execute(new CheckIfGameUrlIdentifierExistsQuery({ urlIdentifier, attempt })),
        {
          onSuccess: ({ doesExist }) => patchState(store, { urlInUse: doesExist }),
          onError: () => undefined,
        },
      ),
  })),

  withMethods(
    (
      store,
      opening = inject(UploadPendingGameUseCase),
      completion = inject(CompletePendingGameUploadUseCase),
      manifests = inject(UploadPendingGameManifestUseCase),
    ) => ({
      /** Sends one build while somebody listens; who listens again goes on with it. */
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
    (
      store,
      creation = inject(CreatePendingGameUseCase),
      unfinished = inject(UnfinishedWork),
      destroyRef = inject(DestroyRef),
    ) => {
      // Whoever hears no answer hands in the same game once more, with the same names of files.
      const opened = new Date();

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

      /** What has not arrived yet. */
      let waiting: readonly {
        readonly platform: BuildPlatform;
        readonly sending: Observable<number>;
      }[] = [];

      /** Sends the builds one after the other; the first that fails is the last. */
      const sendWaiting = defer(() => {
        patchState(store, { state: 'uploading' });
        const end = unfinished.begin(
          $localize`:@@publishing.upload.leave:Leave this page? Your game has been created, but its builds are still on their way.`,
        );
        return concat(
          ...waiting.map((build) =>
            defer(() => {
              patchState(store, { sending: build.platform, uploadPercentage: 0 });
              return build.sending;
            }).pipe(tap({ complete: () => (waiting = waiting.filter((one) => one !== build)) })),
          ),
        ).pipe(finalize(end));
      }).pipe(ignoreElements());

      const run = (upload: Observable<never>, { onSuccess, onError }: Hooks<Error, number>) => {
        const running = upload.subscribe({
          complete: () => {
            const id = store.pendingGameId()!;
            patchState(store, { state: 'idle', pendingGameId: undefined });
            onSuccess(id);
          },
          error: (failure: Error) => {
            patchState(store, { state: store.pendingGameId() ? 'interrupted' : 'idle' });
            onError(failure);
          },
        });
        destroyRef.onDestroy(() => running.unsubscribe());
      };

      return {
        /** Creates the game and sends its builds. Ends in silence when the page goes. */
        uploadGame(game: PendingGameUpload, hooks: Hooks<Error, number>): void {
          // A double click can be faster than the page, and two uploads of one build spoil each other.
          if (store.state() !== 'idle') return;
          patchState(store, { state: 'loading' });
          const nameOf = archiveNames(game.title, opened);
          const builds = SENDING_ORDER.flatMap((platform): Build[] => {
            const file = game[`${platform}File`];
            return file ? [{ platform, file, filename: nameOf(platform) }] : [];
          });
          const sendAll = ({ pendingGameId }: { pendingGameId: number }) => {
            patchState(store, { pendingGameId });
            waiting = builds.map((build) => ({
              platform: build.platform,
              sending: store.handleGameUpload(pendingGameId, game, build),
            }));
            return sendWaiting;
          };
          run(defer(() => create(game, builds)).pipe(switchMap(sendAll)), hooks);
        },

        /** Goes on where a broken line has ended the upload: the game itself is there already. */
        resumeUpload(hooks: Hooks<Error, number>): void {
          if (store.state() === 'interrupted') run(sendWaiting, hooks);
        },
      };
    },
  ),
);
