import { isPlatformBrowser } from '@angular/common';
import { PLATFORM_ID, inject } from '@angular/core';
import {
  type WritableStateSource,
  patchState,
  signalStore,
  withMethods,
  withState,
} from '@ngrx/signals';
import {
  ChangeCommentsActiveUseCase,
  ChangeEmailUseCase,
  ChangePasswordUseCase,
  Confirm2FAUseCase,
  DeleteApiKeyUseCase,
  Disable2FAUseCase,
  SendConfirmationEmailUseCase,
  UpdateUserUseCase,
} from '@backend/account/account.use-cases';
import { JwtService } from '@kernel/auth/jwt.service';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import type { SavedProfile } from '@kernel/ports/account.service';
import {
  CheckIfUserUrlIdentifierExistsQuery,
  GetPersonalProfileQuery,
  GetUserApiKeysQuery,
} from '@kernel/queries/account.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { PersonalProfile } from '@kernel/records/account';
import { withRequests } from '@kernel/requests/with-requests';
import { Enable2FAUseCase } from './two-factor/enable-2fa.use-case';

interface DatedApiKey {
  readonly apiKey: string;
  readonly createdAt: Date;
  /** Absent for a key that never expires. */
  readonly expiresAt: Date | null;
}

interface UserSettingsState {
  readonly state: 'idle' | 'loading';
  /** The tab shown: "normal" is the profile, "advanced" the account. */
  readonly settings: 'normal' | 'advanced';
  readonly email: string;
  readonly isEmailVerified: boolean;
  readonly auth2faEnabled: boolean;
  /** QR code of an enrolment that waits for its confirmation. */
  readonly qr2fa: string | undefined;
  readonly urlInUse: boolean;
  readonly userHasPassword: boolean;
  readonly commentsActive: boolean;
  readonly apiKeys: readonly DatedApiKey[];
}

const initialState: UserSettingsState = {
  state: 'idle',
  settings: 'normal',
  email: '',
  isEmailVerified: false,
  auth2faEnabled: false,
  qr2fa: undefined,
  urlInUse: false,
  userHasPassword: true,
  commentsActive: true,
  apiKeys: [],
};

/** Runs work that the page shows as loading; its result may change the state. */
async function run<Result>(
  store: WritableStateSource<UserSettingsState>,
  work: Promise<Result>,
  hooks: Hooks<Error, Result>,
  changes: (result: Result) => Partial<UserSettingsState> = () => ({}),
): Promise<void> {
  patchState(store, { state: 'loading' });
  const [result, failure] = await toResultPair(work);
  if (failure) {
    hooks.onError(failure);
  } else {
    patchState(store, changes(result));
    hooks.onSuccess(result);
  }
  patchState(store, { state: 'idle' });
}

/** The signed-in user's account, as the settings page edits it. */
export const UserSettingsStore = signalStore(
  withState(() => ({
    ...initialState,
    userHasPassword: isPlatformBrowser(inject(PLATFORM_ID))
      ? Boolean(inject(JwtService).tokenData?.data.hasPassword)
      : initialState.userHasPassword,
  })),

  withRequests<'profile'>(),

  withMethods((store, queryBus = inject(QueryBus), updateUser = inject(UpdateUserUseCase)) => ({
    setSettings: (settings: UserSettingsState['settings']) => patchState(store, { settings }),

    getUserPersonalProfile: ({ onSuccess }: Pick<Hooks<Error, PersonalProfile>, 'onSuccess'>) =>
      store.load('profile', () => queryBus.execute(new GetPersonalProfileQuery()), {
        onSuccess: (profile) => {
          const { personal, user } = profile;
          patchState(store, {
            email: personal.email,
            isEmailVerified: personal.isEmailVerified,
            auth2faEnabled: personal.is2FAEnabled,
            commentsActive: user.commentsActive,
          });
          onSuccess(profile);
        },
      }),

    checkIfUrlIdentifierExists: (urlIdentifier: string, hooks: Hooks<Error, boolean>) =>
      run(
        store,
        queryBus
          .execute(new CheckIfUserUrlIdentifierExistsQuery({ urlIdentifier }))
          .then(({ doesExist }) => doesExist),
        hooks,
        (urlInUse) => ({ urlInUse }),
      ),

    /**
     * The profile is sent as a whole, so it is made from what is stored at that moment; from nothing
     * when the user would rather keep that.
     */
    updateUser(
      profileFrom: (
        stored: PersonalProfile['user'],
      ) => Parameters<typeof updateUser.execute>[0] | undefined,
      hooks: Hooks<Error, SavedProfile>,
    ) {
      const save = async () => {
        const { user } = await queryBus.execute(new GetPersonalProfileQuery());
        const profile = profileFrom(user);
        return profile && updateUser.execute(profile);
      };
      return run(store, save(), {
        ...hooks,
        onSuccess: (saved) => saved && hooks.onSuccess(saved),
      });
    },
  })),

  withMethods(
    (
      store,
      email = inject(ChangeEmailUseCase),
      password = inject(ChangePasswordUseCase),
      confirmation = inject(SendConfirmationEmailUseCase),
      comments = inject(ChangeCommentsActiveUseCase),
    ) => ({
      changeEmail: (newEmail: string, hooks: Hooks) =>
        run(store, email.execute({ newEmail }), hooks),

      changePassword: (passwords: { password: string; newPassword: string }, hooks: Hooks) =>
        run(store, password.execute(passwords), hooks),

      sendConfirmationEmail: (hooks: Hooks) => run(store, confirmation.execute(), hooks),

      /** A light switch: nothing else waits for it. */
      async changeCommentsActive(commentsActive: boolean, hooks: Hooks): Promise<void> {
        const [, failure] = await toResultPair(comments.execute({ commentsActive }));
        if (failure) return hooks.onError(failure);
        hooks.onSuccess();
        patchState(store, { commentsActive });
      },
    }),
  ),

  withMethods(
    (
      store,
      enable = inject(Enable2FAUseCase),
      confirm = inject(Confirm2FAUseCase),
      disable = inject(Disable2FAUseCase),
    ) => ({
      enableTwoFactor: (hooks: Hooks<Error, { qrCode: string }>) =>
        run(store, enable.execute(), hooks, ({ qrCode }) => ({ qr2fa: qrCode })),

      confirmTwoFactor: ({ code }: { code: string }, hooks: Hooks) =>
        run(store, confirm.execute({ code }), hooks, () => ({
          auth2faEnabled: true,
          qr2fa: undefined,
        })),

      disableTwoFactor: (proof: { code: string; password?: string }, hooks: Hooks) =>
        run(store, disable.execute(proof), hooks, () => ({ auth2faEnabled: false })),
    }),
  ),

  withMethods((store, queryBus = inject(QueryBus), remove = inject(DeleteApiKeyUseCase)) => ({
    /** Without its keys the page still works: a failure says nothing. */
    async getUserApiKeys(): Promise<void> {
      const [reply] = await toResultPair(queryBus.execute(new GetUserApiKeysQuery()));
      if (!reply) return;
      patchState(store, {
        apiKeys: reply.apiKeys.map(({ apiKey, createdAt, expiresAt }) => ({
          apiKey,
          createdAt: new Date(createdAt),
          expiresAt: expiresAt ? new Date(expiresAt) : null,
        })),
      });
    },

    deleteApiKey: (apiKey: string, hooks: Hooks) =>
      run(store, remove.execute({ apiKey }), hooks, () => ({
        apiKeys: store.apiKeys().filter((key) => key.apiKey !== apiKey),
      })),
  })),
);
