/*
 * Keeps the state of a sign-in and carries out its requests, while the page decides through hooks
 * what follows. A password goes through the root store's actions; a provider's token, its code and
 * the recovery mail are awaited directly. Each method sets `loading` first and leaves it when the
 * outcome is known, before it calls a hook. A provider's sign-in that wants a code needs its
 * pending token set before `confirm2faOauth` is called.
 */
import { inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { Store } from '@ngrx/store';
import { firstValueFrom, take } from 'rxjs';
import {
  Confirm2FAOauthUseCase,
  SendPasswordRecoveryEmailUseCase,
} from '@backend/account/account.use-cases';
import { loginAction, loginFailure, loginPending, loginSuccess } from '@kernel/auth/auth.actions';
import { JwtService } from '@kernel/auth/jwt.service';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { WebsocketService } from '@kernel/socket/websocket.service';

interface LoginState {
  /**
   * A completed sign-in stays at `success`, while a failure or a request for a code returns to
   * `idle`, so that the form can be used again.
   */
  readonly state: 'idle' | 'loading' | 'success';
  readonly isDesktop: boolean;
  /** The account wants a two-factor code too. */
  readonly pending2fa: boolean;
  /** That code completes a sign-in through an outside provider, not one by password. */
  readonly pending2faOauth: boolean;
  /** Stands for the provider sign-in that waits for its code. */
  readonly pending2faToken: string;
}

/** The ways into an account, up to the stored token. */
export const LoginStore = signalStore(
  withState<LoginState>(() => ({
    state: 'idle',
    isDesktop: inject(DesktopEnvironmentService).isDesktop,
    pending2fa: false,
    pending2faOauth: false,
    pending2faToken: '',
  })),

  withMethods(
    (
      store,
      root = inject(Store),
      actions = inject(Actions),
      socket = inject(WebsocketService),
    ) => ({
      // If the account wants a code, neither hook is called: only `pending2fa` changes, and the
      // caller calls again with the code.
      login(credentials: Parameters<typeof loginAction>[0], hooks: Hooks<string>): void {
        // Subscribed before the dispatch below, since an outcome that comes at once would
        // otherwise be missed. `take(1)` ends the subscription with this attempt, so a later one
        // doesn't call these hooks again.
        actions
          .pipe(ofType(loginSuccess, loginPending, loginFailure), take(1))
          .subscribe((outcome) => {
            switch (outcome.type) {
              case loginSuccess.type:
                patchState(store, { state: 'success' });
                // Not awaited: the page goes on without waiting for the connection.
                void socket.connect();
                return hooks.onSuccess();
              case loginPending.type:
                return patchState(store, { state: 'idle', pending2fa: true });
              case loginFailure.type:
                patchState(store, { state: 'idle' });
                return hooks.onError(outcome.message);
            }
          });
        patchState(store, { state: 'loading' });
        root.dispatch(loginAction(credentials));
      },
    }),
  ),

  withMethods((store, sendEmail = inject(SendPasswordRecoveryEmailUseCase)) => ({
    async SendPasswordRecoveryEmail(email: string, hooks: Hooks): Promise<void> {
      patchState(store, { state: 'loading' });
      const [, failure] = await toResultPair(sendEmail.execute({ email }));
      // Idle after success too, because a sent mail signs nobody in and the form is needed again.
      patchState(store, { state: 'idle' });
      if (failure) hooks.onError(failure);
      else hooks.onSuccess();
    },
  })),

  withMethods((store, jwt = inject(JwtService), confirm = inject(Confirm2FAOauthUseCase)) => ({
    /** Signs in with the token that the back end handed over after a provider's sign-in. */
    async authorizeExternalToken(token: string, hooks: Hooks<unknown>): Promise<void> {
      patchState(store, { state: 'loading' });
      // Only the first value counts. Unlike `confirm2faOauth`, this method doesn't store a token
      // itself but leaves that to `redeem`.
      const [, failure] = await toResultPair(firstValueFrom(jwt.redeem(token)));
      patchState(store, { state: failure ? 'idle' : 'success' });
      if (failure) hooks.onError(failure);
      else hooks.onSuccess();
    },

    // Sets both flags, as the code is wanted just as after a password but has to be confirmed in
    // another way.
    setPending2faOauth: () => patchState(store, { pending2fa: true, pending2faOauth: true }),

    // Clears the flags and the token together, so no expired token is left for a later code.
    dropPending2fa: () =>
      patchState(store, { pending2fa: false, pending2faOauth: false, pending2faToken: '' }),

    setPending2faToken: (pending2faToken: string) => patchState(store, { pending2faToken }),

    /** After a failure the same sign-in can be tried with another code. */
    async confirm2faOauth(
      { twoFactorCode }: { twoFactorCode: string },
      hooks: Hooks,
    ): Promise<void> {
      patchState(store, { state: 'loading' });
      const [reply, failure] = await toResultPair(
        confirm.execute({ code: twoFactorCode, temporalToken: store.pending2faToken() }),
      );
      // The pending flags and the token stay untouched on failure, which is what makes another try
      // possible.
      patchState(store, { state: failure ? 'idle' : 'success' });
      if (failure) return hooks.onError(failure);
      // Stored before the hook runs, because the hook may leave the page and the next one needs
      // the token.
      jwt.store(reply.access_token);
      hooks.onSuccess();
    },
  })),
);
