/*
 * Checks which badge texts jamBadges gives in English for jams in different phases. Each row is
 * laid over an unfinished jam with voting, and withDates parses the dates first, as jamBadges
 * expects.
 */
import type { Jam } from '@kernel/records/jam';
import { withDates } from './derive-jam-status';
import { jamBadges } from './jam-badges';

const HOUR = 3_600_000;
const NOW = new Date();
/**
 * PAST is 2 hours 59 minutes ago and FUTURE 3 hours 1 minute ahead. The texts are made without
 * being given NOW, so the extra minute leaves room for the time that the tests take.
 */
const [PAST, FUTURE] = [-3, 3].map((hours) => new Date(+NOW + hours * HOUR + 60_000).toISOString());
const ENDED = { startDate: PAST, endDate: PAST };

it.each<[string[], Partial<Jam>]>([
  [['Starts in 3 hours'], { startDate: FUTURE }],
  [['In progress'], { startDate: PAST }],
  [['Ends in 3 hours'], { startDate: PAST, endDate: FUTURE }],
  [['Voting starts in 3 hours'], { ...ENDED, votingStart: FUTURE }],
  [['Voting ends in 3 hours'], { ...ENDED, votingStart: PAST, votingEnd: FUTURE }],
  [['In progress', 'Voting in progress'], { startDate: PAST, votingStart: PAST }],
  [['Paused until voting'], ENDED],
  [['Paused until end'], { ...ENDED, votingStart: PAST, votingEnd: PAST }],
  [['Paused until end'], { ...ENDED, votingType: 'none', votingStart: FUTURE }],
  [['Finished'], { startDate: FUTURE, finished: true }],
])('shows %j for %j', (texts, changes) => {
  const jam = withDates({ votingType: 'single', finished: false, ...changes } as Jam);
  expect(jamBadges(jam, NOW, 'en').map(({ text }) => text)).toEqual(texts);
});
