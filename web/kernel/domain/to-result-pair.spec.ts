/*
 * Checks that either outcome arrives as a pair, with undefined in the other place.
 */
import { toResultPair } from './to-result-pair';

it('toResultPair gives a failure to look at instead of raising it', async () => {
  const failure = new Error('offline');
  expect(await toResultPair(Promise.resolve(7))).toEqual([7, undefined]);
  expect(await toResultPair(Promise.reject(failure))).toEqual([undefined, failure]);
});
