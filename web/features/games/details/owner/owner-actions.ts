import { type Signal, inject } from '@angular/core';
import {
  FeatureGameUseCase,
  PublishGameUseCase,
  RemoveFeatureGameUseCase,
  SendRevalidationUseCase,
  UnbanGameUseCase,
} from '@backend/games/games.use-cases';
import { RemoveJamSubmissionUseCase } from '@backend/jams/jams.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import type { ShownGame } from '../game-details.state';

interface GamePage {
  readonly game: Signal<ShownGame | undefined>;
  readonly isPendingGame: Signal<boolean>;
  setUpdateLoading(isLoading: boolean): void;
  patchGame(changes: Partial<ShownGame>): void;
}

/** Methods of the page's store: what developers and staff do with a game as a whole. */
export function ownerActions(store: GamePage) {
  const publication = inject(PublishGameUseCase);
  const featuring = inject(FeatureGameUseCase);
  const unfeaturing = inject(RemoveFeatureGameUseCase);
  const revalidation = inject(SendRevalidationUseCase);
  const unban = inject(UnbanGameUseCase);
  const withdrawal = inject(RemoveJamSubmissionUseCase);

  return {
    async publishGame(hooks: Hooks): Promise<void> {
      store.setUpdateLoading(true);
      const [, failure] = await toResultPair(publication.execute({ gameId: store.game()!.id }));
      store.setUpdateLoading(false);
      if (failure) return hooks.onError(failure);
      store.patchGame({ isPublished: true, launchDate: new Date().toISOString() });
      hooks.onSuccess();
    },

    async featureGame({ onError }: Pick<Hooks, 'onError'>): Promise<void> {
      const [, failure] = await toResultPair(featuring.execute({ gameId: store.game()!.id }));
      if (failure) onError(failure);
      else store.patchGame({ isFeatured: true });
    },

    async removeFeatureGame({ onError }: Pick<Hooks, 'onError'>): Promise<void> {
      const [, failure] = await toResultPair(unfeaturing.execute({ gameId: store.game()!.id }));
      if (failure) onError(failure);
      else store.patchGame({ isFeatured: false });
    },

    /** Asks the staff to look at a banned game again. */
    async sendRevalidation(hooks: Hooks): Promise<void> {
      const { id, banInfo } = store.game()!;
      store.setUpdateLoading(true);
      const [, failure] = await toResultPair(revalidation.execute({ gameId: id }));
      store.setUpdateLoading(false);
      if (failure) return hooks.onError(failure);
      store.patchGame({ banInfo: banInfo && { ...banInfo, revalidationSent: true } });
      hooks.onSuccess();
    },

    async unbanGame(hooks: Hooks): Promise<void> {
      const [, failure] = await toResultPair(unban.execute({ gameId: store.game()!.id }));
      if (failure) return hooks.onError(failure);
      store.patchGame({ banInfo: null });
      hooks.onSuccess();
    },

    async removeJamSubmission(hooks: Hooks): Promise<void> {
      const { id, jam } = store.game()!;
      const submission = { jamId: jam!.id, gameId: id, isPendingGame: store.isPendingGame() };
      const [, failure] = await toResultPair(withdrawal.execute(submission));
      if (failure) return hooks.onError(failure);
      store.patchGame({ jam: undefined });
      hooks.onSuccess();
    },
  };
}
