import type { JamStatus } from '@features/jams/index';
import type { Jam } from '@kernel/records/jam';

export const JAM_DATES = ['startDate', 'endDate', 'votingStart', 'votingEnd'] as const;
export type JamDate = (typeof JAM_DATES)[number];

/** A jam as it is stored, in the phase that it was in when it was loaded. */
export type StoredJam = Jam & { readonly status: JamStatus };

/** The last phase in which hosts can change a date. */
const LAST_PHASE: Readonly<Record<JamDate, JamStatus>> = {
  startDate: 'not-started',
  endDate: 'started',
  votingStart: 'pre-votings',
  votingEnd: 'in-votings',
};

const PHASES: readonly JamStatus[] = ['not-started', 'started', 'pre-votings', 'in-votings'];

/** Whether hosts can still change the date; one without a jam is new. */
export function isOpen(date: JamDate, jam: StoredJam | undefined): boolean {
  if (!jam) return true;
  const { status, votingType } = jam;
  // A jam that was to end without a vote may still get one.
  const isVotingAhead = status === 'waiting-for-finish' && votingType === 'none';
  if (isVotingAhead) return date === 'votingStart' || date === 'votingEnd';
  const phase = PHASES.indexOf(status);
  return phase >= 0 && phase <= PHASES.indexOf(LAST_PHASE[date]);
}
