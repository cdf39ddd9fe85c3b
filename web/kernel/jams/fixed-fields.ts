import type { JamField } from './jam-fields.ts';

/** What votes rest on; the time for games is over by then. */
const VOTE = [
  'votingType',
  'votingScope',
  'votingCategories',
  'startDate',
  'endDate',
  'votingStart',
] as const satisfies JamField[];

/** What winners rest on. */
const RESULTS = [
  ...VOTE,
  'votingEnd',
  'maxWinners',
  'hiddenVotes',
  'customFields',
] as const satisfies JamField[];

interface Moment {
  readonly finished: unknown;
  readonly votingStart?: string | null;
}

/** What hosts can no longer change once the voting has begun, and after the end. */
export function fixedFields({
  finished,
  votingStart,
}: Moment): readonly (typeof RESULTS)[number][] {
  if (finished) return RESULTS;
  return votingStart && Date.parse(votingStart) < Date.now() ? VOTE : [];
}
