import { mkdir, readdir, rm, rmdir, stat, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { DownloadRequest, DownloadStatus } from '../../web/kernel/desktop/messages.ts';
import type { Caller, Handlers } from '../channel/channel.ts';
import type { GameFolders } from '../games/game-folders.ts';
import type { InstallStatus } from '../games/install-status.ts';
import { ArchiveDownload } from './archive-download.ts';
import { installBuild } from './build-installation.ts';
import { DownloadError, failureOf } from './failure.ts';
import { archiveName, type PausedDownload } from './paused-download.ts';
import type { ByteRange } from './ranged-requests.ts';

/** Reports come often enough to look alive, and seldom enough to cost nothing. */
const REPORT_INTERVAL = 100;
const MEGABYTE = 1024 * 1024;

interface Running {
  readonly request: DownloadRequest;
  readonly caller: Caller;
  readonly folder: string;
  readonly partFile: string;
  readonly stopping: AbortController;
  /** Ends with the bytes on disk, once nothing is written any more. */
  readonly fetched: Promise<number>;
}

interface DownloadsOptions {
  readonly folders: GameFolders;
  readonly paused: PausedDownload;
  readonly status: InstallStatus;
  readonly bucket: string;
}

/** Brings one build after the other from the storage into its folder. */
export class Downloads {
  readonly #options: DownloadsOptions;
  #running: Running | undefined;
  #installing: Promise<void> = Promise.resolve();

  readonly handlers = {
    download: (caller, request) => this.#download(caller, request),

    pause: async (caller) => {
      const lastByte = await this.pause();
      if (lastByte !== undefined) caller.reply('paused', lastByte);
    },

    abort: async (caller) => {
      const running = this.#stop();
      const record = this.#options.paused.record;
      if (!running && !record) return;
      await running?.fetched.catch(() => undefined);
      const { folders, paused } = this.#options;
      await this.#clean(running?.folder ?? folders.build(record!.game.id, record!.isHtmlGame));
      paused.forget();
      caller.reply('aborted');
    },

    'get-paused-download': (caller) => caller.reply('paused-download', this.#options.paused.text),
  } satisfies Partial<Handlers>;

  constructor(options: DownloadsOptions) {
    this.#options = options;
  }

  /** Keeps what has arrived, so that it can go on later. Answers nothing when nothing was running. */
  async pause(): Promise<number | undefined> {
    const running = this.#stop();
    if (!running) return undefined;
    const lastByte = await running.fetched;
    this.#options.paused.keep(running.request, lastByte);
    return lastByte;
  }

  /** Leaves nothing half done. */
  async end(): Promise<void> {
    await this.pause().catch((error) => console.error(error));
    await this.#installing.catch(() => undefined);
  }

  /** Takes the download that is being fetched out of its run. One that is unpacked runs to its end. */
  #stop(): Running | undefined {
    const running = this.#running;
    this.#running = undefined;
    running?.stopping.abort();
    return running;
  }

  async #download(caller: Caller, request: DownloadRequest): Promise<void> {
    const folder = this.#options.folders.build(request.game.id, request.isHtml);
    const archive = archiveName(request);
    const partFile = join(folder, `${archive}.part0`);
    const stopping = new AbortController();
    const start = { request, caller, folder, partFile, stopping };
    const running = { ...start, fetched: this.#fetch(start, this.#stop()) };
    this.#running = running;
    // A page that is gone hears no progress and sends no pause: its next one finds it waiting.
    caller.gone.addEventListener('abort', () => {
      if (this.#running === running) void this.pause().catch((error) => console.error(error));
    });

    try {
      await running.fetched;
      if (this.#running !== running) return;
      this.#running = undefined;
      await (this.#installing = this.#install(running, archive));
    } catch (error) {
      console.error('The download has failed:', error);
      if (this.#running === running) this.#running = undefined;
      await this.#clean(folder);
      caller.reply('aborted', failureOf(error));
    }
  }

  async #fetch(
    { request, caller, folder, partFile, stopping }: Omit<Running, 'fetched'>,
    earlier: Running | undefined,
  ): Promise<number> {
    // Two runs would write the same files.
    await earlier?.fetched.catch(() => undefined);
    await mkdir(folder, { recursive: true });
    const ranges = rangesFrom(await this.#reuse(request, partFile), request);
    const position = ranges[0]?.start ?? Number(request.fileSize);
    this.#options.paused.forget();
    const download = new ArchiveDownload({
      source: this.#address(request, archiveName(request)),
      file: partFile,
      position,
      ranges,
      signal: stopping.signal,
      onProgress: reporter(caller, request, position),
    });
    return download.run();
  }

  async #install({ request, caller, folder, partFile }: Running, archive: string): Promise<void> {
    caller.reply('downloaded');
    await installBuild(partFile, folder, async (unpacked) => {
      if (!request.isHtml) await this.#fetchManifest(request, unpacked);
    });
    // The page records it; without a page nobody else would.
    if (caller.gone.aborted) this.#options.status.installed(request);
    caller.reply('installed', request.isHtml);
    try {
      await rm(partFile);
    } catch (error) {
      console.error(`The archive ${archive} can't be deleted:`, error);
      if (failureOf(error) === 'no-space') caller.reply('disk-full');
    }
  }

  /** Bytes of an earlier run that belong to this very archive; everything else of one is removed. */
  async #reuse(request: DownloadRequest, partFile: string): Promise<number> {
    const { paused, folders } = this.#options;
    const record = paused.record;
    const isSame =
      record !== undefined &&
      String(record.game.id) === String(request.game.id) &&
      record.isHtmlGame === request.isHtml &&
      record.fileName === archiveName(request) &&
      Number(record.fileSize) === Number(request.fileSize);
    if (record && !isSame) await this.#clean(folders.build(record.game.id, record.isHtmlGame));
    if (!isSame) {
      await this.#removeParts(folders.build(request.game.id, request.isHtml));
      return 0;
    }
    const size = await stat(partFile).then(
      (file) => file.size,
      () => 0,
    );
    return Math.min(size, record.lastByte);
  }

  /** A build that never arrived leaves no folder either. */
  async #clean(folder: string): Promise<void> {
    await this.#removeParts(folder);
    await rmdir(folder).catch(() => undefined);
  }

  async #removeParts(folder: string): Promise<void> {
    const names = await readdir(folder).catch(() => []);
    for (const name of names.filter((entry) => /\.part\d+$/.test(entry))) {
      const file = join(folder, name);
      await rm(file, { force: true }).catch((error) =>
        console.error(`Error while deleting file ${file}`, error),
      );
    }
  }

  #address({ game, isHtml, os }: DownloadRequest, file: string): string {
    const folder = isHtml ? `games/html/${game.id}` : `games/${game.id}/${os.toLowerCase()}`;
    return `${this.#options.bucket}/${folder}/${encodeURIComponent(file)}`;
  }

  /** A game without one can't be started, but it is installed. */
  async #fetchManifest(request: DownloadRequest, folder: string): Promise<void> {
    try {
      const response = await fetch(this.#address(request, 'manifest.json'));
      if (!response.ok) throw new Error(`${response.url} answered ${response.status}`);
      await writeFile(join(folder, 'manifest.json'), await response.text());
    } catch (error) {
      console.error('The manifest did not arrive:', error);
    }
  }
}

/** The parts that the page asks for, from the byte on at which our file ends. */
function rangesFrom(position: number, { urls, fileSize }: DownloadRequest): ByteRange[] {
  const ranges = urls.map((url) => {
    const range = new URL(url, 'http://localhost').searchParams.get('Range');
    const [, start, end] = /^bytes=(\d+)-(\d+)$/.exec(range ?? '') ?? [];
    if (start === undefined || end === undefined) {
      throw new DownloadError('server', `Not a part of a file: ${url}`);
    }
    return { start: Number(start), end: Number(end) };
  });
  // Our file may hold less than the page believes.
  const first = ranges[0]?.start ?? Number(fileSize);
  if (position < first) ranges.unshift({ start: position, end: first - 1 });

  let next = Math.min(position, first);
  for (const { start, end } of ranges) {
    if (start !== next || end < start) throw new DownloadError('server', 'The parts leave gaps');
    next = end + 1;
  }
  if (next !== Number(fileSize)) throw new DownloadError('server', 'The parts are not complete');
  return ranges;
}

function reporter({ reply }: Caller, request: DownloadRequest, resumedAt: number) {
  const start = performance.now();
  const fileSize = Number(request.fileSize);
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
