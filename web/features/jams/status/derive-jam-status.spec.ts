/*
 * Checks deriveJamStatus at one fixed instant. Each row names the expected phase and the fields
 * laid over a default jam, which has voting and is not finished. The parsed start date is compared
 * in every row as well.
 */
import type { Jam } from '@kernel/records/jam';
import { deriveJamStatus } from './derive-jam-status';

const NOW = new Date('2030-06-15T12:00:00Z');
/**
 * With its offset this is 11:59:59 in UTC, one second before NOW, although as plain text it would
 * sort after it.
 */
const PAST = '2030-06-15T13:59:59+02:00';
const FUTURE = '2030-06-15T12:00:01Z';

it.each<[string, Partial<Jam>]>([
  ['not-started', {}],
  ['not-started', { startDate: '2030-06-15T12:00:00Z', endDate: '' }],
  ['started', { startDate: PAST, endDate: FUTURE }],
  ['pre-votings', { startDate: PAST, endDate: PAST }],
  ['waiting-for-finish', { startDate: PAST, endDate: PAST, votingType: 'none' }],
  ['in-votings', { endDate: FUTURE, votingStart: PAST, votingType: 'none' }],
  ['waiting-for-finish', { votingEnd: PAST }],
  ['finished', { startDate: FUTURE, finished: true }],
])('a jam is "%s" with %j', (status, changes) => {
  const jam = { votingType: 'rating', finished: false, ...changes } as Jam;
  const derived = deriveJamStatus(jam, NOW);
  expect(derived.status).toBe(status);
  expect(derived.rawStartDate?.getTime()).toBe(
    jam.startDate ? Date.parse(jam.startDate) : undefined,
  );
});
