import type { Jam } from '@kernel/records/jam';

/** The phases of a jam, in the order in which it passes through them. */
export type JamStatus =
  'not-started' | 'started' | 'pre-votings' | 'in-votings' | 'waiting-for-finish' | 'finished';

type DateTexts = Pick<Jam, 'startDate' | 'endDate' | 'votingStart' | 'votingEnd'>;

/** The dates of a jam as instants; absent while the hosts have not set them. */
export interface JamDates {
  readonly rawStartDate?: Date;
  readonly rawEndDate?: Date;
  readonly rawVotationStart?: Date;
  readonly rawVotationEnd?: Date;
}

const parse = (date: string | null | undefined) => (date ? new Date(date) : undefined);

export const withDates = <Dated extends DateTexts>(jam: Dated): Dated & JamDates => ({
  ...jam,
  rawStartDate: parse(jam.startDate),
  rawEndDate: parse(jam.endDate),
  rawVotationStart: parse(jam.votingStart),
  rawVotationEnd: parse(jam.votingEnd),
});

/** Adds the phase that the jam is in at that time. Where several rules hold, the last one counts. */
export function deriveJamStatus<Kept extends DateTexts & Pick<Jam, 'votingType' | 'finished'>>(
  record: Kept,
  now: Date,
): Kept & JamDates & { readonly status: JamStatus } {
  const jam = withDates(record);
  const hasPassed = (date: Date | undefined) => date !== undefined && date < now;
  const hasVoting = jam.votingType !== 'none';
  const hasEnded = hasPassed(jam.rawEndDate);

  let status: JamStatus = 'not-started';
  if (hasPassed(jam.rawStartDate)) status = 'started';
  if (hasEnded && hasVoting) status = 'pre-votings';
  if (hasPassed(jam.rawVotationStart)) status = 'in-votings';
  if (hasPassed(jam.rawVotationEnd) || (hasEnded && !hasVoting)) status = 'waiting-for-finish';
  if (jam.finished) status = 'finished';
  return { ...jam, status };
}
