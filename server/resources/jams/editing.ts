/*
 * Lets those who manage a jam change it and remove its hosts, and lets its creator delete it. An
 * update saves new pictures first, then does everything else in one transaction: it writes the
 * row, reads it back, and compares both states to decide what is allowed and what has to move
 * along. Old pictures are removed last, when no row refers to them any more.
 */
import { confirmPassword } from '../../accounts/confirmation.ts';
import { readColumns } from '../../data/columns.ts';
import { changeRow } from '../../data/rows.ts';
import { signedIn } from '../../frame/caller.ts';
import { badRequest, forbidden } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import { takesFiles } from '../../frame/forms.ts';
import type { Resource } from '../../frame/resource.ts';
import { checkAddress } from '../../jams/address.ts';
import { moveAnswers } from '../../jams/answers.ts';
import { JAM_COLUMNS, checkOpen, checkRules, dropUnusedVoting } from '../../jams/changes.ts';
import { managedJam, visibleJam, type CustomField, type Jam } from '../../jams/jam.ts';
import { acceptWaiting, addHosts, removeHost } from '../../jams/people.ts';
import { moveNews } from '../../jams/news.ts';
import { removeJamPictures, saveJamPictures } from '../../jams/pictures.ts';

interface Of {
  readonly Params: { readonly jam: string };
}

/**
 * The column holds the questions as JSON text, so they are parsed anew for each state that is
 * compared.
 */
const questionsOf = ({ customFields }: Jam) => JSON.parse(customFields) as CustomField[];

/** What the hosts of a jam change about it, up to its end. */
const jamEditing: Resource = {
  routes(app, services) {
    const { database, pictures } = services;
    const user = { onRequest: signedIn };

    app.put<Of>(
      '/api/jams/:jam/update',
      { ...user, ...takesFiles },
      async ({ params, body, account }) => {
        // Refuses early, before any picture is stored, and turns the parameter into the id. The
        // address would not do later on, as this very update may change it.
        const { id } = managedJam(database, params.jam, account);
        const fields = new Fields(body);
        const changes = readColumns(fields, JAM_COLUMNS);
        if (changes['editionOf'] === id) throw badRequest('A jam is no edition of itself');
        if (changes['editionOf']) managedJam(database, Number(changes['editionOf']), account);
        // These are added to the hosts there are; taking one away has its own route.
        const newHosts = fields.has('newHosts') ? fields.jsonList('newHosts') : [];
        await pictures.saving(async (save) => {
          const names = await saveJamPictures(fields, save);
          const before = database.transaction(() => {
            // Read again because saving pictures takes time, in which the jam or the caller's
            // rights may have changed. It must come before changeRow, as it serves as the earlier
            // state below.
            const jam = managedJam(database, id, account);
            if (changes['url']) checkAddress(services, String(changes['url']), id);
            changeRow(database, 'jams', id, { ...changes, ...names });
            dropUnusedVoting(database, id);
            const changed = visibleJam(database, id, account);
            // Needs both states, since what may still change depends on how far the jam had got.
            // Throwing here takes the written row back.
            checkOpen(jam, changed);
            checkRules(changed);
            // Answers belong to the questions they were given to, so they have to follow within
            // the same transaction.
            moveAnswers(database, id, questionsOf(jam), questionsOf(changed));
            moveNews(database, jam, changed);
            addHosts(database, jam, newHosts);
            acceptWaiting(services, changed);
            return jam;
          });
          // The earlier row knows the old files, and names tells which pictures have just been
          // saved anew.
          await removeJamPictures(pictures, before, names);
        });
        return {};
      },
    );

    app.delete<Of>('/api/jams/:jam/remove-host', user, ({ params, query, account }) => {
      const jam = managedJam(database, params.jam, account);
      const hostId = new Fields(query).integer('hostId');
      if (hostId === account.id) throw forbidden("You can't remove yourself!");
      database.transaction(() => removeHost(database, jam.id, hostId));
      return {};
    });

    app.delete<Of>('/api/jams/delete-jam/:jam', user, async ({ params, query, account }) => {
      const jam = visibleJam(database, params.jam, account);
      // Stricter than managedJam: being a host is not enough here.
      if (jam.creatorId !== account.id) throw forbidden('Only its creator deletes a jam');
      // Pages take 400 as "wrong password".
      await confirmPassword(account, query);
      database.transaction(() => database.run('DELETE FROM jams WHERE id = ?', jam.id));
      // The row is gone by now, but jam was read before and still names the files.
      await removeJamPictures(pictures, jam);
      return {};
    });
  },
};

export default jamEditing;
