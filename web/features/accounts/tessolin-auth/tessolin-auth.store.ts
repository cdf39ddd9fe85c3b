import { Service, inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { AuthorizeApiKeyUseCase } from '@backend/account/account.use-cases';
import { restHandler } from '@backend/rest/rest-handler';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { CheckTessolinTokenValidityQuery } from '@kernel/queries/account.queries';
import { QueryBus } from '@kernel/queries/query-bus';

@Service()
export class CheckTessolinTokenValidityHandler extends restHandler(
  CheckTessolinTokenValidityQuery,
  (rest, { pollToken }) =>
    rest.get('auth/cli-poll', {
      query: { pollToken },
      reply: ({ status }: { status: string }) => ({ authState: status }),
    }),
) {}

interface TessolinAuthState {
  readonly state: 'idle' | 'loading';
  /** How the back end calls the tool's request: "pending", "authorized", "expired" or "null". */
  readonly authState: string;
}

export const TessolinAuthStore = signalStore(
  withState<TessolinAuthState>({ state: 'loading', authState: 'pending' }),
  withMethods(
    (store, queryBus = inject(QueryBus), authorization = inject(AuthorizeApiKeyUseCase)) => ({
      async checkTokenValidity(pollToken: string, hooks: Hooks<Error, string>): Promise<void> {
        patchState(store, { state: 'loading' });
        const [reply, failure] = await toResultPair(
          queryBus.execute(new CheckTessolinTokenValidityQuery({ pollToken })),
        );
        if (failure) {
          hooks.onError(failure);
        } else {
          patchState(store, { authState: reply.authState });
          hooks.onSuccess(reply.authState);
        }
        patchState(store, { state: 'idle' });
      },

      async authorizeTessolin(pollToken: string, hooks: Pick<Hooks, 'onError'>): Promise<void> {
        patchState(store, { state: 'loading' });
        const [, failure] = await toResultPair(authorization.execute({ pollToken }));
        if (failure) hooks.onError(failure);
        else patchState(store, { authState: 'authorized' });
        patchState(store, { state: 'idle' });
      },
    }),
  ),
);
