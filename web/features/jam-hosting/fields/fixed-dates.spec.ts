/*
 * Runs isOpen over all dates of a jam in a given phase and expects the open ones in the order of
 * JAM_DATES.
 */
import type { JamStatus } from '@features/jams/index';
import { JAM_DATES, type JamDate, type StoredJam, isOpen } from './fixed-dates';

// In 'waiting-for-finish' the vote decides: 'none' opens both voting dates again, 'rating' opens
// nothing.
it.each<[JamStatus, StoredJam['votingType'], JamDate[]]>([
  ['not-started', 'rating', ['startDate', 'endDate', 'votingStart', 'votingEnd']],
  ['started', 'rating', ['endDate', 'votingStart', 'votingEnd']],
  ['pre-votings', 'rating', ['votingStart', 'votingEnd']],
  ['in-votings', 'rating', ['votingEnd']],
  ['waiting-for-finish', 'rating', []],
  ['waiting-for-finish', 'none', ['votingStart', 'votingEnd']],
  ['finished', 'none', []],
])('a jam that is "%s" with the vote "%s" can still change %j', (status, votingType, open) => {
  // The cast will do, since isOpen reads only these two properties.
  const jam = { status, votingType } as StoredJam;
  expect(JAM_DATES.filter((date) => isOpen(date, jam))).toEqual(open);
});
