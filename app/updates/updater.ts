import { createHash, type KeyObject } from 'node:crypto';
import { createReadStream, createWriteStream } from 'node:fs';
import { mkdir, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { Readable, Transform } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import type { ReadableStream } from 'node:stream/web';
import {
  LATEST,
  isNewer,
  readRelease,
  type ReleaseFile,
  type ReleaseSystem,
} from './release-feed.ts';

/** Takes what happens during an update, one line each. */
export interface UpdateLog {
  info(line: string): void;
  error(line: string): void;
}

export interface UpdaterOptions {
  /** Origin of the bucket that holds the releases. */
  readonly bucket: string;
  readonly publicKey: KeyObject;
  /** The version that runs. */
  readonly version: string;
  readonly system: ReleaseSystem;
  /** Where a new version waits until it is installed. */
  readonly folder: string;
  readonly log: UpdateLog;
}

const PROGRESS_INTERVAL = 1000;

/** Looks for a newer version and brings it here. Whatever goes wrong leaves things as they are. */
export class Updater {
  readonly #options: UpdaterOptions;

  constructor(options: UpdaterOptions) {
    this.#options = options;
  }

  /** Answers with the path of a newer version's checked file, or nothing. */
  async fetchUpdate(): Promise<string | undefined> {
    const { bucket, publicKey, version, system, folder, log } = this.#options;
    try {
      const release = readRelease(await this.#get(`${bucket}/${LATEST}`).then(text), publicKey);
      const file = release.files[system];
      if (!file || !isNewer(release.version, version)) {
        log.info('No updates available');
        // An installer of the last update can lie there, and may still be ending.
        await rm(folder, { recursive: true, force: true }).catch(() => undefined);
        return undefined;
      }
      log.info(`Update available: ${release.version}`);
      const path = await this.#download(file);
      log.info(`Update downloaded: ${release.version}`);
      return path;
    } catch (error) {
      const { message, stack } = error as Error;
      log.error(`Update error: ${message}\n${stack}`);
      return undefined;
    }
  }

  async #download({ name, size, sha512 }: ReleaseFile): Promise<string> {
    const { bucket, folder } = this.#options;
    if (!/^[\w.-]+$/.test(name)) throw new Error(`"${name}" is no file name`);
    const path = join(folder, name);
    // It waits there where a player stayed in the version that ran, or may not replace it.
    if ((await hashOf(path).catch(() => undefined)) === sha512) return path;
    const response = await this.#get(`${bucket}/desktop/${name}`);
    await rm(folder, { recursive: true, force: true }).catch(() => undefined);
    await mkdir(folder, { recursive: true });
    const hash = createHash('sha512');
    let received = 0;
    const check = new Transform({
      transform(chunk: Buffer, _encoding, done) {
        received += chunk.length;
        hash.update(chunk);
        done(received > size ? new Error('The update is larger than announced') : null, chunk);
      },
    });
    const report = this.#reportProgress(() => received, size);
    try {
      await pipeline(
        Readable.fromWeb(response.body as ReadableStream),
        check,
        createWriteStream(path),
      );
      if (received !== size) throw new Error('The update is not complete');
      if (hash.digest('base64') !== sha512) throw new Error('The update is damaged');
      return path;
    } catch (error) {
      await rm(path, { force: true });
      throw error;
    } finally {
      clearInterval(report);
    }
  }

  #reportProgress(received: () => number, size: number): NodeJS.Timeout {
    const start = Date.now();
    return setInterval(() => {
      const speed = Math.round((received() * 1000) / (Date.now() - start));
      const percent = ((received() / size) * 100).toFixed(2);
      this.#options.log.info(`Download speed: ${speed} Downloaded ${percent}%`);
    }, PROGRESS_INTERVAL);
  }

  async #get(address: string): Promise<Response> {
    const response = await fetch(address);
    if (!response.ok) throw new Error(`${address} answered ${response.status}`);
    return response;
  }
}

async function hashOf(path: string): Promise<string> {
  const hash = createHash('sha512');
  await pipeline(createReadStream(path), hash);
  return hash.digest('base64');
}

const text = (response: Response) => response.text();
