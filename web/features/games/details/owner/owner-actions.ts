/*
 * Builds the store methods that publish, feature, unban or withdraw a game. Each one takes the id
 * from the current game, starts a use case and gives its promise to `change`, together with the
 * hooks and a patch that brings the shown game into line. The patches are written here and don't
 * come from the server's reply. A game has to be loaded before a method is called.
 */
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
import type { ShownGame } from '../game-details.state';

interface GamePage {
  readonly game: Signal<ShownGame | undefined>;
  readonly isPendingGame: Signal<boolean>;
  /**
   * The work has already started when it is passed in, while `apply` is a callback, so the patch
   * waits until it is called.
   */
  change(work: Promise<void>, hooks: Partial<Hooks>, apply: () => void): Promise<void>;
  patchGame(changes: Partial<ShownGame>): void;
}

/** Methods of the page's store: what developers and staff do with a game as a whole. */
export function ownerActions({ game, isPendingGame, change, patchGame }: GamePage) {
  // inject works only in an injection context, so the use cases are fetched while the store is
  // built and not later, inside a click.
  const publication = inject(PublishGameUseCase);
  const featuring = inject(FeatureGameUseCase);
  const unfeaturing = inject(RemoveFeatureGameUseCase);
  const revalidation = inject(SendRevalidationUseCase);
  const unban = inject(UnbanGameUseCase);
  const withdrawal = inject(RemoveJamSubmissionUseCase);

  return {
    publishGame: (hooks: Hooks) =>
      change(publication.execute({ gameId: game()!.id }), hooks, () =>
        patchGame({ isPublished: true, launchDate: new Date().toISOString() }),
      ),

    featureGame: (hooks: Pick<Hooks, 'onError'>) =>
      change(featuring.execute({ gameId: game()!.id }), hooks, () =>
        patchGame({ isFeatured: true }),
      ),

    removeFeatureGame: (hooks: Pick<Hooks, 'onError'>) =>
      change(unfeaturing.execute({ gameId: game()!.id }), hooks, () =>
        patchGame({ isFeatured: false }),
      ),

    /** Asks the staff to look at a banned game again. */
    sendRevalidation(hooks: Hooks): Promise<void> {
      const { id, banInfo } = game()!;
      // Copying banInfo gives readers a new object to notice. Without a ban, `&&` passes the empty
      // value on.
      return change(revalidation.execute({ gameId: id }), hooks, () =>
        patchGame({ banInfo: banInfo && { ...banInfo, revalidationSent: true } }),
      );
    },

    unbanGame: (hooks: Hooks) =>
      change(unban.execute({ gameId: game()!.id }), hooks, () => patchGame({ banInfo: null })),

    removeJamSubmission(hooks: Hooks): Promise<void> {
      const { id, jam } = game()!;
      // The game must be in a jam: without one this line throws before a request is sent.
      const submission = { jamId: jam!.id, gameId: id, isPendingGame: isPendingGame() };
      return change(withdrawal.execute(submission), hooks, () => patchGame({ jam: undefined }));
    },
  };
}
