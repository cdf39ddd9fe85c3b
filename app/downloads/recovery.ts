import { rm, rmdir, stat } from 'node:fs/promises';
import { exists, type GameFolders } from '../games/game-folders.ts';
import type { InstallStatus } from '../games/install-status.ts';
import { finishInstallation } from './build-installation.ts';
import { partFile, type DownloadRecord, type UnfinishedDownload } from './download-record.ts';
import { UNSURE_BYTES } from './file-writer.ts';

/** Removes the archive, and the build's folder if nothing else is in it. */
export async function dropDownload(download: UnfinishedDownload): Promise<void> {
  const file = partFile(download);
  await rm(file, { force: true }).catch((error) =>
    console.error(`Error while deleting file ${file}`, error),
  );
  // A disk that was taken out may have come back with what was being installed on it.
  await finishInstallation(download.folder).catch((error) => console.error(error));
  await rmdir(download.folder).catch(() => undefined);
}

/**
 * After a launcher that was killed: ends an installation that was nearly done; a download that was
 * under way waits to be resumed.
 */
export async function recoverDownload({
  folders,
  record,
  status,
}: {
  readonly folders: GameFolders;
  readonly record: DownloadRecord;
  readonly status: InstallStatus;
}): Promise<void> {
  const download = record.unfinished;
  if (!download) return;
  const { game, isHtml } = download;
  const isInstalled = await finishInstallation(folders.build(game.id, isHtml));
  if (isInstalled) status.installed(download);
  // A disk that is not connected still has it.
  else if (record.paused || !(await exists(download.folder))) return;

  const { size } = await stat(partFile(download)).catch(() => ({ size: 0 }));
  if (!isInstalled && size > UNSURE_BYTES) {
    record.pause(size - UNSURE_BYTES);
  } else {
    await dropDownload(download);
    record.end();
  }
}
