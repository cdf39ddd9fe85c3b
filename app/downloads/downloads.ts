import { mkdir, rm, rmdir, stat, truncate } from 'node:fs/promises';
import type { DownloadRequest } from '../../web/kernel/desktop/messages.ts';
import type { Caller, Handlers } from '../channel/channel.ts';
import type { GameFolders } from '../games/game-folders.ts';
import { addManifest } from '../games/game-starter.ts';
import type { InstallStatus } from '../games/install-status.ts';
import { ArchiveDownload } from './archive-download.ts';
import { installBuild, isOccupied } from './build-installation.ts';
import { DownloadError, failureOf, failureOfStatus } from './failure.ts';
import { UNSURE_BYTES } from './file-writer.ts';
import { Listener } from './listener.ts';
import { untilConnected, type PatienceOptions } from './patience.ts';
import { ProgressReports } from './progress-reports.ts';
import {
  archiveName,
  partFile,
  type DownloadRecord,
  type UnfinishedDownload,
} from './download-record.ts';
import { checkVersion, type ByteRange } from './ranged-requests.ts';
import { dropDownload } from './recovery.ts';

const MANIFEST_TIMEOUT = 30_000;

interface Fetched {
  /** Bytes of the archive on disk. */
  readonly lastByte: number;
  /** HTML builds have none. */
  readonly manifest?: string | undefined;
}

/** A download from its start until the game is installed. */
interface Run {
  readonly listener: Listener;
  readonly download: UnfinishedDownload;
}

interface Running extends Run {
  readonly stopping: AbortController;
  /** Ends once nothing is written any more. */
  readonly fetched: Promise<Fetched>;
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
  #pausing: Promise<unknown> = Promise.resolve();
  /** What is being unpacked. */
  #installation: Run | undefined;
  #installing: Promise<void> = Promise.resolve();
  /** It may take a while until nothing of a download is left. */
  #isForgetting = false;

  readonly handlers = {
    download: (caller, request) => this.#download(caller, request),

    pause: async (caller) => {
      const lastByte = await this.pause();
      if (lastByte !== undefined) caller.reply('paused', lastByte);
    },

    abort: async (caller) => {
      const { record } = this.#options;
      const running = this.#stop();
      // Whoever clicks again meanwhile would abort the next one in the queue.
      const paused = !this.#isForgetting && record.paused && record.unfinished;
      const download = running?.download ?? paused;
      if (!download) return;
      if (running) await running.fetched.catch(() => undefined);
      await this.#forget(download);
      caller.reply('aborted');
    },

    'follow-download': (caller) => {
      const run = this.#installation ?? this.#running;
      if (!run) return;
      const { game, isHtml } = run.download;
      run.listener.moveTo(caller, { game, isHtml, isUnpacking: run === this.#installation });
    },

    'get-paused-download': (caller) =>
      caller.reply('paused-download', this.#options.record.pausedText),
  } satisfies Partial<Handlers>;

  constructor(options: DownloadsOptions) {
    this.#options = options;
  }

  get isBusy(): boolean {
    return Boolean(this.#running ?? this.#installation);
  }

  /** Keeps what has arrived, so that it can go on later. Answers nothing when nothing was running. */
  async pause(): Promise<number | undefined> {
    const running = this.#stop();
    if (!running) return undefined;
    const pause = this.#pause(running);
    this.#pausing = pause;
    return pause;
  }

  async #pause(running: Running): Promise<number | undefined> {
    try {
      const { lastByte } = await running.fetched;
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
    await this.#pausing;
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
    const start = { listener: new Listener(caller), download, stopping };
    const running = { ...start, fetched: this.#fetch(start, urls, this.#stop()) };
    this.#running = running;
    void caller.window.closed.then(() => {
      if (this.#running === running) void this.pause();
    });

    try {
      const { manifest } = await running.fetched;
      if (stopping.signal.aborted) return;
      this.#running = undefined;
      await (this.#installing = this.#install(running, manifest));
    } catch (error) {
      if (!stopping.signal.aborted) await this.#fail(running, error);
    }
  }

  async #fetch(
    { listener, download, stopping }: Omit<Running, 'fetched'>,
    urls: readonly string[],
    earlier: Running | undefined,
  ): Promise<Fetched> {
    // Two runs would write the same files.
    await earlier?.fetched.catch(() => undefined);
    await this.#installing.catch(() => undefined);
    const { fileSize, folder, isHtml } = download;
    const ranges = rangesFrom(await this.#reuse(download), urls, fileSize);
    const position = ranges[0]?.start ?? fileSize;
    const { record } = this.#options;
    const version = position > 0 ? record.unfinished?.version : undefined;
    record.begin({ ...download, version });
    await makeFolder(folder);
    await this.#checkPlace(download, folder);
    const reports = new ProgressReports(listener, fileSize, position);
    const { signal } = stopping;
    const archive = new ArchiveDownload({
      source: this.#address(download, archiveName(download)),
      version,
      onVersion: (version) => record.identify(version),
      file: partFile(download),
      position,
      ranges,
      signal,
      onProgress: (reached) => reports.report(reached),
      onWaiting: (reached) => reports.reportWaiting(reached),
    });
    const lastByte = await archive.run().finally(() => reports.close());
    if (isHtml || signal.aborted) return { lastByte };
    const onWaiting = () => reports.reportWaiting(lastByte);
    return { lastByte, manifest: await this.#fetchManifest(download, { signal, onWaiting }) };
  }

  async #install(run: Run, manifest?: string): Promise<void> {
    const { listener, download } = run;
    const { folders, record, status } = this.#options;
    const archive = partFile(download);
    const place = () => folders.build(download.game.id, download.isHtml);
    this.#installation = run;
    listener.tell('downloaded');
    try {
      let folder: string;
      do {
        folder = place();
        await this.#checkPlace(download, folder);
        await installBuild(archive, folder, download.isHtml, async (unpacked) => {
          if (manifest !== undefined) await addManifest(unpacked, manifest);
        });
        // The player may choose another games folder at any time, and then looks for the game there.
      } while (folder !== place());
    } finally {
      this.#installation = undefined;
    }
    // The page does the same and may know a newer version, but can be gone before it hears of it.
    status.installed(download);
    record.end();
    listener.tell('installed', download.isHtml);
    try {
      await rm(archive);
      // Only where the build went elsewhere is nothing left in it.
      await rmdir(download.folder).catch(() => undefined);
    } catch (error) {
      console.error(`The archive ${archive} can't be deleted:`, error);
      if (failureOf(error) === 'no-space') listener.tell('disk-full');
    }
  }

  /**
   * Players choose any folder for their games. One that is named like a game's may lie there
   * already, such as the pictures of a year: they would go with the game when it is uninstalled.
   */
  async #checkPlace(download: UnfinishedDownload, folder: string): Promise<void> {
    if (this.#options.status.isInstalled(download) || !(await isOccupied(folder))) return;
    throw new DownloadError('occupied', `Other files lie in ${folder}`);
  }

  /** Whatever can still be used waits to be resumed. */
  async #fail(running: Running, error: unknown): Promise<void> {
    const { listener, download } = running;
    console.error('The download has failed:', error);
    if (this.#running === running) this.#running = undefined;
    const failure = failureOf(error);
    if (failure === 'damaged' || failure === 'server' || failure === 'replaced') {
      await this.#forget(download);
      listener.tell('aborted', failure);
      return;
    }
    const lastByte = await this.#keep(running);
    listener.tell('paused', lastByte);
    if (failure !== 'connection') listener.tell('download-failed', failure);
  }

  /** Of an archive that didn't arrive as a whole, the last bytes may be missing or wrong. */
  async #keep({ listener, download, fetched }: Running): Promise<number> {
    const { paused } = this.#options.record;
    // It could not even go on.
    if (paused) return paused.lastByte;
    const file = partFile(download);
    // A disk that has been taken out still has it.
    const { size } = await stat(file).catch(() => ({ size: listener.reached }));
    const lastByte = await fetched.then(
      () => size,
      () => Math.max(0, size - UNSURE_BYTES),
    );
    // Makes room for the record, too, on a disk that is full.
    if (lastByte < size) await truncate(file, lastByte).catch((error) => console.error(error));
    this.#options.record.pause(lastByte);
    return lastByte;
  }

  async #forget(download: UnfinishedDownload): Promise<void> {
    this.#isForgetting = true;
    await dropDownload(download).finally(() => (this.#isForgetting = false));
    this.#options.record.end();
  }

  /** Bytes of an earlier run that belong to this very archive; those of any other are removed. */
  async #reuse(download: UnfinishedDownload): Promise<number> {
    const { paused, unfinished } = this.#options.record;
    if (!unfinished) return 0;
    const isSame =
      partFile(unfinished) === partFile(download) && unfinished.fileSize === download.fileSize;
    if (!paused || !isSame) {
      await dropDownload(unfinished);
      return 0;
    }
    // A disk that is not connected still has them.
    await makeFolder(download.folder);
    const { size } = await stat(partFile(download)).catch(() => ({ size: 0 }));
    return Math.min(size, paused.lastByte);
  }

  #address({ game, isHtml, os }: UnfinishedDownload, file: string): string {
    const folder = isHtml ? `games/html/${game.id}` : `games/${game.id}/${os.toLowerCase()}`;
    return `${this.#options.bucket}/${folder}/${encodeURIComponent(file)}`;
  }

  /** A game without one can't be started, but it is installed. */
  async #fetchManifest(
    download: UnfinishedDownload,
    options: PatienceOptions,
  ): Promise<string | undefined> {
    const address = this.#address(download, 'manifest.json');
    const archive = this.#address(download, archiveName(download));
    const ask = async () => {
      const signal = AbortSignal.any([options.signal, AbortSignal.timeout(MANIFEST_TIMEOUT)]);
      const { ok, status, text } = await getText(address, signal).catch((cause: unknown) => {
        throw new DownloadError('connection', 'There is no answer', { cause });
      });
      if (!ok) throw new DownloadError(failureOfStatus(status), `${address} answered ${status}`);
      // A newer build has a manifest of its own, which may name another executable.
      const version = this.#options.record.unfinished?.version;
      if (version) await checkVersion(archive, version, options.signal);
      return text;
    };
    try {
      return await untilConnected(ask, options);
    } catch (error) {
      if (failureOf(error) === 'replaced') throw error;
      if (!options.signal.aborted) console.error('There is no manifest:', error);
      return undefined;
    }
  }
}

/** Fails, too, where the disk with the games is not connected. */
async function makeFolder(folder: string): Promise<void> {
  try {
    await mkdir(folder, { recursive: true });
  } catch (cause) {
    const failure = failureOf(cause) === 'no-space' ? 'no-space' : 'no-access';
    throw new DownloadError(failure, `The folder ${folder} can't be made`, { cause });
  }
}

async function getText(address: string, signal: AbortSignal) {
  const response = await fetch(address, { signal });
  return { ok: response.ok, status: response.status, text: await response.text() };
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
