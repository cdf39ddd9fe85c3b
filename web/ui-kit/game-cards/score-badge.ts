import type { GameScore } from '@kernel/records/game';

const BADGES = ['assets/low.svg', 'assets/medium.svg', 'assets/high.svg'] as const;

/** A few votes do not make a game one of the best. */
const VOTES_FOR_THE_BEST = 15;

export function getBadge({ positive, negative, total }: GameScore): string {
  const index = Math.trunc(total / 47.5);
  return BADGES[positive + negative < VOTES_FOR_THE_BEST ? Math.min(index, 1) : index]!;
}
