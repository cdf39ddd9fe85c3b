/*
 * Lets signed-in users join and leave jams and enter or withdraw games, and holds the table of
 * those entries. Joining writes a row of `jamParticipants` that is either accepted at once or left
 * waiting for the hosts. Entering a game takes three steps inside one transaction: the check of
 * the entry, the check that the game is suitable, and the entering itself, so a refusal on the way
 * leaves nothing half done. The readers of game references are shared with the routes for
 * selection and voting.
 */
import { isStaff, signedIn } from '../../frame/caller.ts';
import { badRequest, forbidden } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import type { Resource } from '../../frame/resource.ts';
import { approvedNumber } from '../../games/pending-game.ts';
import { checkEntry, enterGame } from '../../jams/admission.ts';
import { ENDED } from '../../jams/changes.ts';
import type { GameReference } from '../../jams/game-reference.ts';
import { existingJam, isTimeUp, relationTo, visibleJam } from '../../jams/jam.ts';
import { removeHost, removeParticipant } from '../../jams/people.ts';
import { listSubmissions, madeBy, submissionOf, suitableGames } from '../../jams/submissions.ts';

interface Of {
  readonly Params: { readonly jam: string };
}

/**
 * A number alone doesn't tell a game, as published and pending games are numbered in tables of
 * their own: 7 with the flag and 7 without it are two different games. It reads queries as well as
 * bodies.
 */
export const readGameReference = (fields: Fields): GameReference => ({
  gameId: fields.integer('gameId'),
  isPendingGame: fields.flag('isPendingGame'),
});

/** A game in a list that was sent: there its number is its `id`, and being published the rule. */
export const readListedGame = (entry: unknown): GameReference => {
  // `{ id: 7 }` becomes `{ gameId: 7, isPendingGame: false }`: the flag is read only if it was
  // sent. Whatever else the page sends along with the game is dropped.
  const game = new Fields(entry);
  return {
    gameId: game.integer('id'),
    isPendingGame: game.has('isPendingGame') && game.flag('isPendingGame'),
  };
};

/** For the options of a route that takes what a whole jam holds: all its answers, or its games. */
export const takesLongLists = { bodyLimit: 2 * 1024 * 1024 } as const;

/** Who takes part in jams, and with which games. */
const participation: Resource = {
  schema: [
    `CREATE TABLE jamSubmissions (
      id INTEGER PRIMARY KEY AUTOINCREMENT,
      jamId INTEGER NOT NULL REFERENCES jams (id) ON DELETE CASCADE,
      userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      gameId INTEGER UNIQUE REFERENCES games (id) ON DELETE CASCADE,
      pendingGameId INTEGER UNIQUE REFERENCES pendingGames (id) ON DELETE CASCADE,
      answers TEXT NOT NULL DEFAULT '[]',
      isSelected INTEGER NOT NULL DEFAULT 0,
      date TEXT NOT NULL,
      UNIQUE (jamId, userId),
      CHECK ((gameId IS NULL) <> (pendingGameId IS NULL))
    ) STRICT;
    CREATE INDEX jamSubmissionsOfUser ON jamSubmissions (userId);`,
    'ALTER TABLE jamSubmissions ADD COLUMN approvedFrom INTEGER;',
    // What games were called while they waited, `approvedGames` knows of all.
    `INSERT INTO approvedGames (pendingGameId, gameId)
       SELECT approvedFrom, gameId FROM jamSubmissions WHERE approvedFrom IS NOT NULL;
    ALTER TABLE jamSubmissions DROP COLUMN approvedFrom;`,
  ],

  routes(app, services) {
    const { database } = services;
    const user = { onRequest: signedIn };

    app.post<Of>('/api/jams/:jam/join', user, ({ params, body, account }) => {
      const jam = visibleJam(database, params.jam, account);
      const code = new Fields(body).optionalText('invitationCode', { max: 200 });
      if (jam.creatorId === account.id) {
        throw badRequest({ en: 'This is your own jam', es: 'Esta jam es tuya' });
      }
      if (jam.finished || jam.bannedSince || isTimeUp(jam)) {
        throw badRequest({
          en: 'Nobody can join this jam any more',
          es: 'Ya no se puede participar en esta jam',
        });
      }
      // In a private jam a missing code is no error: the user is entered as waiting until a host
      // accepts them. A wrong one is refused before anything is written. In a public jam the code
      // makes no difference.
      const isInvited = code !== undefined && code === jam.invitationCode;
      // Pages take this status as "wrong code".
      if (jam.isPrivate && code && !isInvited) throw forbidden('The invitation code is wrong');
      // Joining again keeps the row and its `joinDate`, and `isAccepted` can only rise: who waits
      // with 0 and comes back with the code gets 1, and who has 1 and comes back without it keeps
      // 1.
      database.transaction(() =>
        database.run(
          `INSERT INTO jamParticipants (jamId, userId, isAccepted, joinDate) VALUES (?, ?, ?, ?)
           ON CONFLICT DO UPDATE SET isAccepted = max(isAccepted, excluded.isAccepted)`,
          jam.id,
          account.id,
          !jam.isPrivate || isInvited || relationTo(database, jam, account).isHost,
          new Date().toISOString(),
        ),
      );
      return {};
    });

    app.delete<Of>('/api/jams/:jam/leave-jam', user, ({ params, account }) => {
      // Looked up without the account, unlike on joining, so leaving doesn't depend on what this
      // user may see of the jam.
      const jam = existingJam(database, params.jam);
      // What has been decided stays.
      if (jam.finished) throw badRequest(ENDED);
      // A user can be participant and host at once, and both roles go together or not at all.
      database.transaction(() => {
        removeParticipant(database, jam.id, account.id);
        removeHost(database, jam.id, account.id);
      });
      return {};
    });

    // Open to visitors who are not signed in. Pages below 1 are raised to 1, so 0 and -3 both show
    // the first one.
    app.get<Of>('/api/jams/:jam/submissions', ({ params, query, caller }) => {
      const fields = new Fields(query);
      return listSubmissions(services, visibleJam(database, params.jam, caller), {
        title: fields.optionalText('title', { max: 200 }) ?? '',
        page: Math.max(fields.optionalInteger('page') ?? 1, 1),
        limit: fields.optionalInteger('limit', { min: 1, max: 50 }) ?? 14,
      });
    });

    // The list offered here comes from the same function that decides in `submit-game`, so both go
    // by one rule.
    app.get<Of>('/api/jams/:jam/suitable-games', user, ({ params, account }) => ({
      games: suitableGames(database, visibleJam(database, params.jam, account), account),
    }));

    app.put<Of>('/api/jams/:jam/submit-game', { ...user, ...takesLongLists }, (request) => {
      const { params, body, account } = request;
      const jam = visibleJam(database, params.jam, account);
      const fields = new Fields(body);
      const chosen = readGameReference(fields);
      // It may have been approved since the page offered it.
      const approvedAs = chosen.isPendingGame && approvedNumber(database, chosen.gameId);
      // From here on only `game` counts. If pending game 12 was approved as 40 in the meantime, `{
      // 12, true }` becomes `{ 40, false }`; with the old reference it would not be found among
      // the suitable games.
      const game = approvedAs ? { gameId: approvedAs, isPendingGame: false } : chosen;
      const answers = fields.has('customJamFields') ? fields.list('customJamFields') : [];
      database.transaction(() => {
        // `questions` is `false` when the page didn't send the fields it showed, which is
        // something else than an empty list.
        checkEntry(database, jam, account, {
          answers,
          questions: fields.has('customFields') && fields.list('customFields'),
          lateCode: fields.optionalText('lateSubmissionCode'),
        });
        // Asked within the transaction, so the game is judged by the state in which it is then
        // entered. Number and kind must both match.
        const isSuitable = suitableGames(database, jam, account).some(
          ({ id, isPendingGame }) => id === game.gameId && isPendingGame === game.isPendingGame,
        );
        if (!isSuitable) {
          throw forbidden({
            en: 'This game is not suitable for the jam',
            es: 'Este juego no es válido para la jam',
          });
        }
        enterGame(services, jam, account, game, answers);
      });
      return {};
    });

    app.delete<Of>('/api/jams/:jam/remove-submission', user, ({ params, query, account }) => {
      const jam = existingJam(database, params.jam);
      const game = readGameReference(new Fields(query));
      const id = submissionOf(database, jam, game);
      const { isCreator, isHost } = relationTo(database, jam, account);
      const mayRemove = isCreator || isHost || isStaff(account) || madeBy(database, game, account);
      database.transaction(() => {
        // The right to remove is part of the query: the user who entered the game matches by
        // `userId`, and for creator, hosts, staff and makers of the game `mayRemove` opens the
        // condition. For others no row changes, which is what the refusal below goes by.
        const { changes } = database.run(
          'DELETE FROM jamSubmissions WHERE id = ? AND (userId = ? OR ?)',
          id,
          account.id,
          mayRemove,
        );
        if (!changes) throw forbidden('This is not your submission');
      });
      return {};
    });
  },
};

export default participation;
