/*
 * Turns one sample game into bucket files: painted pictures, and a packed build for each archive
 * the game has. addGameFiles paints first, because the first screenshot is also an input for the
 * archives, then saves pictures and builds side by side and merges the names into one set of
 * columns. The id and address must be known before the call, since they go into the build places
 * and file names.
 */
import { randomUUID } from 'node:crypto';
import { join } from 'node:path';
import sharp from 'sharp';
import { buildPlace } from '../bucket/builds.ts';
import { Drawing } from '../drawing/drawing.ts';
import type { Services } from '../frame/services.ts';
import { COVER, SCREENSHOT } from '../games/pictures.ts';
import { archivesOf, pack } from './archives.ts';
import type { SampleGame } from './sample-game.ts';

const VERSION = '1.0.0';

/** Moment 0 is the cover; the others are screenshots. */
export function paint(game: SampleGame, moment: number): Promise<Buffer> {
  const drawing = moment ? new Drawing(1600, 900, 7 + moment) : new Drawing(700, 1000, 7);
  game.draw(drawing, moment);
  // For an SVG sized in plain units, density 72 gives one pixel per unit, so 57.6 shrinks a 1600
  // by 900 scene to 1280 by 720, and a postcard halves that to 640 by 360.
  const density = (moment ? 57.6 : 72) * (game.isPostcard ? 0.5 : 1);
  return sharp(Buffer.from(drawing.toString()), { density })
    .png({ compressionLevel: 1 })
    .toBuffer();
}

/** Packs the game's builds and puts them into the bucket; answers with their columns. */
async function addBuilds(
  game: SampleGame,
  id: number,
  address: string,
  view: Buffer,
  { builds, settings }: Services,
): Promise<Record<string, string>> {
  const columns: Record<string, string> = {};
  for (const archive of await archivesOf(game, view)) {
    const { platform, executable } = archive;
    const fileName = `${address}-${platform}.zip`;
    const place = buildPlace(id, platform, fileName);
    // A random name keeps the drafts of parallel runs apart in the shared data folder.
    const draft = join(settings.data, `${randomUUID()}.zip`);
    await pack(archive, draft);
    await builds.put(place, draft);
    if (executable) {
      await builds.writeManifest(place.manifest, { path: executable, version: VERSION });
    }
    columns[`${platform}File`] = fileName;
    columns[`${platform}Version`] = VERSION;
  }
  return columns;
}

/** Makes everything of a game that lies in the bucket; answers with the columns that name it. */
export async function addGameFiles(
  game: SampleGame,
  id: number,
  address: string,
  services: Services,
): Promise<Record<string, string>> {
  const { pictures } = services;
  const [cover, ...screenshots] = await Promise.all(
    (game.isPostcard ? [0, 1] : [0, 1, 2, 3]).map((moment) => paint(game, moment)),
  );
  // Uses moment 1. A postcard's narrower picture keeps its size here instead of being blown up to
  // 1280.
  const view = await sharp(screenshots[0])
    .resize({ width: 1280, withoutEnlargement: true })
    .webp()
    .toBuffer();
  const [coverName, images, builds] = await Promise.all([
    pictures.save('games', cover!, COVER),
    Promise.all(screenshots.map((picture) => pictures.save('games', picture, SCREENSHOT))),
    addBuilds(game, id, address, view, services),
  ]);
  return { cover: coverName, images: JSON.stringify(images), ...builds };
}
