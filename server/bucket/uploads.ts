import { randomUUID } from 'node:crypto';
import { createWriteStream, existsSync } from 'node:fs';
import { mkdir, readdir, readFile, rm, stat, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { badRequest, notFound } from '../frame/errors.ts';
import type { SignedAddresses } from './signed-addresses.ts';

/** Pages cut a file into parts of this size; only the last one may be smaller. */
export const PART_SIZE = 10 * 1024 * 1024;
const WHOLE = 'whole';
/** In milliseconds: what nobody has asked for by then is not wanted any more. */
export const LIFETIME = 2 * 24 * 3_600_000;

export interface OpenUpload {
  readonly uploadId: string;
  /** One signed address for each part, by its index. */
  readonly urls: Readonly<Record<string, string>>;
}

/** A part as the page reports it: its number counts from 1, its tag is what `receive` gave. */
export interface UploadedPart {
  readonly PartNumber: number;
  readonly ETag: string;
}

/** What an upload was opened for. */
interface Purpose {
  readonly target: string;
  readonly size: number;
}

/**
 * Files that arrive in parts. Each upload is a folder, so it outlives a restart: it holds the
 * purpose, the file into which every part is written at its place, and for each part that has
 * arrived an empty file named by its number and tag.
 */
export class Uploads {
  readonly #folder: string;
  readonly #addresses: SignedAddresses;
  readonly #arriving = new Map<string, Readable>();
  readonly #completing = new Map<string, Promise<void>>();

  constructor(folder: string, addresses: SignedAddresses) {
    this.#folder = folder;
    this.#addresses = addresses;
  }

  async open(target: string, size: number): Promise<OpenUpload> {
    const uploadId = randomUUID();
    await mkdir(join(this.#folder, uploadId), { recursive: true });
    await writeFile(this.#file(uploadId, 'purpose.json'), JSON.stringify({ target, size }));
    await writeFile(this.#file(uploadId, WHOLE), '');
    const parts = Math.max(1, Math.ceil(size / PART_SIZE));
    const addressOf = (index: number) =>
      this.#addresses.sign('PUT', `/uploads/${uploadId}/${index}`);
    return {
      uploadId,
      urls: Object.fromEntries(
        Array.from({ length: parts }, (_, index) => [index, addressOf(index)]),
      ),
    };
  }

  /** Keeps the part with that index and answers with its tag. */
  async receive(uploadId: string, index: number, length: number, body: Readable): Promise<string> {
    const { size } = await this.#purposeOf(uploadId);
    if (!existsSync(this.#file(uploadId, WHOLE))) throw notFound('The upload is complete');
    const start = index * PART_SIZE;
    if (!(start < size)) throw notFound('There is no such part');
    const wanted = Math.min(PART_SIZE, size - start);
    if (length !== wanted) throw badRequest(`The part must have ${wanted} bytes`);
    const part = `${index + 1}.`;
    const arriving = `${uploadId}/${part}`;
    // Whoever sends it again has lost the line on which it came first: we hear of that much later.
    this.#arriving.get(arriving)?.destroy();
    this.#arriving.set(arriving, body);
    try {
      // Sent again, a part takes the place of what came before.
      for (const name of await readdir(join(this.#folder, uploadId))) {
        if (name.startsWith(part)) await rm(this.#file(uploadId, name));
      }
      await pipeline(body, createWriteStream(this.#file(uploadId, WHOLE), { flags: 'r+', start }));
      const tag = randomUUID();
      await writeFile(this.#file(uploadId, part + tag), '');
      return `"${tag}"`;
    } finally {
      if (this.#arriving.get(arriving) === body) this.#arriving.delete(arriving);
    }
  }

  /**
   * Hands the whole file to `take`, which moves it to its place. It stays here until that has
   * worked, so that a failed attempt can be made again. Whoever lost the answer may ask again too.
   */
  async complete(
    uploadId: string,
    parts: readonly UploadedPart[],
    take: (file: string, target: string) => Promise<void>,
  ): Promise<void> {
    const purpose = await this.#purposeOf(uploadId);
    const arrived = await readdir(join(this.#folder, uploadId));
    const isComplete =
      parts.length === Math.ceil(purpose.size / PART_SIZE) &&
      parts.every(
        ({ PartNumber, ETag }, index) =>
          PartNumber === index + 1 && arrived.includes(`${PartNumber}.${ETag.replaceAll('"', '')}`),
      );
    if (!isComplete) throw badRequest('A part is missing or out of order');
    const file = this.#file(uploadId, WHOLE);
    const completing =
      this.#completing.get(uploadId) ??
      (existsSync(file) ? take(file, purpose.target) : Promise.resolve());
    this.#completing.set(uploadId, completing);
    await completing.finally(() => this.#completing.delete(uploadId));
  }

  async #purposeOf(uploadId: string): Promise<Purpose> {
    if (!/^[\w-]+$/.test(uploadId)) throw notFound('There is no such upload');
    try {
      return JSON.parse(await readFile(this.#file(uploadId, 'purpose.json'), 'utf8')) as Purpose;
    } catch {
      throw notFound('There is no such upload');
    }
  }

  /** Uploads go once their addresses have long expired. */
  async removeOld(): Promise<void> {
    for (const name of await readdir(this.#folder).catch(() => [])) {
      const folder = join(this.#folder, name);
      const entry = await stat(folder).catch(() => null);
      if (entry && entry.mtimeMs < Date.now() - LIFETIME) {
        await rm(folder, { recursive: true, force: true });
      }
    }
  }

  #file(uploadId: string, name: string): string {
    return join(this.#folder, uploadId, name);
  }
}
