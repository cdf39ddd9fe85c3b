/*
 * Goes through the games folder and its html folder, ends each installation that was nearly done,
 * and then deletes the part files of every build but the paused one.
 */
import { readdir, rm, rmdir } from 'node:fs/promises';
import { join } from 'node:path';
import { isGameId, type GameFolders } from '../games/game-folders.ts';
import { finishInstallation } from './build-installation.ts';
import type { PausedDownload } from './paused-download.ts';

/** After a launcher that was killed: ends what was nearly done and removes what nobody waits for. */
export async function clearLeftovers(folders: GameFolders, paused: PausedDownload): Promise<void> {
  const record = paused.record;
  const kept = record && folders.build(record.game.id, record.isHtmlGame);
  for (const root of [folders.root, join(folders.root, 'html')]) {
    const names = await readdir(root).catch(() => []);
    for (const folder of names.filter(isGameId).map((name) => join(root, name))) {
      await finishInstallation(folder);
      // The paused download's part file must stay. Its installation has still been looked at
      // above.
      if (folder === kept) continue;
      const parts = (await readdir(folder)).filter((name) => /\.part\d+$/.test(name));
      for (const part of parts) await rm(join(folder, part), { force: true });
      // Works on an empty folder only, so a build that holds anything else stays.
      if (parts.length > 0) await rmdir(folder).catch(() => undefined);
    }
  }
}
