import { join } from 'node:path';
import type { DownloadRequest, PausedDownloadRecord } from '../../web/kernel/desktop/messages.ts';
import type { LauncherSettings } from '../settings/launcher-settings.ts';

/** Settings key of a download that waits to be resumed. */
export const PAUSED = 'paused';

/** Settings key of a download from its start until nothing of it is left. Pages don't read it. */
export const UNFINISHED = 'unfinished-download';

/** What it takes to go on with a download, or to clear it away. */
export interface UnfinishedDownload extends Omit<DownloadRequest, 'urls'> {
  /** The build's folder, wherever the games folder is by now. */
  readonly folder: string;
  /** Tells the archive from a later one of the same name. */
  readonly version?: string | undefined;
}

/** Last part of the archive's storage path: the archive's name on this computer too. */
export function archiveName({ fileName }: Pick<DownloadRequest, 'fileName'>): string {
  const name = fileName.split('/').at(-1) ?? '';
  if (!/^[^\\:]+$/.test(name) || name.startsWith('.')) throw new Error(`Not an archive: ${name}`);
  return name;
}

/** Where the archive gathers until it can be unpacked. */
export function partFile(download: UnfinishedDownload): string {
  return join(download.folder, `${archiveName(download)}.part0`);
}

/** The one download that is under way or waits to go on, also after a restart. */
export class DownloadRecord {
  readonly #settings: LauncherSettings;

  constructor(settings: LauncherSettings) {
    this.#settings = settings;
  }

  get unfinished(): UnfinishedDownload | undefined {
    return this.#read(UNFINISHED);
  }

  get paused(): PausedDownloadRecord | undefined {
    return this.#read(PAUSED);
  }

  /** As the pages know it. */
  get pausedText(): string | undefined {
    return this.#settings.text(PAUSED);
  }

  begin(download: UnfinishedDownload): void {
    this.#settings.change({ [PAUSED]: undefined, [UNFINISHED]: JSON.stringify(download) });
  }

  identify(version: string): void {
    const download = this.unfinished;
    if (download) this.#settings.change({ [UNFINISHED]: JSON.stringify({ ...download, version }) });
  }

  pause(lastByte: number): void {
    const download = this.unfinished;
    if (!download) return;
    const record: PausedDownloadRecord = {
      lastByte,
      fileName: archiveName(download),
      game: download.game,
      fileSize: download.fileSize,
      isHtmlGame: download.isHtml,
    };
    this.#settings.change({ [PAUSED]: JSON.stringify(record) });
  }

  end(): void {
    this.#settings.change({ [PAUSED]: undefined, [UNFINISHED]: undefined });
  }

  #read<Value>(key: string): Value | undefined {
    const text = this.#settings.text(key);
    return text ? JSON.parse(text) : undefined;
  }
}
