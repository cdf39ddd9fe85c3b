/*
 * Takes votes for the games of a jam, shows its places and lets hosts end it and settle ties. A
 * vote passes the check of the voter and the reading of its stars before it is stored, once for
 * each user and entry. Results are lists of places, each a list of submission ids, kept as JSON in
 * the jam. They can be rearranged only after the jam has been finished, while the preview shows
 * hosts the places beforehand.
 */
import { isDeepStrictEqual } from 'node:util';
import type { Account } from '../../accounts/account.ts';
import { mustBeVerified, signedIn } from '../../frame/caller.ts';
import { badRequest, forbidden } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import type { Resource } from '../../frame/resource.ts';
import { finishJam } from '../../jams/finish.ts';
import { hostedJam, isOver, isVoting, relationTo, visibleJam, type Jam } from '../../jams/jam.ts';
import { placesOf, withHidden, withResults } from '../../jams/results.ts';
import { listPlaces, submissionOf } from '../../jams/submissions.ts';
import { readGameReference, readListedGame, takesLongLists } from './participation.ts';

interface Of {
  readonly Params: { readonly jam: string };
}

/**
 * Counted from 0 in halves, which makes eleven possible values.
 */
const MAX_STARS = 5;

/**
 * One number of stars, in halves, for each category. Hosts may have changed the voting just before
 * it began: whoever names the categories that the stars are for gives them to no others.
 */
function readRatings(jam: Jam, fields: Fields): string | null {
  const isRating = jam.votingType === 'rating';
  // Empty for other kinds of voting, so a page that still names categories there is found to be
  // outdated.
  const categories = isRating ? (JSON.parse(jam.votingCategories) as string[]) : [];
  // Stars are matched to categories by position, so the order counts too: a vote sent for
  // `["Art","Fun"]` is refused once the jam has `["Fun","Art"]`. A page that names no categories
  // is outdated only if the jam now wants stars and it sent none.
  const isOutdated = fields.has('categories')
    ? !isDeepStrictEqual(fields.jsonList('categories'), categories)
    : isRating && !fields.has('vote');
  if (isOutdated) {
    throw forbidden({
      en: 'The hosts have just changed this voting. Look at your vote again and send it once more.',
      es: 'Los anfitriones acaban de cambiar esta votación. Revisa tu voto y vuelve a enviarlo.',
    });
  }
  // Other kinds of voting store no stars: the row itself is the vote.
  if (!isRating) return null;
  const ratings = fields.jsonList('vote');
  // Doubling finds the halves: 3.5 gives 7 and passes, 3.3 gives 6.6 and fails. Strings and `null`
  // already fail on their type.
  const isStars = (value: unknown) =>
    typeof value === 'number' && value >= 0 && value <= MAX_STARS && Number.isInteger(value * 2);
  if (ratings.length !== categories.length || !ratings.every(isStars)) {
    throw forbidden('vote must have a number of stars for each category');
  }
  return JSON.stringify(ratings);
}

/** Votes for the games of jams, and what comes of them. */
const voting: Resource = {
  schema: [
    `CREATE TABLE jamVotes (
      submissionId INTEGER NOT NULL REFERENCES jamSubmissions (id) ON DELETE CASCADE,
      userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      ratings TEXT,
      PRIMARY KEY (submissionId, userId)
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX jamVotesOfUser ON jamVotes (userId);`,
  ],

  routes(app, services) {
    const { database } = services;
    const user = { onRequest: signedIn };

    // Throws unless this account may vote now, so it has to run before anything is written.
    function checkVoter(jam: Jam, account: Account): void {
      if (!isVoting(jam)) {
        throw forbidden({
          en: 'This jam takes no votes now',
          es: 'Esta jam no acepta votos ahora',
        });
      }
      mustBeVerified(account);
      const { isCreator, isAccepted, isHost } = relationTo(database, jam, account);
      // The scope of the jam picks one of the three answers: with `hosts`, an accepted participant
      // who is no host gets `false`. The creator may vote whatever the scope is.
      const mayVote = { all: true, participants: isAccepted, hosts: isHost }[jam.votingScope];
      if (!mayVote && !isCreator) {
        throw forbidden({ en: 'You can not vote in this jam', es: 'No puedes votar en esta jam' });
      }
    }

    // Votes know only their submission, so the jam is reached through the join. Both tables have a
    // `userId`, and the voter's is the one meant. The votes for an entry are deleted along with
    // it, which gives them back to their voters.
    const votesSent = (jam: Jam, { id }: Account) =>
      database.get<{ count: number }>(
        `SELECT COUNT(*) AS count FROM jamVotes JOIN jamSubmissions s ON s.id = submissionId
         WHERE jamId = ? AND jamVotes.userId = ?`,
        jam.id,
        id,
      )!.count;

    app.post<Of>('/api/jams/:jam/vote-game', user, ({ params, body, account }) => {
      const jam = visibleJam(database, params.jam, account);
      checkVoter(jam, account);
      const fields = new Fields(body);
      const submission = submissionOf(database, jam, readGameReference(fields));
      const ratings = readRatings(jam, fields);
      database.transaction(() => {
        // The primary key allows one vote for each user and entry. A second one changes no row and
        // leaves the first as it was, so a vote can't be altered by sending it again.
        const { changes } = database.run(
          'INSERT OR IGNORE INTO jamVotes (submissionId, userId, ratings) VALUES (?, ?, ?)',
          submission,
          account.id,
          ratings,
        );
        // Pages take this status as "already voted".
        if (!changes) throw badRequest('You already voted this game');
        // Counted after the insert, so the new vote is included. With `maxWinners` at 3, the third
        // vote counts 3 and stays, while the fourth counts 4 and throws, which takes its row back
        // with the transaction.
        if (jam.votingType === 'single' && votesSent(jam, account) > jam.maxWinners) {
          throw forbidden({ en: 'You have no votes left', es: 'No te quedan votos' });
        }
      });
      return {};
    });

    app.get<Of>('/api/jams/:jam/winners', async ({ params, caller }) => {
      const jam = visibleJam(database, params.jam, caller);
      return { winners: await listPlaces(services, jam, placesOf(database, jam)) };
    });

    app.get<Of>('/api/jams/:jam/results-preview', user, async ({ params, account }) => {
      const jam = hostedJam(database, params.jam, account);
      // The places come from what `withResults` makes of the jam, while the winners above are read
      // from the jam as it stands.
      const places = placesOf(database, withResults(database, jam));
      return { resultsPreview: await listPlaces(services, jam, places) };
    });

    app.put<Of>('/api/jams/:jam/finish-jam-manual', user, ({ params, account }) => {
      const jam = hostedJam(database, params.jam, account);
      // Another host may have been faster.
      if (jam.finished) return {};
      if (!isOver(jam)) {
        throw badRequest({ en: 'This jam still goes on', es: 'Esta jam todavía no ha terminado' });
      }
      finishJam(services, jam);
      return {};
    });

    // Hosts break ties: what they send must be games of the jam, each on one place.
    // Sent with all that the page knows of each game, and hundreds may share a place.
    app.put<Of>('/api/jams/:jam/update-results', { ...user, ...takesLongLists }, (request) => {
      const { params, body, account } = request;
      const jam = hostedJam(database, params.jam, account);
      if (!jam.finished) {
        throw forbidden({
          en: 'This jam has not ended yet',
          es: 'Esta jam todavía no ha terminado',
        });
      }
      // `[[{ id: 7 }], [{ id: 9 }, { id: 4 }]]` puts game 7 first and lets 9 and 4 share the
      // second place. Each game is turned into the id of its submission to this very jam.
      const places = new Fields(body).jsonList('newResults').map((place) => {
        if (!Array.isArray(place)) throw badRequest('newResults must hold lists of games');
        return place.map((game) => submissionOf(database, jam, readListedGame(game)));
      });
      const all = places.flat();
      // Hosts may have changed the number of winners since the jam ended with these.
      const most = Math.max(jam.maxWinners, placesOf(database, jam).length);
      // If a jam ended with 3 places and `maxWinners` was lowered to 1 since, 3 places are still
      // taken. A game on two places makes the set smaller than the list.
      if (places.length > most || new Set(all).size < all.length) {
        throw badRequest('newResults must hold each game once');
      }
      database.transaction(() => {
        // What is stored and what the notifications are judged by is this one list, not the places
        // as they were sent. The notifications know the jam by its `url`, the table by its number.
        const results = withHidden(database, jam, places);
        database.run('UPDATE jams SET results = ? WHERE id = ?', JSON.stringify(results), jam.id);
        // Who shared a place and lost it was told of a win.
        database.run(
          `DELETE FROM notifications
           WHERE type = 'jamWinner' AND details ->> '$.jamId' = ? AND userId NOT IN (
             SELECT userId FROM jamSubmissions WHERE id IN (SELECT value FROM json_each(?))
           )`,
          jam.url,
          JSON.stringify(results.flat()),
        );
      });
      return {};
    });
  },
};

export default voting;
