/*
 * Takes in new games as rows of `pendingGames`, and tells whether an address word is in use.
 * Handing in a game has three stages: the fields are read and checked, the pictures are saved, and
 * one transaction checks again what may have changed before it writes the game with its jam and
 * event entries. The request carries names and versions of the builds, not the builds themselves.
 * A repeated request replaces the row of the earlier one as long as no build has arrived for it,
 * and the files of the replaced row go last.
 */
import { MAX_WAITING_GAMES } from '../../../web/kernel/games/waiting-games.ts';
import { findAccount, type Account } from '../../accounts/account.ts';
import { PLATFORMS } from '../../bucket/builds.ts';
import { findUnheard, readAttempt } from '../../data/attempts.ts';
import { readAddressWord } from '../../data/address-word.ts';
import type { Database } from '../../data/database.ts';
import { insertRow, type Row } from '../../data/rows.ts';
import { mustBeVerified, signedIn, STAFF } from '../../frame/caller.ts';
import { badRequest } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import { takesFiles } from '../../frame/forms.ts';
import type { Resource } from '../../frame/resource.ts';
import type { Services } from '../../frame/services.ts';
import { eventWithKey } from '../../events/event-keys.ts';
import { checkAddress, isTaken } from '../../games/address.ts';
import { readChanges } from '../../games/changes.ts';
import { removePendingGameFiles } from '../../games/files.ts';
import { arrivedBuilds, type PendingGame } from '../../games/pending-game.ts';
import { saveCover, saveScreenshots } from '../../games/pictures.ts';
import { readArchiveName } from '../../games/upload-fields.ts';
import { checkEntry, enterGame, takesGames } from '../../jams/admission.ts';
import { visibleJam } from '../../jams/jam.ts';
import { findSubmission } from '../../jams/submissions.ts';
import { notify } from '../../notifications/notify.ts';

/**
 * The cover is demanded too, but later, when it is saved.
 */
const REQUIRED = [
  'title',
  'shortDescription',
  'description',
  'engine',
  'technologies',
  'requirements',
  'genres',
];

/** The archives that will follow, and their versions. */
function readBuilds(fields: Fields): Row {
  const builds = PLATFORMS.filter((platform) => fields.has(`${platform}FileName`));
  if (!builds.length) throw badRequest('At least one game file is required');
  // A platform `x` with a field `xFileName` yields the columns `xFile` and `xVersion`. A version
  // sent without a file name is ignored.
  return Object.fromEntries(
    builds.flatMap((platform) => [
      [`${platform}File`, readArchiveName(fields, `${platform}FileName`)],
      [`${platform}Version`, fields.text(`${platform}Version`, { min: 1, max: 60 })],
    ]),
  );
}

/**
 * Returns the ids as JSON text, `[]` if the field is missing. The limit is checked before the
 * developer is taken out: 21 ids are refused even if one is the developer's own, and 20 such ids
 * leave 19. An id that occurs twice stays twice.
 */
function readCollaborators(database: Database, fields: Fields, developerId: number): string {
  const ids = fields.has('collaborators') ? fields.jsonList('collaborators') : [];
  if (ids.length > 20) throw badRequest('Max game collaborators allowed are 20');
  if (!ids.every((id) => typeof id === 'number' && findAccount(database, id))) {
    throw badRequest('collaborators must hold numbers of users');
  }
  return JSON.stringify(ids.filter((id) => id !== developerId));
}

/** Refuses one more game of somebody for whom many wait already. Part of a transaction. */
function checkWaiting(database: Database, { id }: Account): void {
  // `COUNT` yields a row even where nothing matches, hence the `!`.
  const { waiting } = database.get<{ waiting: number }>(
    'SELECT COUNT(*) AS waiting FROM pendingGames WHERE developerId = ?',
    id,
  )!;
  if (waiting < MAX_WAITING_GAMES) return;
  throw badRequest({
    en: `${MAX_WAITING_GAMES} of your games wait for approval already. You can upload the next one once one of them has been approved or deleted.`,
    es: `Ya tienes ${MAX_WAITING_GAMES} juegos pendientes de aprobación. Podrás subir el siguiente cuando uno de ellos se apruebe o se elimine.`,
  });
}

function tellStaff(services: Services, developer: Account): void {
  for (const { id } of services.database.all<Account>(`SELECT * FROM users WHERE ${STAFF}`)) {
    notify(services, id, { type: 'gameUploaded', from: developer.id });
  }
}

/** How games come to be: they are handed in, and wait for approval from then on. */
const gameCreation: Resource = {
  routes(app, services) {
    const { database, builds, pictures } = services;
    const user = { onRequest: signedIn };

    // Looks among the account's own pending games, newest first, for one that an earlier sending
    // of the same form has left.
    const createdIn = (fields: Fields, { id }: Account) =>
      findUnheard<PendingGame>(
        database,
        'pendingGames',
        fields,
        'developerId = ? ORDER BY id DESC',
        id,
      );

    app.post('/api/pending-games/create', { ...user, ...takesFiles }, async ({ body, account }) => {
      mustBeVerified(account);
      const fields = new Fields(body);
      fields.demand(REQUIRED);
      // A function because the jam is looked up twice: now, and again in the transaction after the
      // pictures are saved.
      const findJam = () =>
        fields.has('jamId') ? visibleJam(database, fields.integer('jamId'), account) : undefined;
      // On a jam's last evening, the pictures may have to wait for those of all others.
      const isInTime = takesGames(findJam());
      // A missing field gives `false`. For the answers that becomes an empty list, whereas
      // `questions` stays `false`, so `checkEntry` can tell questions that were not sent from an
      // empty list.
      const read = (name: string) => fields.has(name) && fields.jsonList(name);
      const answers = read('customJamFields') || [];
      const questions = read('customFields');
      const lateCode = fields.optionalText('lateSubmissionCode');
      const eventKey = fields.optionalText('eventKey')?.trim();
      // A key of nothing but spaces is trimmed to an empty text and counts as no key. A key that
      // finds no event is refused.
      const event = eventKey && (await eventWithKey(database, eventKey, account));
      if (eventKey && !event) {
        throw badRequest({ en: 'Invalid event key', es: 'La clave del evento no es correcta' });
      }
      const urlIdentifier = fields.has('urlIdentifier') ? readAddressWord(fields) : null;
      // Taken before the slow work on the pictures, so it marks when this request began. The
      // comparison in the transaction depends on that.
      const uploadDate = new Date().toISOString();
      const game: Row = {
        ...readChanges(fields),
        ...readBuilds(fields),
        urlIdentifier,
        developerId: account.id,
        collaborators: readCollaborators(database, fields, account.id),
        immediatePublish: fields.flag('immediatePublish'),
        attempt: readAttempt(fields),
        uploadDate,
      };
      // Once a build has arrived, its developer has found it, and hands in the next one now.
      const found = createdIn(fields, account);
      const isInUse = found && Object.values(await arrivedBuilds(builds, found)).some(Boolean);
      // Saving pictures is asynchronous and the transaction's callback is not, so the pictures
      // have to be finished before it starts.
      const { lastId, unheard } = await pictures.saving(async (save) => {
        const cover = await saveCover(fields, save, 'pending-games');
        if (!cover) throw badRequest('cover must be a file');
        const images = JSON.stringify(await saveScreenshots(fields, save, 'pending-games'));
        return database.transaction(() => {
          // Meanwhile its hosts may have changed or closed it.
          const jam = findJam();
          // Searched again, since another sending of the form may have been stored while the
          // pictures were saved. With a build already there, the found game is left alone and this
          // one becomes an additional row.
          const unheard = isInUse ? undefined : createdIn(fields, account);
          // ISO dates in UTC sort as text in order of time. If one request began at 10:00:00 and a
          // second at 10:00:05 but was stored first, the earlier one finds the later date and
          // gives up, so old values do not replace newer ones.
          if (unheard && unheard.uploadDate > uploadDate) {
            throw badRequest('This game has been handed in once more since');
          }
          // A late request still counts as in time if it began before the end, or if the row that
          // it replaces had been entered in this jam. This has to be found out before that row is
          // deleted.
          const wasInTime =
            isInTime ||
            Boolean(
              jam &&
              unheard &&
              findSubmission(database, jam, { gameId: unheard.id, isPendingGame: true }),
            );
          // Deleted before the two checks that follow, so that the earlier try neither counts
          // towards the limit nor blocks its own address word.
          if (unheard) database.run('DELETE FROM pendingGames WHERE id = ?', unheard.id);
          checkWaiting(database, account);
          checkAddress(services, urlIdentifier);
          const id = insertRow(database, 'pendingGames', { ...game, cover, images });
          // Staff heard of the game when it was first handed in, so a replacement stays silent.
          if (!unheard) tellStaff(services, account);
          if (jam) {
            // Whoever begins anew after a broken upload hands in the same game: it takes its own place.
            database.run(
              `DELETE FROM jamSubmissions WHERE jamId = ? AND pendingGameId IN
                 (SELECT id FROM pendingGames WHERE developerId = ? AND title = ?)`,
              jam.id,
              account.id,
              fields.text('title'),
            );
            // Runs after the earlier entry is gone, so that entry cannot stand in the way of its
            // successor. A refusal here also undoes the insert and the deletions above.
            checkEntry(database, jam, account, { answers, questions, lateCode, wasInTime });
            enterGame(services, jam, account, { gameId: id, isPendingGame: true }, answers);
          }
          if (event) insertRow(database, 'eventGames', { eventId: event.id, pendingGameId: id });
          return { lastId: id, unheard };
        });
      });
      // Waits until the transaction has succeeded: had it been rolled back, the old row would
      // still need its files.
      if (unheard) await removePendingGameFiles(services, unheard);
      return { lastId };
    });

    app.get('/api/pending-games/url-identifier-exists', user, ({ query, account }) => {
      const fields = new Fields(query);
      // Names the caller's own earlier try, so that its address word is not reported as taken by
      // somebody else. Without one, 0 is passed.
      const { id: pendingGameId = 0 } = createdIn(fields, account) ?? {};
      return { alreadyExists: isTaken(services, fields.text('urlIdentifier'), { pendingGameId }) };
    });
  },
};

export default gameCreation;
