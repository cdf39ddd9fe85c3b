/*
 * Lets hosts choose which entries of a jam stand out. `isSelected` is a rank and not a mere flag:
 * 0 means not chosen, and each newly chosen entry gets a number above all others of its jam, so
 * the order of choosing is kept.
 */
import { signedIn } from '../../frame/caller.ts';
import { Fields } from '../../frame/fields.ts';
import type { Resource } from '../../frame/resource.ts';
import { managedJam } from '../../jams/jam.ts';
import { findSubmission, listSubmissions, submissionOf } from '../../jams/submissions.ts';
import { readGameReference, readListedGame } from './participation.ts';

interface Of {
  readonly Params: { readonly jam: string };
}

/** The games that a jam's page shows first, as its hosts choose them. */
const jamSelection: Resource = {
  routes(app, services) {
    const { database } = services;
    const user = { onRequest: signedIn };

    app.get<Of>('/api/jams/:jam/submissions-selection', user, async ({ params, account }) => {
      const jam = managedJam(database, params.jam, account);
      const { submissions } = await listSubmissions(services, jam, { isSelected: true });
      return { selection: submissions };
    });

    app.post<Of>('/api/jams/:jam/add-game-selection', user, ({ params, body, account }) => {
      const jam = managedJam(database, params.jam, account);
      const chosen = new Fields(body).jsonList('games').map(readListedGame);
      // One that has left the jam since it was chosen doesn't keep the others out.
      const present = chosen.filter((game) => findSubmission(database, jam, game) !== undefined);
      // If none of the games is left in the jam, the full list goes on to `submissionOf`, rather
      // than an empty one that would pass as a success without doing anything.
      const games = (present.length ? present : chosen).map((game) =>
        submissionOf(database, jam, game),
      );
      database.transaction(() => {
        for (const submission of games) {
          // Run one by one, so each sees the number given before it: with 1 and 2 taken, two more
          // games get 3 and 4. Those already chosen keep their rank.
          database.run(
            `UPDATE jamSubmissions SET isSelected =
               (SELECT max(isSelected) + 1 FROM jamSubmissions WHERE jamId = ?)
             WHERE id = ? AND NOT isSelected`,
            jam.id,
            submission,
          );
        }
      });
      return {};
    });

    app.delete<Of>('/api/jams/:jam/remove-game-selection', user, ({ params, query, account }) => {
      const jam = managedJam(database, params.jam, account);
      const submission = submissionOf(database, jam, readGameReference(new Fields(query)));
      // The others keep their numbers: without 2, the ranks 1, 2, 3 become 1 and 3, and the next
      // game gets 4.
      database.transaction(() =>
        database.run('UPDATE jamSubmissions SET isSelected = 0 WHERE id = ?', submission),
      );
      return {};
    });
  },
};

export default jamSelection;
