import type { Database } from '../data/database.ts';
import type { ListedJam } from './jam.ts';

/** Stars by the place of their category; none for one that came after the vote. */
type Ratings = readonly (number | null)[];

/** What a submission has got; `value` has the mean for each category of a rating jam. */
export interface Votes {
  readonly total: number;
  readonly value?: Ratings;
}

/** Of those that there are, to two digits. */
function mean(ratings: Ratings): number | null {
  const numbers = ratings.filter((rating) => rating !== null);
  if (!numbers.length) return null;
  const sum = numbers.reduce((total, number) => total + number, 0);
  return Math.round((sum / numbers.length) * 100) / 100;
}

/** The votes of a jam by submission: of those given, or else of all. */
export function votesIn(
  database: Database,
  jam: ListedJam,
  submissions?: readonly number[],
): Map<number, Votes> {
  const categories = JSON.parse(jam.votingCategories) as string[];
  const rows = database.all<{ submissionId: number; total: number; ratings: string }>(
    // One row for each submission: a large jam has a hundred thousand votes.
    `SELECT submissionId, COUNT(*) AS total,
       '[' || group_concat(coalesce(ratings, '[]')) || ']' AS ratings
     FROM jamVotes JOIN jamSubmissions ON jamSubmissions.id = submissionId WHERE jamId = ?
     ${submissions ? 'AND submissionId IN (SELECT value FROM json_each(?))' : ''}
     GROUP BY submissionId`,
    jam.id,
    ...(submissions ? [JSON.stringify(submissions)] : []),
  );
  return new Map(
    rows.map(({ submissionId, total, ratings }) => {
      if (jam.votingType !== 'rating') return [submissionId, { total }];
      const votes = JSON.parse(ratings) as Ratings[];
      const value = categories.map((_, index) => mean(votes.map((stars) => stars[index] ?? null)));
      return [submissionId, { total, value }];
    }),
  );
}

/**
 * The places that the votes give, first one first, each with the numbers of its submissions:
 * more than one is a tie. Nobody wins without a vote.
 */
export function rank(database: Database, jam: ListedJam): number[][] {
  if (jam.votingType === 'none') return [];
  const scored = [...votesIn(database, jam)].map(([submission, { total, value }]) => ({
    submission,
    score: value ? (mean(value) ?? 0) : total,
  }));
  return [...Map.groupBy(scored, ({ score }) => score)]
    .sort(([one], [other]) => other - one)
    .map(([, tied]) => tied.map(({ submission }) => submission).sort((a, b) => a - b));
}
