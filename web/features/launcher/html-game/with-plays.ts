/*
 * Gives a signal store the state of a Play button and the counting of plays. The two are separate
 * calls, so a place can start a game without counting it.
 */
import { inject } from '@angular/core';
import { patchState, signalStoreFeature, withMethods, withState } from '@ngrx/signals';
import { IncrementPlaysUseCase } from '@backend/games/games.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';

/** Store feature of the places where HTML games are played. */
export const withPlays = () =>
  signalStoreFeature(
    withState<{ state: 'idle' | 'playing' }>({ state: 'idle' }),
    withMethods((store, incrementPlays = inject(IncrementPlaysUseCase)) => ({
      // Nothing in this feature leads back to 'idle'; a fresh store does.
      setStatePlaying: () => patchState(store, { state: 'playing' }),

      async incrementPlays(
        { gameId }: { gameId: number },
        { onError }: Pick<Hooks, 'onError'>,
      ): Promise<void> {
        // The failure is handed on rather than thrown, so callers need not await this.
        const [, failure] = await toResultPair(incrementPlays.execute({ gameId }));
        if (failure) onError(failure);
      },
    })),
  );
