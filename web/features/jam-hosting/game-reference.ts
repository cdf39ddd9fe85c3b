import type { JamSubmission } from '@kernel/records/jam';

/** The numbers of published games and of those in waiting overlap. */
export const isSameGame =
  (game: Pick<JamSubmission, 'id' | 'isPendingGame'>) =>
  (other: Pick<JamSubmission, 'id' | 'isPendingGame'>): boolean =>
    game.id === other.id && Boolean(game.isPendingGame) === Boolean(other.isPendingGame);
