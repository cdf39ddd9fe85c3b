/*
 * Defines the tables of jams with their later changes and serves the routes to list, show, restyle
 * and ban them. A route turns its parameter into a row with a lookup that also checks the caller,
 * reads the body, and then writes inside a transaction. Lists and the page of a jam first settle
 * the jams that are due, so that what they return is up to date even between two runs of the
 * chore. Banning, asking for another look and lifting the ban share the columns bannedSince,
 * banReason and revalidationSent. The types at the end tie the columns to the fields that the web
 * side knows.
 */
import type { NoneLeft } from '../../../web/kernel/domain/none-left.ts';
import type { JamField } from '../../../web/kernel/jams/jam-fields.ts';
import { JAM_SECTIONS } from '../../../web/kernel/styles/page-sections.ts';
import { findAccount } from '../../accounts/account.ts';
import { banMail } from '../../accounts/mails.ts';
import { readStyles } from '../../data/styles.ts';
import { onlyColours } from '../../data/columns.ts';
import { pageOf } from '../../data/page-of.ts';
import { changeRow } from '../../data/rows.ts';
import type { ColumnsOf } from '../../data/schema.ts';
import { signedIn, staff } from '../../frame/caller.ts';
import { badRequest } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import { sendList } from '../../frame/long-lists.ts';
import type { Resource } from '../../frame/resource.ts';
import { calendarRange, readJamsFilter } from '../../jams/filters.ts';
import { finishDueJams } from '../../jams/finish.ts';
import {
  hasPassed,
  LISTED,
  managedJam,
  relationTo,
  visibleJam,
  type Jam,
  type ListedJam,
} from '../../jams/jam.ts';
import { toBanInfo, toJam, toListedJam } from '../../jams/record.ts';
import { listSubmissions } from '../../jams/submissions.ts';
import { notify } from '../../notifications/notify.ts';
import { settleReport } from '../../reports/report.ts';

/**
 * The parameter stays text and goes unparsed to visibleJam or managedJam, because pages use a
 * jam's id as well as its url.
 */
interface Of {
  readonly Params: { readonly jam: string };
}

/**
 * The schema is a list of steps that build on each other, so a new column goes into a new step at
 * the end. Flags are integers because STRICT tables know no boolean, and dates are ISO texts that
 * compare in order of time. Deleting a user removes their jams and memberships, while deleting a
 * jam only clears editionOf in its later editions. The steps stay literal through `as const`, and
 * `satisfies` checks the shape without widening them; ColumnsOf reads the column names from that
 * text.
 */
const jams = {
  schema: [
    `CREATE TABLE jams (
      id INTEGER PRIMARY KEY AUTOINCREMENT,
      url TEXT NOT NULL UNIQUE,
      creatorId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      name TEXT NOT NULL,
      description TEXT NOT NULL,
      text TEXT NOT NULL,
      icon TEXT NOT NULL,
      banner TEXT NOT NULL,
      winnerTrophyImage TEXT,
      primaryColor TEXT NOT NULL,
      secondaryColor TEXT NOT NULL,
      tags TEXT NOT NULL DEFAULT '[]',
      timeZone TEXT NOT NULL DEFAULT 'UTC',
      startDate TEXT,
      endDate TEXT,
      votingStart TEXT,
      votingEnd TEXT,
      votingType TEXT NOT NULL,
      votingScope TEXT NOT NULL,
      votingCategories TEXT NOT NULL DEFAULT '[]',
      maxWinners INTEGER NOT NULL DEFAULT 3,
      hiddenVotes INTEGER NOT NULL DEFAULT 0,
      automaticFinish INTEGER NOT NULL DEFAULT 0,
      isPrivate INTEGER NOT NULL DEFAULT 0,
      finished INTEGER NOT NULL DEFAULT 0,
      invitationCode TEXT,
      lateSubmissionCode TEXT,
      customFields TEXT NOT NULL DEFAULT '[]',
      editionOf INTEGER REFERENCES jams (id) ON DELETE SET NULL,
      styles TEXT NOT NULL DEFAULT '{}',
      results TEXT NOT NULL DEFAULT '[]',
      bannedSince TEXT,
      banReason TEXT,
      revalidationSent INTEGER NOT NULL DEFAULT 0
    ) STRICT;
    CREATE INDEX jamsOfCreator ON jams (creatorId);
    CREATE TABLE jamHosts (
      jamId INTEGER NOT NULL REFERENCES jams (id) ON DELETE CASCADE,
      userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      PRIMARY KEY (jamId, userId)
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX jamsOfHost ON jamHosts (userId);
    CREATE TABLE jamParticipants (
      jamId INTEGER NOT NULL REFERENCES jams (id) ON DELETE CASCADE,
      userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      isAccepted INTEGER NOT NULL,
      joinDate TEXT NOT NULL,
      PRIMARY KEY (jamId, userId)
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX jamsOfParticipant ON jamParticipants (userId);`,
    onlyColours('jams'),
    // The long text comes last: to reach what stands behind it, all of it is read.
    `ALTER TABLE jams RENAME COLUMN text TO formerText;
    ALTER TABLE jams ADD COLUMN text TEXT NOT NULL DEFAULT '';
    UPDATE jams SET text = formerText;
    ALTER TABLE jams DROP COLUMN formerText;`,
    // Jams without a vote that still have dates of one would end by them.
    "UPDATE jams SET votingStart = NULL, votingEnd = NULL WHERE votingType = 'none';",
    'ALTER TABLE jams ADD COLUMN attempt TEXT;',
  ] as const,

  chore: finishDueJams,

  routes(app, services) {
    const { database, outbox, settings } = services;

    app.get('/api/jams', (request, reply) => {
      // Runs before the query, or a jam whose vote has just ended would be listed with the old
      // value of finished.
      finishDueJams(services);
      const { rows, totalItems } = pageOf<ListedJam>(database, request.query, {
        columns: LISTED,
        from: 'jams',
        ...readJamsFilter(new Fields(request.query)),
        limit: 9,
      });
      // Each may bring fifty long questions along.
      return sendList(reply, 'jams', rows, (jam) => toListedJam(database, jam), { totalItems });
    });

    // The inner query chooses fifty, the outer one puts them in order of start. A jam with 210
    // days left sorts as (0, 210) and one that ended 40 days ago as (1, 40), so the former comes
    // first. Without an end the start counts, and a jam without a start drops out, since a
    // comparison with NULL isn't true.
    app.get('/api/jams/jams-dates', () => ({
      jamsDates: database.all(
        // What runs or comes before what is over, and of both what is nearest to today.
        `SELECT id, name, icon, primaryColor, secondaryColor, startDate, endDate FROM (
           SELECT *, julianday(coalesce(endDate, startDate)) - julianday('now') AS daysLeft
           FROM jams
           WHERE bannedSince IS NULL AND coalesce(endDate, startDate) >= ? AND startDate <= ?
           ORDER BY daysLeft < 0, abs(daysLeft) LIMIT 50
         ) ORDER BY startDate, id`,
        ...calendarRange(),
      ),
    }));

    app.get('/api/jams/my-jams', { onRequest: signedIn }, ({ account }, reply) => {
      finishDueJams(services);
      // The single argument serves each ?1. Hosts keep seeing their banned jams, while
      // participants lose sight of them. Unfinished jams come first, among them those already
      // begun before those still to start, and then the latest start. The time is formatted like
      // the stored dates, because they are compared as text.
      const jams = database.all<ListedJam & { isHost: number; isWaiting: number }>(
        `SELECT ${LISTED}, creatorId = ?1 OR id IN (SELECT jamId FROM jamHosts WHERE userId = ?1)
           AS isHost,
           id IN (SELECT jamId FROM jamParticipants WHERE userId = ?1 AND NOT isAccepted) AS isWaiting
         FROM jams WHERE isHost OR (bannedSince IS NULL
           AND id IN (SELECT jamId FROM jamParticipants WHERE userId = ?1))
         ORDER BY finished, startDate > strftime('%Y-%m-%dT%H:%M:%fZ'), startDate DESC`,
        account.id,
      );
      // The two helper columns are split off, so toListedJam gets the row without them. A host who
      // also has a waiting membership isn't shown as waiting.
      return sendList(reply, 'jams', jams, ({ isHost, isWaiting, ...jam }) => ({
        jam: toListedJam(database, jam),
        isHost: Boolean(isHost),
        isWaiting: Boolean(isWaiting && !isHost),
      }));
    });

    // Lists the banned jams whose hosts have asked for another look. Banning again or lifting the
    // ban resets the flag and takes the jam off this list.
    app.get('/api/jams/revalidation', { onRequest: staff }, () => ({
      jams: database
        .all<Jam>('SELECT * FROM jams WHERE bannedSince IS NOT NULL AND revalidationSent')
        .map((jam) => ({ id: jam.id, name: jam.name, icon: jam.icon, banInfo: toBanInfo(jam) })),
    }));

    app.get<Of>('/api/jams/:jam', async ({ params, caller }) => {
      finishDueJams(services);
      // The row is loaded after the due jams are settled; the other way round the page could show
      // a finished jam as running. The caller goes on to toJam, since what the answer holds, such
      // as the invitation code, depends on the reader.
      const jam = visibleJam(database, params.jam, caller);
      const [recent, selection] = await Promise.all([
        listSubmissions(services, jam, { limit: 3 }),
        listSubmissions(services, jam, { isSelected: true }),
      ]);
      return {
        jam: toJam(database, jam, caller),
        recentSubmissions: recent.submissions,
        submissionsSelection: selection.submissions,
      };
    });

    app.get<Of>(
      '/api/jams/:jam/personal-data-about-jam',
      { onRequest: signedIn },
      ({ params, account }) => {
        const jam = visibleJam(database, params.jam, account);
        // A vote points to a submission, which holds either a game or a waiting one. The id alone
        // would be ambiguous, so isPendingGame goes along. The userId needs its table name because
        // submissions have one too, that of the developer and not of the voter.
        const votes = database.all<{
          gameId: number;
          isPendingGame: number;
          ratings: string | null;
        }>(
          `SELECT coalesce(gameId, pendingGameId) AS gameId, gameId IS NULL AS isPendingGame, ratings
           FROM jamVotes JOIN jamSubmissions s ON s.id = submissionId
           WHERE jamId = ? AND jamVotes.userId = ?`,
          jam.id,
          account.id,
        );
        // Single votes have no ratings, and spreading null adds nothing, so they come without the
        // categories key. Ratings are stored as JSON and parsed here.
        return {
          ...relationTo(database, jam, account),
          emailVerified: Boolean(account.isEmailVerified),
          votes: votes.map(({ gameId, isPendingGame, ratings }) => ({
            gameId,
            isPendingGame: Boolean(isPendingGame),
            ...(ratings && { categories: JSON.parse(ratings) as (number | null)[] }),
          })),
        };
      },
    );

    app.put<Of>(
      '/api/jams/:jam/update-styles',
      { onRequest: signedIn },
      ({ params, body, account }) => {
        // The right to manage comes before the styles are read, so a stranger gets 403 whatever
        // the body holds.
        const jam = managedJam(database, params.jam, account);
        const styles = readStyles(new Fields(body), JAM_SECTIONS);
        database.transaction(() =>
          database.run('UPDATE jams SET styles = ? WHERE id = ?', styles, jam.id),
        );
        return {};
      },
    );

    app.put<Of>('/api/jams/:jam/ban', { onRequest: staff }, ({ params, body, account }) => {
      // The lookup also finds a jam that is banned already, so a second ban succeeds and replaces
      // the reason.
      const jam = visibleJam(database, params.jam, account);
      const reason = new Fields(body).text('reason', { min: 1, max: 1000 });
      // The report, the ban and the notice to the creator are saved together or not at all. The
      // reason has been checked before, so a bad one stops the request without a write.
      database.transaction(() => {
        settleReport(database, 'jamsReports', new Fields(body));
        // With coalesce a jam banned three days ago keeps that date when it is banned again today.
        // The unban route compares the dates of the jam with it. An earlier request for another
        // look is dropped.
        database.run(
          // What ends during a ban gets time again, also when somebody has banned the jam once more.
          `UPDATE jams SET bannedSince = coalesce(bannedSince, ?), banReason = ?, revalidationSent = 0
           WHERE id = ?`,
          new Date().toISOString(),
          reason,
          jam.id,
        );
        // The field is called jamId but carries the url of the jam, whereas the link in the mail
        // below uses its id.
        notify(services, jam.creatorId, { type: 'jamBanned', jamId: jam.url, reason });
        // The foreign key on creatorId deletes a jam together with its creator, so the account
        // exists here.
        const creator = findAccount(database, jam.creatorId)!;
        const page = `${settings.server}/${creator.language}/jams/${jam.id}`;
        const mail = banMail(creator, jam.name, reason, page);
        // A mail can't be taken back, so it waits for the commit: if the transaction fails, nobody
        // is told of a ban that didn't happen.
        database.afterCommit(() => outbox.send(mail));
      });
      return {};
    });

    app.put<Of>('/api/jams/:jam/unban', { onRequest: staff }, ({ params, account }) => {
      const jam = visibleJam(database, params.jam, account);
      // What has ended while nobody could take part would be over for good: its hosts set it anew.
      const isMissed = (name: 'endDate' | 'votingStart' | 'votingEnd') =>
        !jam.finished && jam.bannedSince && hasPassed(jam[name]) && jam[name]! > jam.bannedSince;
      // Without an end, games can be handed in until the vote.
      const isCutOff = isMissed(jam.endDate ? 'endDate' : 'votingStart');
      // A vote that has only begun meanwhile goes on, unless games come first again.
      const isVoteAhead = isCutOff && isMissed('votingStart');
      // Spreading a false condition adds no key, so changeRow gets only the dates that have to go.
      // A vote that began before the ban and ended during it loses its end and keeps its start,
      // and so can go on until the hosts set a new one.
      database.transaction(() =>
        changeRow(database, 'jams', jam.id, {
          ...(isCutOff && { endDate: null }),
          ...(isVoteAhead && { votingStart: null }),
          ...((isVoteAhead || isMissed('votingEnd')) && { votingEnd: null }),
          bannedSince: null,
          banReason: null,
          revalidationSent: false,
        }),
      );
      return {};
    });

    app.put<Of>(
      '/api/jams/:jam/send-revalidation',
      { onRequest: signedIn },
      ({ params, account }) => {
        // Whoever can still see a banned jam may ask for it.
        const jam = visibleJam(database, params.jam, account);
        // Without this check a jam that isn't banned could carry the flag. Asking twice during a
        // ban changes nothing, as the flag is simply set to 1 again.
        if (!jam.bannedSince) {
          throw badRequest({ en: 'The jam is not banned', es: 'La jam no está baneada' });
        }
        database.transaction(() =>
          database.run('UPDATE jams SET revalidationSent = 1 WHERE id = ?', jam.id),
        );
        return {};
      },
    );
  },
} satisfies Resource;

/** Fields without a column: one step for each adds it, behind the others. */
type Missing = Exclude<JamField, ColumnsOf<'jams', typeof jams.schema>>;
// Checked by the compiler alone; at run time the line does nothing. Missing is the union of the
// fields that no schema step creates, so a field added on the web side without its column stops
// the type check here.
true satisfies NoneLeft<Missing>;

export default jams;
