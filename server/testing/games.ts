/*
 * Puts published games straight into the database and packs zip archives in memory, for tests that
 * need either without a submission.
 */
import { buffer } from 'node:stream/consumers';
import { ZipFile } from 'yazl';
import type { TestPlatform, TestUser } from './test-platform.ts';

const GAME = {
  title: 'Untitled',
  shortDescription: 'A game',
  description: '<p>A game</p>',
  requirements: '{"storage":"1 MB"}',
  engine: 'Godot',
  technologies: '["GDScript"]',
  genres: '[16]',
  cover: 'x-large.webp',
  launchDate: '2024-01-01T00:00:00.000Z',
  isPublished: 1,
};

let lastId = 1000;

/** A published game, put where the approval of a submitted one would put it. */
export function addGame(
  platform: TestPlatform,
  developer: TestUser,
  changes: Readonly<Record<string, string | number | null>> = {},
): number {
  // Later spreads win: `changes` may replace a default, the developer or even the id, and the id
  // returned is the one in the row.
  const row = { id: ++lastId, developerId: developer.id, ...GAME, ...changes };
  const names = Object.keys(row);
  platform.change(
    `INSERT INTO games (${names.join(', ')}) VALUES (${names.map(() => '?').join(', ')})`,
    ...Object.values(row),
  );
  return row.id;
}

export async function zipOf(
  files: Readonly<Record<string, string | Buffer>>,
  links: readonly string[] = [],
): Promise<Buffer> {
  const zip = new ZipFile();
  for (const [name, content] of Object.entries(files)) {
    // A name in `links` gets the Unix mode of a symbolic link, so its content is the link's
    // target.
    const mode = links.includes(name) ? 0o120777 : 0o100664;
    zip.addBuffer(Buffer.from(content), name, { compress: false, mode });
  }
  zip.end();
  return buffer(zip.outputStream);
}
