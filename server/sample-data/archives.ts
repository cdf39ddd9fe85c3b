/*
 * Gathers the files of each sample game's builds and packs them into zip files. archivesOf picks a
 * function by the game's title, or falls back to a web page that tells the game's prologue; either
 * way the result is a list of archives held in memory. pack then writes one of them to disk, so
 * the contents must fit in memory.
 */
import { createWriteStream } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { ZipFile } from 'yazl';
import type { Platform } from '../bucket/builds.ts';
import { press, RECORDS } from './music.ts';
import type { SampleGame } from './sample-game.ts';

type Files = Readonly<Record<string, Buffer>>;

/** A build, as its developer would pack it. */
export interface Archive {
  readonly platform: Platform;
  /** What starts a native build. */
  readonly executable?: string;
  readonly files: Files;
}

const source = (name: string) => readFile(join(import.meta.dirname, 'builds', name));

/**
 * Keys each file by its base name, so 'comet-courier/game.js' lands in the zip's root as
 * 'game.js'. Two paths with the same base name would leave just the later one.
 */
async function sources(...names: string[]): Promise<Files> {
  const files = await Promise.all(names.map(source));
  return Object.fromEntries(files.map((file, index) => [names[index]!.replace(/^.*\//, ''), file]));
}

async function cometCourier(): Promise<Archive[]> {
  return [
    { platform: 'html', files: await sources('comet-courier/index.html', 'comet-courier/game.js') },
  ];
}

async function deepSignal(): Promise<Archive[]> {
  const files = await sources('deep-signal.sh', 'terminal.sh');
  return [
    { platform: 'linux', executable: 'deep-signal.sh', files },
    { platform: 'mac', executable: 'deep-signal.sh', files },
    {
      platform: 'windows',
      executable: 'deep-signal.cmd',
      files: await sources('deep-signal.cmd'),
    },
  ];
}

/** The soundtrack makes this one large enough to watch it arrive. */
async function nightShift(): Promise<Archive[]> {
  // Each piece is pressed into audio here, when the archive is asked for, and stored under
  // records/ in the zip.
  const records = Object.entries(RECORDS).map(([name, piece]) => [
    `records/${name}.wav`,
    press(piece, 8),
  ]);
  const files = {
    ...(await sources('night-shift-fm.sh', 'terminal.sh')),
    ...Object.fromEntries(records),
  };
  return [{ platform: 'linux', executable: 'night-shift-fm.sh', files }];
}

async function prologue(game: SampleGame, view: Buffer): Promise<Archive[]> {
  const story = JSON.stringify({ title: game.title, passages: game.prologue });
  const files = {
    ...(await sources('prologue/index.html')),
    'story.json': Buffer.from(story),
    'view.webp': view,
  };
  return [{ platform: 'html', files }];
}

/**
 * Keys must equal the game's title exactly; a renamed game would silently get the prologue page
 * instead.
 */
const MADE_BY_HAND: Readonly<Record<string, () => Promise<Archive[]>>> = {
  'Comet Courier': cometCourier,
  'Deep Signal': deepSignal,
  'Night Shift FM': nightShift,
};

/** `view` is a screenshot, for the games that are told as a story. */
export const archivesOf = (game: SampleGame, view: Buffer): Promise<Archive[]> =>
  MADE_BY_HAND[game.title]?.() ?? prologue(game, view);

/**
 * Resolves once the file is written. The executable gets mode 755 so that it can be started after
 * unpacking on Linux or macOS; other files get 644. WAV and WebP files are stored without
 * compression.
 */
export async function pack({ files, executable }: Archive, target: string): Promise<void> {
  const zip = new ZipFile();
  for (const [name, content] of Object.entries(files)) {
    zip.addBuffer(content, name, {
      mode: name === executable ? 0o100755 : 0o100644,
      compress: !/\.(wav|webp)$/.test(name),
    });
  }
  // Tells yazl that no more entries follow; without it the output stream would not finish and the
  // pipeline would keep waiting.
  zip.end();
  await pipeline(zip.outputStream, createWriteStream(target));
}
