const BADGES = ['assets/low.svg', 'assets/medium.svg', 'assets/high.svg'] as const;

/** The picture for a game's votes. The best one takes more than 15 of them. */
export function getBadge(positive: number, negative: number): string {
  const votes = positive + negative;
  const share = (positive / votes) * 100;
  if (share >= 95 && votes > 15) return BADGES[2];
  return share >= 50 ? BADGES[1] : BADGES[0];
}
