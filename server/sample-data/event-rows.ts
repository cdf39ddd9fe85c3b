/*
 * Fills the database with the sample events and keeps their pictures. addEventPictures runs first,
 * as addEvents takes the picture names it returns, matched by position. Both count on an event's
 * id being its place in SAMPLE_EVENTS plus one: the picture folders are named by it before the
 * rows exist.
 */
import { randomBytes, randomUUID } from 'node:crypto';
import type { Database } from '../data/database.ts';
import type { Pictures } from '../data/pictures.ts';
import { insertRow } from '../data/rows.ts';
import { EVENT_PICTURES, pictureFolder, WIDTHS, type EventPicture } from '../events/pictures.ts';
import { paintBanner, paintIcon } from './emblems.ts';
import { SAMPLE_EVENTS, type SampleEvent } from './events.ts';
import { addressWord, type Known } from './known.ts';
import { inDays } from './moments.ts';

type Names = Readonly<Record<EventPicture, string>>;

/** Name of a series, whose events share their pictures. */
const seriesOf = ({ name }: SampleEvent) => name.replace(/ \d+$/, '');

/**
 * Paints for the series, so the banner reads 'Spotlight' rather than 'Spotlight 15'. The home
 * banner is painted separately because it is lower, 380 instead of 480.
 */
async function addSeriesPictures(event: SampleEvent, id: number, pictures: Pictures) {
  const painted = { ...event, name: seriesOf(event) };
  const [icon, banner, homeBanner] = await Promise.all([
    paintIcon(painted),
    paintBanner(painted),
    paintBanner(painted, 380),
  ]);
  const save = (picture: EventPicture, file: Buffer) =>
    pictures.save(pictureFolder(id, picture), file, WIDTHS[picture]);
  return {
    icon: await save('icon', icon),
    banner: await save('banner', banner),
    homeBanner: await save('homeBanner', homeBanner),
  };
}

/** Draws the events' pictures and keeps them; answers with their names, event by event. */
export async function addEventPictures(pictures: Pictures): Promise<readonly Names[]> {
  const series = SAMPLE_EVENTS.map(seriesOf);
  // Place of the first event in the same series; an event with a name of its own finds itself.
  const firstOf = (index: number) => series.indexOf(series[index]!);
  // Draws once per series and leaves undefined for the others. Waiting for all of it matters,
  // since the copies below need the finished originals.
  const drawn = await Promise.all(
    SAMPLE_EVENTS.map((event, index) =>
      firstOf(index) === index ? addSeriesPictures(event, index + 1, pictures) : undefined,
    ),
  );
  return Promise.all(
    SAMPLE_EVENTS.map(async (_, index) => {
      const first = firstOf(index);
      const names = drawn[first]!;
      if (first === index) return names;
      const copies = { icon: '', banner: '', homeBanner: '' };
      for (const picture of EVENT_PICTURES) {
        const [from, to] = [first, index].map((place) => pictureFolder(place + 1, picture));
        // Each copy gets a new name in its own event's folder, so events of a series do not share
        // a file.
        copies[picture] = `${randomUUID()}-large.webp`;
        await pictures.copy(names[picture], from!, to!, copies[picture]);
      }
      return copies;
    }),
  );
}

export function addEvents(
  database: Database,
  pictures: readonly Names[],
  { people, games }: Known,
): void {
  // The hosts, games and home banner refer to the event's id, so its row goes in first.
  for (const [index, event] of SAMPLE_EVENTS.entries()) {
    const { icon, banner, homeBanner } = pictures[index]!;
    const { styles, hasStarted = false, isFinished = false } = event;
    // Line breaks and indents in the description are dropped. Styles are encoded twice: each
    // section becomes a JSON string inside the outer JSON object.
    const eventId = insertRow(database, 'events', {
      id: index + 1,
      icon,
      banner,
      url: addressWord(event.name),
      name: event.name,
      description: event.description.replace(/\n\s*/g, ''),
      primaryColor: event.primaryColor,
      secondaryColor: event.secondaryColor,
      startDate: inDays(event.start),
      endDate: inDays(event.end),
      active: hasStarted,
      finished: isFinished,
      // Its hosts read it on the event's page for changes.
      eventKey: randomBytes(9).toString('base64url'),
      country: event.country ?? null,
      ...event.links,
      styles: styles
        ? JSON.stringify(
            Object.fromEntries(
              Object.entries(styles).map(([section, style]) => [section, JSON.stringify(style)]),
            ),
          )
        : null,
    });
    // Every event gets a home banner, but a shown date just while it is running.
    insertRow(database, 'homeBanners', {
      eventId,
      banner: homeBanner,
      shownSince: hasStarted && !isFinished ? inDays(event.start) : null,
    });
    for (const host of event.hosts) {
      insertRow(database, 'eventHosts', { eventId, userId: people[host] });
    }
    // The latest to come is listed first.
    for (const title of event.games ?? [...games.keys()].reverse()) {
      // The title must be among the known games, or this throws. An event with an empty list gets
      // no rows here; one without a list gets all games.
      insertRow(database, 'eventGames', { eventId, gameId: games.get(title)!.id });
    }
  }
}
