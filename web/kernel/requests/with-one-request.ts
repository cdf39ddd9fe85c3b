import { patchState, signalStoreFeature, withMethods, withState } from '@ngrx/signals';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';

/**
 * Store feature for dialogs and forms that do one thing at a time: `state` tells whether they are
 * at it. Whoever asks is told the end, even when the dialog has been closed meanwhile.
 */
export const withOneRequest = () =>
  signalStoreFeature(
    withState<{ state: 'idle' | 'loading' }>({ state: 'idle' }),
    withMethods((store) => ({
      async run<Result>(work: Promise<Result>, hooks: Hooks<Error, Result>): Promise<void> {
        patchState(store, { state: 'loading' });
        const [result, failure] = await toResultPair(work);
        patchState(store, { state: 'idle' });
        if (failure) hooks.onError(failure);
        else hooks.onSuccess(result);
      },
    })),
  );
