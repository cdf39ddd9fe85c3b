/*
 * Creates, changes, styles, activates, finishes and deletes events and removes their hosts.
 * Creating is for administrators; the other routes need a signed-in account and, apart from the
 * one for styles, find their event through managedEvent. Requests with pictures keep one order:
 * check the fields, store the files, check again and write the rows in one transaction, and only
 * then remove the files that were replaced. The home banner has its own table, homeBanners, which
 * has to be kept in step with the event's row.
 */
import { EVENT_SECTIONS } from '../../../web/kernel/styles/page-sections.ts';
import { findUnheard, readAttempt } from '../../data/attempts.ts';
import { readColumns } from '../../data/columns.ts';
import { changeRow, insertRow, reserveNumber, type Row } from '../../data/rows.ts';
import { readStyles } from '../../data/styles.ts';
import { admin, signedIn } from '../../frame/caller.ts';
import { badRequest, forbidden } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import { takesFiles } from '../../frame/forms.ts';
import { languageOf } from '../../frame/language.ts';
import type { Resource } from '../../frame/resource.ts';
import { addHosts, findEvent, isHost, managedEvent, type Event } from '../../events/event.ts';
import { eventWithKey } from '../../events/event-keys.ts';
import { EVENT_COLUMNS, checkDates, checkUnique } from '../../events/fields.ts';
import {
  EVENT_PICTURES,
  pictureFolder,
  savePictures,
  type EventPicture,
} from '../../events/pictures.ts';
import { homeBannerOf } from '../../events/record.ts';

interface Of {
  readonly Params: { readonly event: string };
}

/**
 * The three pictures are needed as well, but they are files and are checked once savePictures has
 * returned.
 */
const REQUIRED = ['name', 'description', 'url', 'eventKey', 'primaryColor', 'secondaryColor'];

/** What a new event may be without. */
const OPTIONAL = {
  startDate: null,
  endDate: null,
  country: null,
  instagramLink: null,
  twitterLink: null,
  webLink: null,
} satisfies Partial<Event>;

/** What administrators, hosts and staff do with events. */
const eventManagement: Resource = {
  routes(app, services) {
    const { database, pictures } = services;

    // Gathers the names of the files an event has now by laying the home banner's file over its
    // row. It reads the database on each call, so it has to run before the row is changed or
    // deleted.
    const picturesOf = (id: number): Record<EventPicture, string> => {
      const event = findEvent(database, `${id}`);
      return { ...event, homeBanner: homeBannerOf(database, event).file };
    };
    const user = { onRequest: signedIn };

    app.post('/api/events', { onRequest: admin, ...takesFiles }, (request) => {
      const fields = new Fields(request.body);
      const language = languageOf(request);
      fields.demand(REQUIRED);
      const columns: Row = readColumns(fields, EVENT_COLUMNS);
      const hosts = fields.has('hosts') ? fields.jsonList('hosts') : [];
      // Looks for the row that an earlier sending of the same form left under this url. It is a
      // function because the answer can change: it is asked for the first check, for the number,
      // and once more inside the transaction.
      const findEarlier = () =>
        findUnheard<Event>(database, 'events', fields, 'url = ?', String(columns['url']));
      checkDates(columns);
      // On a repeat the earlier row already holds this url, so its number goes along with the
      // check.
      checkUnique(services, columns, language, findEarlier()?.id);
      // Its pictures lie in a folder that bears its number.
      const id =
        findEarlier()?.id ??
        reserveNumber(database, 'events', { ...columns, icon: '', banner: '' });
      // The number is settled by now, as savePictures needs it. The reservation had empty text for
      // icon and banner because those columns take no null and their names are not known until the
      // files are stored.
      return pictures.saving(async (save) => {
        const saved = await savePictures(id, fields, save, language);
        const { icon, banner, homeBanner } = saved;
        // A repeated sending needs all three files again. If just the icon is lacking, the answer
        // reads "icon must be a file".
        if (!icon || !banner || !homeBanner) {
          const missing = EVENT_PICTURES.filter((picture) => !saved[picture]);
          throw badRequest(`${missing.join(', ')} must be a file`);
        }
        const replaced = database.transaction(() => {
          // False unless the earlier row bears this very number; otherwise the names of its
          // pictures, read before the change below overwrites them.
          const old = findEarlier()?.id === id && picturesOf(id);
          // Asked a second time because storing the pictures took a while, in which another
          // request may have taken the url or the key.
          checkUnique(services, columns, language, id);
          // OPTIONAL comes first so that what was sent wins over its nulls. On a repeat, a country
          // that was sent before and is left out now goes back to null.
          const row = { ...OPTIONAL, ...columns, icon, banner, attempt: readAttempt(fields) };
          if (old) {
            // Games may have entered it meanwhile.
            changeRow(database, 'events', id, row);
            // Without this, a user named in the first sending but not in the second would stay a
            // host.
            database.run('DELETE FROM eventHosts WHERE eventId = ?', id);
            database.run('UPDATE homeBanners SET banner = ? WHERE eventId = ?', homeBanner, id);
          } else {
            // The number is given outright, because the pictures already lie in its folder.
            insertRow(database, 'events', { id, ...row });
            insertRow(database, 'homeBanners', { eventId: id, banner: homeBanner });
          }
          addHosts(database, id, hosts);
          return old;
        });
        // Runs after the transaction, since the old files are still needed if that fails. A new
        // event has replaced nothing and passes null.
        for (const picture of EVENT_PICTURES) {
          await pictures.remove(pictureFolder(id, picture), replaced ? replaced[picture] : null);
        }
        return { id };
      });
    });

    app.put<Of>('/api/events/:event', { ...user, ...takesFiles }, async (request) => {
      const { params, body, account } = request;
      const event = managedEvent(database, params.event, account);
      const fields = new Fields(body);
      const language = languageOf(request);
      const columns = readColumns(fields, EVENT_COLUMNS);
      const newHosts = fields.has('newHosts') ? fields.jsonList('newHosts') : [];
      // Which keys are taken is nothing to find out by trying, either.
      const { eventKey = event.eventKey } = columns;
      // A key that differs from the present one goes through eventWithKey before any picture is
      // stored; an unchanged key skips it.
      if (eventKey !== event.eventKey) await eventWithKey(database, String(eventKey), account);
      await pictures.saving(async (save) => {
        // homeBanner is split off because events has no such column; the rest can be spread into
        // the row.
        const { homeBanner, ...saved } = await savePictures(event.id, fields, save, language);
        const old = database.transaction(() => {
          // Somebody else may have replaced them since this request began.
          const replaced = picturesOf(event.id);
          // The dates are checked as a pair, with the one that was not sent taken from the row as
          // it is now. If the row ends on 2 May and the request moves the start to 5 May,
          // checkDates gets both. A change without dates skips the check.
          if ('startDate' in columns || 'endDate' in columns) {
            checkDates({ ...findEvent(database, `${event.id}`), ...columns });
          }
          checkUnique(services, columns, language, event.id);
          changeRow(database, 'events', event.id, { ...columns, ...saved });
          // Without a new home banner, the row in homeBanners stays as it is.
          if (homeBanner) {
            database.run(
              'UPDATE homeBanners SET banner = ? WHERE eventId = ?',
              homeBanner,
              event.id,
            );
          }
          addHosts(database, event.id, newHosts);
          return replaced;
        });
        for (const picture of EVENT_PICTURES) {
          // A picture that was not sent keeps its file. When only the icon came, the old icon goes
          // and the other two stay.
          if (!{ ...saved, homeBanner }[picture]) continue;
          await pictures.remove(pictureFolder(event.id, picture), old[picture]);
        }
      });
      return {};
    });

    app.put<Of>('/api/events/:event/update-styles', user, ({ params, body, account }) => {
      const event = findEvent(database, params.event);
      // Administrators and the event's hosts get past this, and it comes before the styles are
      // read, so others are refused whatever their body holds.
      if (account.role !== 'ADMIN' && !isHost(database, event, account)) {
        throw forbidden({
          en: 'You are not a host of this event',
          es: 'No eres anfitrión de este evento',
        });
      }
      const styles = readStyles(new Fields(body), EVENT_SECTIONS);
      database.transaction(() => changeRow(database, 'events', event.id, { styles }));
      return {};
    });

    app.delete<Of>('/api/events/:event/remove-host', user, ({ params, query, account }) => {
      const event = managedEvent(database, params.event, account);
      const hostId = new Fields(query).integer('hostId');
      // The account that asks cannot name itself, so a host cannot leave by this route. The number
      // of somebody who is no host deletes no row and gets the same empty answer.
      if (hostId === account.id) throw forbidden("You can't remove yourself!");
      database.transaction(() =>
        database.run('DELETE FROM eventHosts WHERE eventId = ? AND userId = ?', event.id, hostId),
      );
      return {};
    });

    app.put<Of>('/api/events/:event/set-active', user, ({ params, account }) => {
      const event = managedEvent(database, params.event, account);
      if (event.finished) {
        throw badRequest({ en: 'This event is over', es: 'Este evento ha terminado' });
      }
      // Both tables change together or not at all, so an event cannot become active while its
      // banner stays unshown. Calling this for an event that is already active sets the banner's
      // time anew.
      database.transaction(() => {
        changeRow(database, 'events', event.id, { active: true });
        showHomeBanner(event.id, new Date().toISOString());
      });
      return {};
    });

    app.put<Of>('/api/events/:event/finish', user, ({ params, account }) => {
      const event = managedEvent(database, params.event, account);
      database.transaction(() => {
        // active keeps its value. The list sorts by finished first, so an event with both marks
        // still falls among the past ones.
        changeRow(database, 'events', event.id, { finished: true });
        showHomeBanner(event.id, null);
      });
      return {};
    });

    app.delete<Of>('/api/events/:event', user, async ({ params, account }) => {
      const event = managedEvent(database, params.event, account);
      // Read first, since picturesOf looks the event up and would not find it after the deletion.
      const files = picturesOf(event.id);
      database.transaction(() => database.run('DELETE FROM events WHERE id = ?', event.id));
      for (const picture of EVENT_PICTURES) {
        await pictures.remove(pictureFolder(event.id, picture), files[picture]);
      }
      return {};
    });

    // Defined below the routes that use it, which works because their handlers run only after this
    // function has set everything up. A time marks the banner as shown since then, and null ends
    // that. Callers run it in the transaction that changes the event.
    const showHomeBanner = (eventId: number, shownSince: string | null) =>
      database.run('UPDATE homeBanners SET shownSince = ? WHERE eventId = ?', shownSince, eventId);
  },
};

export default eventManagement;
