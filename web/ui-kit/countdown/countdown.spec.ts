/*
 * Checks the split into units and its edge: 0 has not expired, -1 has.
 */
import { timeLeft } from './countdown.component';

it.each([
  [90_061_000, [1, 1, 1, 1, false]],
  [86_400_000, [1, 0, 0, 0, false]],
  [59_999, [0, 0, 0, 59, false]],
  [0, [0, 0, 0, 0, false]],
  [-1, [0, 0, 0, 0, true]],
])('%d ms leave %j', (milliseconds, left) => {
  expect(Object.values(timeLeft(milliseconds))).toEqual(left);
});
