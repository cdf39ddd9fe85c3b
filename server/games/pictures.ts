import { createHash, randomUUID } from 'node:crypto';
import { mkdir, readFile, rename, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { readAttempt } from '../data/attempts.ts';
import type { Pictures, Widths } from '../data/pictures.ts';
import { badRequest } from '../frame/errors.ts';
import type { Fields, UploadedFile } from '../frame/fields.ts';

const MEGABYTE = 1024 * 1024;
const MAX_SCREENSHOTS = 10;

/** Covers stand upright, 7 to 10. */
export const COVER: Widths = { large: 840, medium: 420, small: 210 };
export const SCREENSHOT: Widths = { large: 1920, medium: 960, small: 480 };

/** How PNG, JPEG and icon files begin. */
const ICONS = ['89504e47', 'ffd8ff', '00000100'].map((start) => Buffer.from(start, 'hex'));

// The pages tell this refusal from others by "Max".
const TOO_MANY = `Max ${MAX_SCREENSHOTS} images allowed`;

type Save = Pictures['save'];

/** The pictures of games that wait for approval lie where only the API reaches them. */
export type PictureFolder = 'games' | 'pending-games';

function checkSize(picture: UploadedFile): void {
  if (picture.length > 5 * MEGABYTE) {
    throw badRequest({
      en: 'An image must be under 5 MB',
      es: 'Una imagen debe pesar menos de 5 MB',
    });
  }
}

/** The new cover's name; undefined when the request carries none. */
export async function saveCover(
  fields: Fields,
  save: Save,
  folder: PictureFolder = 'games',
): Promise<string | undefined> {
  const [cover] = fields.files('cover');
  if (!cover) return undefined;
  checkSize(cover);
  return save(folder, cover, COVER);
}

/** The part of a screenshot's name that tells which file it was, and of which attempt to send it. */
const originOf = (name: string) => name.slice(24, 36);

async function nameFor(picture: UploadedFile, attempt: string | null): Promise<string> {
  const id = randomUUID();
  if (!attempt) return id;
  const hash = createHash('sha256').update(attempt);
  const origin = hash.update(await readFile(picture.path)).digest('hex');
  return id.slice(0, 24) + origin.slice(0, 12);
}

/**
 * The names of the new screenshots. Pages name their `attempt` to send them, and go on with it until
 * an answer comes.
 */
export async function saveScreenshots(
  fields: Fields,
  save: Save,
  folder: PictureFolder = 'games',
): Promise<string[]> {
  const pictures = fields.files('images');
  if (pictures.length > MAX_SCREENSHOTS) throw badRequest(TOO_MANY);
  pictures.forEach(checkSize);
  const attempt = readAttempt(fields);
  const names: string[] = [];
  // One after the other, so that in between others get theirs.
  for (const picture of pictures) {
    names.push(await save(folder, picture, SCREENSHOT, await nameFor(picture, attempt)));
  }
  return names;
}

/**
 * All screenshots of a game, with the new ones at the end. What has come before in the same attempt
 * is there once; the files of its second copy go when the server starts again.
 */
export function addScreenshots(stored: string, added: readonly string[]): string[] {
  const present = JSON.parse(stored) as string[];
  const origins = new Set(present.map(originOf));
  const names = [...present, ...added.filter((name) => !origins.has(originOf(name)))];
  if (added.length && names.length > MAX_SCREENSHOTS) throw badRequest(TOO_MANY);
  return names;
}

/** Keeps the icon under a name that stays, so that open pages find the new one. */
export async function saveFavicon(
  storage: string,
  gameId: number,
  fields: Fields,
): Promise<string | undefined> {
  const [file] = fields.files('favicon');
  if (!file) return undefined;
  const icon = file.length > MEGABYTE ? null : await readFile(file.path);
  if (!icon || !ICONS.some((start) => icon.subarray(0, start.length).equals(start))) {
    throw badRequest({
      en: 'The favicon must be a png, ico or jpg file under 1 MB',
      es: 'El favicon debe ser un archivo png, ico o jpg de menos de 1 MB',
    });
  }
  const name = 'favicon.ico';
  const folder = join(storage, 'games', String(gameId));
  await mkdir(folder, { recursive: true });
  await writeFile(join(folder, `${name}.new`), icon);
  await rename(join(folder, `${name}.new`), join(folder, name));
  return name;
}
