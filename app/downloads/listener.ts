import type { DownloadStatus, FollowedDownload } from '../../web/kernel/desktop/messages.ts';
import type { Caller } from '../channel/channel.ts';

/** Whoever hears of a download: the page that began it, or the one that was loaded in its place. */
export class Listener {
  #page: Caller;
  #status: DownloadStatus | undefined;

  constructor(page: Caller) {
    this.#page = page;
  }

  /** Bytes of the archive that have come, by the last report. */
  get reached(): number {
    return this.#status?.downloadedBytes ?? 0;
  }

  readonly tell: Caller['reply'] = (...message) => this.#page.reply(...message);

  report(status: DownloadStatus): void {
    this.#status = status;
    this.tell('download-status', status);
  }

  /** From now on it is `page`, which is told how things stand. */
  moveTo(page: Caller, download: Omit<FollowedDownload, 'status'>): void {
    this.#page = page;
    this.tell('followed', { ...download, status: this.#status });
  }
}
