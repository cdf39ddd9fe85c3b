/*
 * Fills the database with the sample jams and everything that hangs on them. The pictures come
 * first, in an asynchronous step whose awaited result is handed to the synchronous inserts and
 * matched by position. For each jam the row itself goes in before hosts, participants, submissions
 * and votes, because they refer to its id. A finished jam gets its results last, computed from the
 * rows just stored.
 */
import type { Database } from '../data/database.ts';
import { insertRow } from '../data/rows.ts';
import type { Pictures } from '../data/pictures.ts';
import type { Jam } from '../jams/jam.ts';
import { BANNER, ICON } from '../jams/pictures.ts';
import { withResults } from '../jams/results.ts';
import { paintBanner, paintIcon } from './emblems.ts';
import { JAMS } from './jams.ts';
import { addressWord, type Known } from './known.ts';
import { inDays } from './moments.ts';
import type { Person } from './people.ts';

/** Draws the jams' pictures and keeps them; answers with their names, jam by jam. */
export const addJamPictures = (pictures: Pictures) =>
  Promise.all(
    JAMS.map(async (jam) => {
      // Both pictures are painted before either is saved.
      const [banner, icon] = await Promise.all([paintBanner(jam), paintIcon(jam)]);
      return {
        banner: await pictures.save('jams', banner, BANNER),
        icon: await pictures.save('jams', icon, ICON),
      };
    }),
  );

export function addJams(
  database: Database,
  pictures: Awaited<ReturnType<typeof addJamPictures>>,
  { people, games }: Known,
): void {
  // Ids of the jams inserted so far, by name. A later edition finds its predecessor here, so the
  // earlier jam must come first in the list; otherwise the link silently becomes null.
  const jamIds = new Map<string, number>();
  for (const [index, jam] of JAMS.entries()) {
    const jamId = insertRow(database, 'jams', {
      ...pictures[index],
      url: addressWord(jam.name),
      creatorId: people[jam.creator],
      name: jam.name,
      description: jam.description,
      text: jam.text,
      primaryColor: jam.primaryColor,
      secondaryColor: jam.secondaryColor,
      tags: JSON.stringify(jam.tags),
      startDate: inDays(jam.start),
      endDate: inDays(jam.end),
      votingStart: inDays(jam.votingStart),
      votingEnd: inDays(jam.votingEnd),
      votingType: jam.votingType,
      votingScope: 'all',
      votingCategories: JSON.stringify(jam.votingCategories ?? []),
      customFields: JSON.stringify(jam.customFields ?? []),
      automaticFinish: 1,
      finished: jam.isFinished ? 1 : 0,
      editionOf: jamIds.get(jam.editionOf ?? '') ?? null,
    });
    jamIds.set(jam.name, jamId);
    for (const host of jam.hosts) insertRow(database, 'jamHosts', { jamId, userId: people[host] });

    // Nobody may have joined in the future. A jam that starts on day 8 gets -1, while one that
    // started on day -210 keeps -210.
    const joinDate = inDays(Math.min(jam.start, -1))!;
    const entrants = jam.submissions.map(({ game }) => games.get(game)!.developer);
    // Makers of submitted games take part without being listed. The set gives one row per person,
    // even to somebody who is listed as well or handed in two games.
    for (const person of new Set([...jam.participants, ...entrants])) {
      insertRow(database, 'jamParticipants', {
        jamId,
        userId: people[person],
        isAccepted: 1,
        joinDate,
      });
    }
    for (const { game, answers = [], votes = {} } of jam.submissions) {
      // A title that is not among the known games fails here, or already when the entrants are
      // gathered.
      const { id, developer } = games.get(game)!;
      const submissionId = insertRow(database, 'jamSubmissions', {
        jamId,
        userId: people[developer],
        gameId: id,
        answers: JSON.stringify(answers),
        isSelected: jam.selection?.includes(game) ? 1 : 0,
        date: joinDate,
      });
      for (const [voter, stars] of Object.entries(votes)) {
        insertRow(database, 'jamVotes', {
          submissionId,
          userId: people[voter as Person],
          ratings: stars.length ? JSON.stringify(stars) : null,
        });
      }
    }
    // Jams that are still open, or whose votes are still coming in, get no results.
    if (!jam.isFinished) continue;
    // Reads the row back because the results are worked out from a stored jam. This has to come
    // after the loop over the submissions, or their votes would be missing.
    const ended = database.get<Jam>('SELECT * FROM jams WHERE id = ?', jamId)!;
    const { results } = withResults(database, ended);
    database.run('UPDATE jams SET results = ? WHERE id = ?', results, jamId);
  }
}
