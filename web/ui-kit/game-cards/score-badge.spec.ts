/*
 * Pins both edges of the badges: the score of 95 and the fifteenth vote.
 */
import { getBadge } from './score-badge';

it.each([
  [47.4, 200, 'low'],
  [94.9, 200, 'medium'],
  [95, 200, 'high'],
  [100, 14, 'medium'],
  [100, 15, 'high'],
])('a score of %d from %d votes earns the %s badge', (total, positive, badge) => {
  expect(getBadge({ positive, negative: 0, total })).toBe(`assets/${badge}.svg`);
});
