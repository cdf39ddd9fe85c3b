/*
 * Tries the badge's borders: 95% of 20 votes, only 15 votes, 50%, 49%.
 */
import { getBadge } from './score-badge';

it.each([
  [19, 1, 'high'],
  [15, 0, 'medium'],
  [1, 1, 'medium'],
  [49, 51, 'low'],
])('%i votes for and %i against a game make the badge "%s"', (positive, negative, badge) => {
  expect(getBadge(positive, negative)).toBe(`assets/${badge}.svg`);
});
