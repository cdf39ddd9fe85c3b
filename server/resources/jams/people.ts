/*
 * Shows the managers of a jam its people and lets them accept, remove and write to them. Each
 * route gets its jam through `managedJam` with the caller's account before it does anything else.
 * Changes to participants are short transactions, while a letter to many is first checked as a
 * whole, then counted, and only then handed to the outbox in portions, with a pause for other
 * requests before each portion.
 */
import { pageOf } from '../../data/page-of.ts';
import { signedIn } from '../../frame/caller.ts';
import { badRequest, forbidden, notFound } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import type { Resource } from '../../frame/resource.ts';
import { managedJam, relationTo } from '../../jams/jam.ts';
import { Letters } from '../../jams/letters.ts';
import { hostsMail } from '../../jams/mails.ts';
import { acceptParticipant, peopleOf, removeParticipant } from '../../jams/people.ts';
import { findAccount } from '../../accounts/account.ts';

interface Of {
  readonly Params: { readonly jam: string };
}

/** Mails that are written in one go. */
const AT_ONCE = 50;

/** Whom the hosts of a jam let in or send away, and what they write to them. */
const jamPeople: Resource = {
  routes(app, services) {
    const { database, outbox, settings } = services;
    const user = { onRequest: signedIn };
    // Made once with the routes and shared by all requests; one for each request could not keep
    // anything from one letter to the next.
    const letters = new Letters();

    app.get<Of>('/api/jams/:jam/participants', user, ({ params, query, account }) => {
      const jam = managedJam(database, params.jam, account);
      // Those who still wait have 0 in `isAccepted` and so come first, and within both groups the
      // latest to join lead. The id settles equal dates, so that nobody shows up on two pages or
      // on none.
      const { rows, totalItems } = pageOf<{ id: number; accepted: number }>(database, query, {
        columns: 'users.id, nick, avatar, urlIdentifier, joinDate, isAccepted AS accepted',
        from: 'jamParticipants JOIN users ON users.id = userId',
        where: 'jamId = ?',
        values: [jam.id],
        order: 'isAccepted, joinDate DESC, users.id',
        searched: 'nick',
        searchField: 'name',
        limit: 50,
      });
      // Read once for the page rather than for each row.
      const hosts = new Set(peopleOf(database, jam, 'hosts').map(({ id }) => id));
      const participants = rows.map((row) => ({
        ...row,
        accepted: Boolean(row.accepted),
        isHost: hosts.has(row.id),
      }));
      return { participants, totalItems };
    });

    app.get<Of>('/api/jams/:jam/search-users', user, ({ params, query, account }) => {
      const jam = managedJam(database, params.jam, account);
      const name = new Fields(query).text('searchValue', { max: 100 }).trim();
      // A blank search finds nobody instead of listing the whole jam, and longer results are cut
      // to the first ten.
      const found = name ? peopleOf(database, jam, 'everybody', name).slice(0, 10) : [];
      // Picked one by one, so that whatever else is known of a user stays on the server.
      return {
        users: found.map(({ id, nick, avatar, banner, biography, urlIdentifier }) => ({
          id,
          nick,
          avatar,
          banner,
          biography,
          urlIdentifier,
        })),
      };
    });

    app.put<Of>('/api/jams/:jam/accept-participant', user, ({ params, body, account }) => {
      const jam = managedJam(database, params.jam, account);
      const id = new Fields(body).integer('participantId');
      const participant = findAccount(database, id);
      // The relation asked for is that of the participant, not of the caller. Without it, a
      // manager could accept an account that never asked to join.
      if (!participant || !relationTo(database, jam, participant).hasJoined) {
        throw notFound({
          en: 'This user has not asked to take part',
          es: 'Este usuario no ha pedido participar',
        });
      }
      database.transaction(() => acceptParticipant(services, jam, id));
      return {};
    });

    app.delete<Of>('/api/jams/:jam/remove-participant', user, ({ params, query, account }) => {
      const jam = managedJam(database, params.jam, account);
      const id = new Fields(query).integer('participantId');
      // This holds for managers who are hosts themselves too: a host goes by the `leave-jam`
      // route, which ends both roles.
      if (peopleOf(database, jam, 'hosts').some((host) => host.id === id)) {
        throw forbidden({
          en: 'A host of the jam can not be removed',
          es: 'No se puede quitar a un anfitrión de la jam',
        });
      }
      database.transaction(() => removeParticipant(database, jam.id, id));
      return {};
    });

    app.post<Of>('/api/jams/:jam/send-jam-email', user, async (request) => {
      const { params, body, account } = request;
      const jam = managedJam(database, params.jam, account);
      if (jam.bannedSince) {
        throw forbidden({
          en: 'This jam is banned: nobody can be written to in its name',
          es: 'Esta jam está baneada: no se puede escribir a nadie en su nombre',
        });
      }
      const fields = new Fields(body);
      const group = fields.oneOf('query', ['all', 'hosts', 'custom']);
      const letter = {
        title: fields.text('title', { min: 1, max: 200 }),
        body: fields.text('body', { min: 1, max: 20_000 }),
        sender: account.nick,
        jamName: jam.name,
        // By its number: the mail outlives the address, which hosts may change.
        page: `${settings.server}/jams/${jam.id}`,
      };
      // `custom` is no group that `peopleOf` is asked for: everybody is fetched and then narrowed
      // down to the ids sent.
      let recipients = peopleOf(database, jam, group === 'custom' ? 'everybody' : group);
      if (group === 'custom') {
        // As a set, since an id sent twice would otherwise count as a missing person. With ids 4,
        // 9 and 12, of which 12 is a stranger to the jam, 2 recipients stand against 3 ids, and
        // nobody is written to.
        const ids = new Set(fields.jsonList('usersId'));
        recipients = recipients.filter(({ id }) => ids.has(id));
        // Hosts write to the people of their jam, not to everybody on the platform.
        if (recipients.length < ids.size) {
          throw badRequest({
            en: 'Some of these users have nothing to do with the jam',
            es: 'Algunos de estos usuarios no tienen nada que ver con la jam',
          });
        }
      }
      // A custom list without ids also ends here, as 0 < 0 let it pass above.
      if (!recipients.length) {
        throw badRequest({
          en: 'Nobody takes part in this jam yet',
          es: 'Todavía no participa nadie en esta jam',
        });
      }
      // Stands after all checks, so a letter that was refused above is not counted, and before the
      // first mail goes out.
      await letters.count(account);
      // A jam may have thousands of people, and each mail is a file: others come in between.
      for (let first = 0; first < recipients.length; first += AT_ONCE) {
        // With 120 recipients the portions are 50, 50 and 20, and a turn is awaited before each of
        // them, the first included.
        await request.takeTurn();
        const some = recipients.slice(first, first + AT_ONCE);
        // Mails go to those whom `deliver` yields, not directly to the portion.
        for (const recipient of letters.deliver(letter, some)) {
          outbox.send(hostsMail(recipient, letter));
        }
      }
      return {};
    });
  },
};

export default jamPeople;
