import { existsSync } from 'node:fs';
import { access, mkdtemp, realpath, rmdir, stat } from 'node:fs/promises';
import { dirname, isAbsolute, join, relative, resolve } from 'node:path';
import type { LauncherSettings } from '../settings/launcher-settings.ts';

/** Settings key of the folder that holds the games. */
export const GAMES_FOLDER = 'game-download-path';

export const isGameId = (name: string) => /^\d+$/.test(name);

/** Ids come from pages and from folder names: anything but digits could lead out of the folder. */
export function gameId(id: unknown): string {
  const text = String(id);
  if (!isGameId(text)) throw new Error(`Not a game's id: ${text}`);
  return text;
}

/** The folder itself, or what there is of the way to it: the first download makes the rest. */
export function existingPart(folder: string): string {
  const parent = dirname(folder);
  return existsSync(folder) || parent === folder ? folder : existingPart(parent);
}

export const exists = (path: string) =>
  access(path).then(
    () => true,
    () => false,
  );

/** Only trying tells it on every system. */
export async function canWrite(folder: string): Promise<boolean> {
  try {
    await rmdir(await mkdtemp(join(existingPart(folder), '.quorvel-')));
    return true;
  } catch {
    return false;
  }
}

/** Goes by the names alone: where links may lie on the way, both are their real paths. */
export function isInside(folder: string, path: string): boolean {
  const way = relative(folder, path);
  return way.split(/[\\/]/)[0] !== '..' && !isAbsolute(way);
}

/** The file that a build has there; nothing where a link leads out of the build's folder. */
export async function fileAt(folder: string, path: string): Promise<string | undefined> {
  try {
    const file = resolve(folder, path);
    if (!isInside(await realpath(folder), await realpath(file))) return undefined;
    // Not what a link leads to: some programs go by the name under which they are started.
    return (await stat(file)).isFile() ? file : undefined;
  } catch {
    return undefined;
  }
}

/** Where each game lies on this computer. */
export class GameFolders {
  readonly #settings: LauncherSettings;

  constructor(settings: LauncherSettings) {
    this.#settings = settings;
  }

  get root(): string {
    const root = this.#settings.text(GAMES_FOLDER);
    if (!root) throw new Error('There is no games folder');
    return root;
  }

  build(id: unknown, isHtml: boolean): string {
    return isHtml ? join(this.root, 'html', gameId(id)) : join(this.root, gameId(id));
  }
}
