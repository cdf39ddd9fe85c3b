import type { Database } from '../data/database.ts';
import type { Jam } from './jam.ts';

/** What a submission has got; `value` has the mean for each category of a rating jam. */
export interface Votes {
  readonly total: number;
  readonly value?: number[];
}

const mean = (numbers: readonly number[]) =>
  numbers.reduce((sum, number) => sum + number, 0) / numbers.length;

const rounded = (number: number) => Math.round(number * 100) / 100;

/** The votes of a jam by submission: of those given, or else of all. */
export function votesIn(
  database: Database,
  jam: Jam,
  submissions?: readonly number[],
): Map<number, Votes> {
  const categories = JSON.parse(jam.votingCategories) as string[];
  const rows = database.all<{ submissionId: number; ratings: string | null }>(
    `SELECT submissionId, ratings FROM jamVotes
     JOIN jamSubmissions ON jamSubmissions.id = submissionId WHERE jamId = ?
     ${submissions ? 'AND submissionId IN (SELECT value FROM json_each(?))' : ''}`,
    jam.id,
    ...(submissions ? [JSON.stringify(submissions)] : []),
  );
  return new Map(
    [...Map.groupBy(rows, ({ submissionId }) => submissionId)].map(([submission, votes]) => {
      const total = votes.length;
      if (jam.votingType !== 'rating') return [submission, { total }];
      const ratings = votes.map((vote) => JSON.parse(vote.ratings ?? '[]') as number[]);
      const value = categories.map((_, index) =>
        rounded(mean(ratings.map((rating) => rating[index] ?? 0))),
      );
      return [submission, { total, value }];
    }),
  );
}

/**
 * The places that the votes give, first one first, each with the numbers of its submissions:
 * more than one is a tie. Nobody wins without a vote.
 */
export function rank(database: Database, jam: Jam): number[][] {
  if (jam.votingType === 'none') return [];
  const scored = [...votesIn(database, jam)].map(([submission, { total, value }]) => ({
    submission,
    score: value ? rounded(mean(value)) : total,
  }));
  return [...Map.groupBy(scored, ({ score }) => score)]
    .sort(([one], [other]) => other - one)
    .slice(0, jam.maxWinners)
    .map(([, tied]) => tied.map(({ submission }) => submission).sort((a, b) => a - b));
}
