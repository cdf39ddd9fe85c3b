import { mkdir, rm, stat, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import type { DownloadRequest, DownloadStatus } from '../../web/kernel/desktop/messages.ts';
import type { Caller, Handlers } from '../channel/channel.ts';
import type { GameFolders } from '../games/game-folders.ts';
import type { InstallStatus } from '../games/install-status.ts';
import { ArchiveDownload } from './archive-download.ts';
import { installBuild } from './build-installation.ts';
import { DownloadError, failureOf } from './failure.ts';
import {
  archiveName,
  partFile,
  type DownloadRecord,
  type UnfinishedDownload,
} from './download-record.ts';
import type { ByteRange } from './ranged-requests.ts';
import { clearAway } from './recovery.ts';

/** Reports come often enough to look alive, and seldom enough to cost nothing. */
const REPORT_INTERVAL = 100;
const MEGABYTE = 1024 * 1024;
const MANIFEST_TRIES = 3;

interface Running {
  readonly caller: Caller;
  readonly download: UnfinishedDownload;
  readonly stopping: AbortController;
  /** Ends with the bytes on disk, once nothing is written any more. */
  readonly fetched: Promise<number>;
}

interface DownloadsOptions {
  readonly folders: GameFolders;
  readonly record: DownloadRecord;
  readonly status: InstallStatus;
  readonly bucket: string;
}

/** Brings one build after the other from the storage into its folder. */
export class Downloads {
  readonly #options: DownloadsOptions;
  /** What is being fetched. Whoever takes it out of here ends it, too. */
  #running: Running | undefined;
  #installing: Promise<void> = Promise.resolve();

  readonly handlers = {
    download: (caller, request) => this.#download(caller, request),

    pause: async (caller) => {
      const lastByte = await this.pause();
      if (lastByte !== undefined) caller.reply('paused', lastByte);
    },

    abort: async (caller) => {
      const { record } = this.#options;
      const running = this.#stop();
      const download = running?.download ?? (record.paused && record.unfinished);
      if (!download) return;
      await running?.fetched.catch(() => undefined);
      await this.#forget(download);
      caller.reply('aborted');
    },

    'get-paused-download': (caller) =>
      caller.reply('paused-download', this.#options.record.pausedText),
  } satisfies Partial<Handlers>;

  constructor(options: DownloadsOptions) {
    this.#options = options;
  }

  /** Keeps what has arrived, so that it can go on later. Answers nothing when nothing was running. */
  async pause(): Promise<number | undefined> {
    const running = this.#stop();
    if (!running) return undefined;
    try {
      const lastByte = await running.fetched;
      this.#options.record.pause(lastByte);
      return lastByte;
    } catch (error) {
      await this.#fail(running, error);
      return undefined;
    }
  }

  /** Leaves nothing half done. */
  async end(): Promise<void> {
    await this.pause();
    await this.#installing.catch(() => undefined);
  }

  /** Takes the download that is being fetched out of its run. One that is unpacked runs to its end. */
  #stop(): Running | undefined {
    const running = this.#running;
    this.#running = undefined;
    running?.stopping.abort();
    return running;
  }

  async #download(caller: Caller, { urls, ...request }: DownloadRequest): Promise<void> {
    const folder = this.#options.folders.build(request.game.id, request.isHtml);
    const download = { ...request, fileSize: Number(request.fileSize), folder };
    const stopping = new AbortController();
    const start = { caller, download, stopping };
    const running = { ...start, fetched: this.#fetch(start, urls, this.#stop()) };
    this.#running = running;
    // A page that is gone hears no progress and sends no pause: its next one finds it waiting.
    caller.gone.addEventListener('abort', () => {
      if (this.#running === running) void this.pause();
    });

    try {
      await running.fetched;
      if (stopping.signal.aborted) return;
      this.#running = undefined;
      await (this.#installing = this.#install(caller, download));
    } catch (error) {
      if (!stopping.signal.aborted) await this.#fail(running, error);
    }
  }

  async #fetch(
    { caller, download, stopping }: Omit<Running, 'fetched'>,
    urls: readonly string[],
    earlier: Running | undefined,
  ): Promise<number> {
    // Two runs would write the same files.
    await earlier?.fetched.catch(() => undefined);
    await this.#installing.catch(() => undefined);
    const ranges = rangesFrom(await this.#reuse(download), urls, download.fileSize);
    const position = ranges[0]?.start ?? download.fileSize;
    await mkdir(download.folder, { recursive: true });
    this.#options.record.begin(download);
    return new ArchiveDownload({
      source: this.#address(download, archiveName(download)),
      file: partFile(download),
      position,
      ranges,
      signal: stopping.signal,
      onProgress: reporter(caller, download.fileSize, position),
    }).run();
  }

  async #install(caller: Caller, download: UnfinishedDownload): Promise<void> {
    const { record, status } = this.#options;
    const archive = partFile(download);
    caller.reply('downloaded');
    await installBuild(archive, download.folder, async (unpacked) => {
      if (!download.isHtml) await this.#fetchManifest(download, unpacked);
    });
    // The page records it; without a page nobody else would.
    if (caller.gone.aborted) status.installed(download);
    record.end();
    caller.reply('installed', download.isHtml);
    try {
      await rm(archive);
    } catch (error) {
      console.error(`The archive ${archive} can't be deleted:`, error);
      if (failureOf(error) === 'no-space') caller.reply('disk-full');
    }
  }

  async #fail({ caller, download }: Running, error: unknown): Promise<void> {
    console.error('The download has failed:', error);
    if (this.#running?.download === download) this.#running = undefined;
    await this.#forget(download);
    caller.reply('aborted', failureOf(error));
  }

  async #forget(download: UnfinishedDownload): Promise<void> {
    await clearAway(download);
    this.#options.record.end();
  }

  /** Bytes of an earlier run that belong to this very archive; those of any other are removed. */
  async #reuse(download: UnfinishedDownload): Promise<number> {
    const { paused, unfinished } = this.#options.record;
    if (!unfinished) return 0;
    const isSame =
      partFile(unfinished) === partFile(download) && unfinished.fileSize === download.fileSize;
    if (!paused || !isSame) {
      await clearAway(unfinished);
      return 0;
    }
    const { size } = await stat(partFile(download)).catch(() => ({ size: 0 }));
    return Math.min(size, paused.lastByte);
  }

  #address({ game, isHtml, os }: UnfinishedDownload, file: string): string {
    const folder = isHtml ? `games/html/${game.id}` : `games/${game.id}/${os.toLowerCase()}`;
    return `${this.#options.bucket}/${folder}/${encodeURIComponent(file)}`;
  }

  /** A game without one can't be started, but it is installed. */
  async #fetchManifest(download: UnfinishedDownload, folder: string): Promise<void> {
    for (let attempt = 1; attempt <= MANIFEST_TRIES; attempt++) {
      try {
        const response = await fetch(this.#address(download, 'manifest.json'), {
          signal: AbortSignal.timeout(30_000),
        });
        if (response.ok) {
          return await writeFile(join(folder, 'manifest.json'), await response.text());
        }
        console.error(`${response.url} answered ${response.status}`);
        if (response.status === 404) return;
      } catch (error) {
        console.error('The manifest did not arrive:', error);
      }
      await wait(attempt * 1000);
    }
  }
}

/** The parts that the page asks for, from the byte on at which our file ends. */
function rangesFrom(position: number, urls: readonly string[], fileSize: number): ByteRange[] {
  const ranges = urls.map((url) => {
    const range = new URL(url, 'http://localhost').searchParams.get('Range');
    const [, start, end] = /^bytes=(\d+)-(\d+)$/.exec(range ?? '') ?? [];
    if (start === undefined || end === undefined) {
      throw new DownloadError('server', `Not a part of a file: ${url}`);
    }
    return { start: Number(start), end: Number(end) };
  });
  // Our file may hold less than the page believes.
  const first = ranges[0]?.start ?? fileSize;
  if (position < first) ranges.unshift({ start: position, end: first - 1 });

  let next = Math.min(position, first);
  for (const { start, end } of ranges) {
    if (start !== next || end < start) throw new DownloadError('server', 'The parts leave gaps');
    next = end + 1;
  }
  if (next !== fileSize) throw new DownloadError('server', 'The parts are not complete');
  return ranges;
}

function reporter({ reply }: Caller, fileSize: number, resumedAt: number) {
  const start = performance.now();
  let last = -Infinity;

  return (downloadedBytes: number): void => {
    const now = performance.now();
    if (now - last < REPORT_INTERVAL && downloadedBytes < fileSize) return;
    last = now;
    const bytesPerSecond = ((downloadedBytes - resumedAt) * 1000) / (now - start);
    const status: DownloadStatus = {
      progress: Math.round((downloadedBytes / fileSize) * 100),
      speed: bytesPerSecond / MEGABYTE,
      eta: (fileSize - downloadedBytes) / bytesPerSecond,
      downloadedBytes,
      fileSize,
    };
    reply('download-status', status);
  };
}
