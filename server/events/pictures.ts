/*
 * Takes an event's pictures out of a sent form, checks their size and hands them to the given
 * `save` with a folder and the widths for their kind. The list of kinds drives the loop and also
 * yields the type that the event's other columns leave out.
 */
import type { EventField } from '../../web/kernel/events/event-fields.ts';
import type { Pictures } from '../data/pictures.ts';
import { badRequest } from '../frame/errors.ts';
import type { Fields } from '../frame/fields.ts';
import type { Language } from '../frame/language.ts';
import { REFUSALS } from './refusals.ts';

/** The site lets nobody choose a picture of this size or more. */
const MAX_PICTURE = 4 * 1024 * 1024;

export const WIDTHS = {
  icon: { large: 512, medium: 200, small: 100 },
  banner: { large: 1920, medium: 960, small: 480 },
  homeBanner: { large: 1920, medium: 960, small: 480 },
};

export const EVENT_PICTURES = ['icon', 'banner', 'homeBanner'] as const satisfies EventField[];
export type EventPicture = (typeof EVENT_PICTURES)[number];

/**
 * Home banners of all events share one folder, while the icon and banner of event 7 go to
 * `events/7`.
 */
export const pictureFolder = (eventId: number, picture: EventPicture): string =>
  picture === 'homeBanner' ? 'home-banners' : `events/${eventId}`;

/** Keeps the pictures that were sent; answers with their names. */
export async function savePictures(
  eventId: number,
  fields: Fields,
  save: Pictures['save'],
  language: Language,
): Promise<Partial<Record<EventPicture, string>>> {
  const names: Partial<Record<EventPicture, string>> = {};
  for (const picture of EVENT_PICTURES) {
    const [file] = fields.files(picture);
    if (!file) continue;
    if (file.length >= MAX_PICTURE) throw badRequest(REFUSALS[language].pictureTooLarge);
    names[picture] = await save(pictureFolder(eventId, picture), file, WIDTHS[picture]);
  }
  // Kinds that weren't sent have no entry here.
  return names;
}
