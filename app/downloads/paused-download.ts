import type { DownloadRequest, PausedDownloadRecord } from '../../web/kernel/desktop/messages.ts';
import type { LauncherSettings } from '../settings/launcher-settings.ts';

const KEY = 'paused';

/** Last part of the archive's storage path: the archive's name on this computer too. */
export function archiveName({ fileName }: Pick<DownloadRequest, 'fileName'>): string {
  const name = fileName.split('/').at(-1) ?? '';
  if (!/^[^\\:]+$/.test(name) || name.startsWith('.')) throw new Error(`Not an archive: ${name}`);
  return name;
}

/** The one download that waits to go on, also after a restart. */
export class PausedDownload {
  readonly #settings: LauncherSettings;

  constructor(settings: LauncherSettings) {
    this.#settings = settings;
  }

  get text(): string | undefined {
    return this.#settings.text(KEY);
  }

  get record(): PausedDownloadRecord | undefined {
    try {
      return this.text ? JSON.parse(this.text) : undefined;
    } catch {
      return undefined;
    }
  }

  keep(request: DownloadRequest, lastByte: number): void {
    const record: PausedDownloadRecord = {
      lastByte,
      fileName: archiveName(request),
      game: request.game,
      fileSize: Number(request.fileSize),
      isHtmlGame: request.isHtml,
    };
    this.#settings.change({ [KEY]: JSON.stringify(record) });
  }

  forget(): void {
    if (this.text) this.#settings.change({ [KEY]: undefined });
  }
}
