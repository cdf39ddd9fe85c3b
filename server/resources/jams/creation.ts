/*
 * Creates jams and serves what the form asks for before that: the jams an account manages, whether
 * an address is free, and codes for invitations and late games. A creation checks the fields,
 * counts the try, saves the pictures and then writes the row in one transaction. Sending the same
 * form again finds the earlier jam through its attempt and address and writes that one anew
 * instead of adding a second.
 */
import { randomBytes } from 'node:crypto';
import type { Account } from '../../accounts/account.ts';
import { findUnheard, readAttempt } from '../../data/attempts.ts';
import { readColumns } from '../../data/columns.ts';
import { changeRow, insertRow } from '../../data/rows.ts';
import { mustBeVerified, signedIn } from '../../frame/caller.ts';
import { badRequest } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import { takesFiles } from '../../frame/forms.ts';
import type { Resource } from '../../frame/resource.ts';
import { Tries } from '../../frame/tries.ts';
import { checkAddress, isTaken } from '../../jams/address.ts';
import { takesLateGames } from '../../jams/admission.ts';
import {
  ENDED,
  JAM_COLUMNS,
  checkComplete,
  checkRules,
  dropUnusedVoting,
} from '../../jams/changes.ts';
import { isTimeUp, managedJam, visibleJam, type Jam } from '../../jams/jam.ts';
import { addHosts } from '../../jams/people.ts';
import { removeJamPictures, saveJamPictures } from '../../jams/pictures.ts';

/** What a creator may leave out. */
const OPTIONAL = {
  startDate: null,
  endDate: null,
  votingStart: null,
  votingEnd: null,
  editionOf: null,
  winnerTrophyImage: null,
} satisfies Partial<Jam>;

const OVER = {
  en: 'Nobody could take part in this jam any more: choose later dates',
  es: 'Ya nadie podría participar en esta jam: elige fechas posteriores',
};

/** By one account, refused ones included. */
const MOST_A_DAY = 30;

/**
 * 9 bytes are 72 bits, which makes 12 characters of 6 bits each, without padding and fit for a
 * URL.
 */
const newCode = () => randomBytes(9).toString('base64url');

/** How jams come to be, and what their makers ask for on the way. */
const jamCreation: Resource = {
  routes(app, services) {
    const { database, pictures } = services;
    const user = { onRequest: signedIn };

    /** Nobody fills the list alone. */
    const created = new Tries(MOST_A_DAY, 24 * 60, {
      en: `You can create ${MOST_A_DAY} jams a day. Create the next one tomorrow.`,
      es: `Puedes crear ${MOST_A_DAY} jams al día. Crea la siguiente mañana.`,
    });

    /** One that others have joined is no longer written anew by mistake. */
    const createdIn = (fields: Fields, { id }: Account) =>
      findUnheard<Jam>(
        database,
        'jams',
        fields,
        'creatorId = ? AND url = ? AND id NOT IN (SELECT jamId FROM jamParticipants)',
        id,
        fields.text('url', { max: 200 }),
      );

    app.get('/api/jams/managed-jams', user, ({ account }) => ({
      jams: database.all(
        `SELECT id, name FROM jams
         WHERE creatorId = ?1 OR id IN (SELECT jamId FROM jamHosts WHERE userId = ?1)
         ORDER BY id DESC`,
        account.id,
      ),
    }));

    // The jam that is being edited, or the one an earlier try of this form has made, does not
    // count as taking its own address. An explicit jamId goes before the search for such a try.
    app.get('/api/jams/url-exists', user, ({ query, account }) => {
      const fields = new Fields(query);
      return {
        alreadyExists: isTaken(
          services,
          fields.text('url', { max: 200 }),
          fields.optionalInteger('jamId') ?? createdIn(fields, account)?.id,
        ),
      };
    });

    // A jam that is not there yet gets its code when it is created.
    app.put('/api/jams/generate-invitation', user, ({ body, account }) => {
      const id = new Fields(body).optionalInteger('id');
      const invitationCode = newCode();
      // Without an id the code is just handed out and stored nowhere; it comes back as a field of
      // the form that creates the jam.
      if (id !== undefined) {
        const jam = managedJam(database, id, account);
        database.transaction(() => changeRow(database, 'jams', jam.id, { invitationCode }));
      }
      return { invitationCode };
    });

    app.put<{ Params: { readonly jam: string } }>(
      '/api/jams/:jam/generate-late-submission',
      user,
      ({ params, account }) => {
        const jam = managedJam(database, params.jam, account);
        // Whoever got the code would be refused.
        if (!takesLateGames(jam)) throw badRequest(ENDED);
        const lateSubmissionCode = newCode();
        database.transaction(() => changeRow(database, 'jams', jam.id, { lateSubmissionCode }));
        return { lateSubmissionCode };
      },
    );

    app.post('/api/jams', { ...user, ...takesFiles }, async ({ body, account }) => {
      mustBeVerified(account);
      const fields = new Fields(body);
      checkComplete(fields);
      const jam = readColumns(fields, JAM_COLUMNS);
      // Continuing a series takes the right to manage the jam before it, so nobody can attach a
      // jam to a stranger's.
      if (jam['editionOf']) managedJam(database, Number(jam['editionOf']), account);
      // An empty code becomes null, as if none had been sent.
      const invitationCode = fields.optionalText('invitationCode', { max: 100 }) || null;
      const hosts = fields.has('hosts') ? fields.jsonList('hosts') : [];
      // Comes after the cheap checks, so an incomplete form costs no try, but before the pictures,
      // which are the slow part. Whatever is refused from here on has been counted.
      await created.count(`${account.id}`);
      return pictures.saving(async (save) => {
        const names = await saveJamPictures(fields, save);
        const { lastId, unheard } = database.transaction(() => {
          // Looked up inside the transaction, after the waiting is over: somebody may have joined
          // the jam while the pictures were being saved.
          const unheard = createdIn(fields, account);
          checkAddress(services, String(jam['url']), unheard?.id);
          const own = { invitationCode, creatorId: account.id, attempt: readAttempt(fields) };
          // Later parts win: what the form left out is null, and own has the last word on the
          // creator. On a second try the nulls matter, since an end date sent first and then
          // omitted has to vanish.
          const row = { ...OPTIONAL, ...jam, ...names, ...own };
          const id = unheard?.id ?? insertRow(database, 'jams', row);
          if (unheard) {
            changeRow(database, 'jams', id, row);
            // The list of hosts is replaced as a whole; addHosts fills it again below.
            database.run('DELETE FROM jamHosts WHERE jamId = ?', id);
          }
          dropUnusedVoting(database, id);
          // The rules are checked on the jam as it now stands in the table, and a refusal undoes
          // the write.
          const created = visibleJam(database, id, account);
          checkRules(created);
          // The wizard still holds the dates of the jam before, which may be over by now.
          if (isTimeUp(created)) throw badRequest(OVER);
          addHosts(database, created, hosts);
          return { lastId: id, unheard };
        });
        // Holds the row from before the change, so these are the pictures that were replaced. They
        // go after the transaction, as a refused one still needs them.
        if (unheard) await removeJamPictures(pictures, unheard);
        return { lastId };
      });
    });
  },
};

export default jamCreation;
