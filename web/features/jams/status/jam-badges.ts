/*
 * Turns the parsed dates of a jam into short badges. A finished jam gets a single badge, whatever
 * its dates say. For the others a table pairs each icon with a condition and a function for the
 * text; the rows whose condition holds become badges, in the order of the table.
 */
import { TimeAgoPipe } from '@kernel/pipes/time-ago.pipe';
import type { Jam } from '@kernel/records/jam';
import type { JamDates } from './derive-jam-status';

/**
 * jamBadges reads only the raw dates, so a jam has to pass through withDates first. Without them
 * an unfinished jam gets no badge.
 */
export type ListedJam = Jam & JamDates;

export interface JamBadge {
  readonly icon: 'clock' | 'pause' | 'check';
  readonly text: string;
}

/** How far a jam has come, in a few words. With odd dates there may be several badges, or none. */
export function jamBadges(
  jam: ListedJam,
  now: Date,
  locale: string,
  /** A jam without voting may still carry dates for it. */
  { showsUnusedVoting = false } = {},
): JamBadge[] {
  if (jam.finished) return [{ icon: 'check', text: $localize`:@@jams.badge.finished:Finished` }];

  const { rawStartDate: start, rawEndDate: end } = jam;
  const { rawVotationStart: votingStart, rawVotationEnd: votingEnd } = jam;
  // Both comparisons are strict, and a date that is not set is neither over nor ahead. A date
  // equal to now is neither as well.
  const isOver = (date: Date | undefined) => date !== undefined && date < now;
  const isAhead = (date: Date | undefined) => date !== undefined && date > now;
  const hasVoting = jam.votingType !== 'none';
  // The date is asserted to exist because each text that uses it belongs to a row whose condition
  // has found that same date ahead.
  const time = (date: Date | undefined) => new TimeAgoPipe().transform(date!, locale);

  // The conditions are checked independently. A jam whose start and voting start have passed, with
  // neither end set, matches two rows and shows "In progress" and "Voting in progress". The texts
  // are functions so that time runs only for rows that are shown, never for a missing date.
  const badges: [JamBadge['icon'], boolean, () => string][] = [
    ['clock', isAhead(start), () => $localize`:@@jams.badge.starts:Starts ${time(start)}:time:`],
    ['clock', !end && isOver(start), () => $localize`:@@jams.badge.running:In progress`],
    [
      'clock',
      isAhead(end) && isOver(start),
      () => $localize`:@@jams.badge.ends:Ends ${time(end)}:time:`,
    ],
    [
      'clock',
      (hasVoting || showsUnusedVoting) && isOver(end) && isAhead(votingStart),
      () => $localize`:@@jams.badge.votingStarts:Voting starts ${time(votingStart)}:time:`,
    ],
    [
      'clock',
      (hasVoting || showsUnusedVoting) && isAhead(votingEnd) && isOver(votingStart),
      () => $localize`:@@jams.badge.votingEnds:Voting ends ${time(votingEnd)}:time:`,
    ],
    [
      'clock',
      !votingEnd && isOver(votingStart),
      () => $localize`:@@jams.badge.voting:Voting in progress`,
    ],
    [
      'pause',
      !votingStart && hasVoting && isOver(end),
      () => $localize`:@@jams.badge.beforeVoting:Paused until voting`,
    ],
    [
      'pause',
      isOver(hasVoting ? votingEnd : end),
      () => $localize`:@@jams.badge.beforeEnd:Paused until end`,
    ],
  ];
  return badges.filter(([, isShown]) => isShown).map(([icon, , text]) => ({ icon, text: text() }));
}
