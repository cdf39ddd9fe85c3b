import type { JamField } from '../../web/kernel/jams/jam-fields.ts';
import type { Pictures, Widths } from '../data/pictures.ts';
import { badRequest } from '../frame/errors.ts';
import type { Fields } from '../frame/fields.ts';
import type { Jam } from './jam.ts';

const MAX_SIZE = 4 * 1024 * 1024;

export const BANNER: Widths = { large: 1920, medium: 960, small: 480 };
export const ICON: Widths = { large: 512, medium: 200, small: 100 };

/** A jam's pictures, by the column that names each. */
const WIDTHS = {
  icon: ICON,
  banner: BANNER,
  winnerTrophyImage: ICON,
} satisfies Partial<Record<JamField, Widths>>;

export type JamPicture = keyof typeof WIDTHS;

const COLUMNS = Object.keys(WIDTHS) as JamPicture[];

/** Keeps the pictures that a request carries, and answers with their names. */
export async function saveJamPictures(
  fields: Fields,
  save: Pictures['save'],
): Promise<Partial<Record<JamPicture, string>>> {
  const names: Partial<Record<JamPicture, string>> = {};
  for (const column of COLUMNS) {
    const [picture] = fields.files(column);
    if (!picture) continue;
    if (picture.length >= MAX_SIZE) {
      throw badRequest({
        en: 'Images must be under 4MB',
        es: 'Las imágenes deben estar por debajo de los 4MB',
      });
    }
    names[column] = await save('jams', picture, WIDTHS[column]);
  }
  return names;
}

/** Removes those pictures of a jam that `replaced` has new ones for; without it, all. */
export async function removeJamPictures(
  pictures: Pictures,
  jam: Jam,
  replaced: Partial<Record<JamPicture, string>> = jam as Partial<Record<JamPicture, string>>,
): Promise<void> {
  for (const column of COLUMNS) {
    if (replaced[column]) await pictures.remove('jams', jam[column]);
  }
}
