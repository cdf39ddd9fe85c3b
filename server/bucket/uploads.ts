import { randomUUID } from 'node:crypto';
import { createReadStream, createWriteStream } from 'node:fs';
import { mkdir, readdir, readFile, rm, stat, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { badRequest, notFound } from '../frame/errors.ts';
import type { SignedAddresses } from './signed-addresses.ts';

/** Pages cut a file into parts of this size; only the last one may be smaller. */
export const PART_SIZE = 10 * 1024 * 1024;
const CHUNK_SIZE = 1024 * 1024;
const LIFETIME = 2 * 24 * 3_600_000;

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

async function* atMost(limit: number, chunks: AsyncIterable<Buffer>) {
  let size = 0;
  for await (const chunk of chunks) {
    size += chunk.length;
    if (size > limit) throw badRequest('The part is too large');
    yield chunk;
  }
}

/**
 * Files that arrive in parts. Each upload is a folder that holds its purpose and its parts, so it
 * outlives a restart; a part's file is named by its number and its tag.
 */
export class Uploads {
  readonly #folder: string;
  readonly #addresses: SignedAddresses;

  constructor(folder: string, addresses: SignedAddresses) {
    this.#folder = folder;
    this.#addresses = addresses;
  }

  async open(target: string, size: number): Promise<OpenUpload> {
    const uploadId = randomUUID();
    await this.#removeAbandoned();
    await mkdir(join(this.#folder, uploadId), { recursive: true });
    await writeFile(this.#file(uploadId, 'purpose.json'), JSON.stringify({ target, size }));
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
  async receive(uploadId: string, index: number, body: Readable): Promise<string> {
    await this.#purposeOf(uploadId);
    const tag = randomUUID();
    const file = this.#partFile(uploadId, index + 1, tag);
    try {
      await pipeline(body, (chunks) => atMost(PART_SIZE, chunks), createWriteStream(file));
    } catch (error) {
      await rm(file, { force: true });
      throw error;
    }
    return `"${tag}"`;
  }

  /**
   * Joins the parts and hands the whole file to `take`, which moves it to its place. The parts
   * stay until that has worked, so that a failed attempt can be made again.
   */
  async complete(
    uploadId: string,
    target: string,
    parts: readonly UploadedPart[],
    take: (file: string) => Promise<void>,
  ): Promise<void> {
    const purpose = await this.#purposeOf(uploadId);
    if (purpose.target !== target) throw badRequest('The upload was started for another file');
    const files = parts.map(({ PartNumber, ETag }, index) => {
      const tag = /^"([\w-]+)"$/.exec(ETag)?.[1];
      if (!tag || PartNumber !== index + 1) throw badRequest('A part is missing or out of order');
      return this.#partFile(uploadId, PartNumber, tag);
    });
    const sizes = await Promise.all(files.map(async (file) => (await stat(file)).size)).catch(
      () => {
        throw badRequest('A part has not arrived');
      },
    );
    if (sizes.reduce((sum, size) => sum + size, 0) !== purpose.size) {
      throw badRequest('The parts do not make up the whole file');
    }
    const whole = this.#file(uploadId, `${randomUUID()}.whole`);
    try {
      for (const file of files) {
        await pipeline(
          createReadStream(file, { highWaterMark: CHUNK_SIZE }),
          createWriteStream(whole, { flags: 'a' }),
        );
      }
      await take(whole);
    } finally {
      await rm(whole, { force: true });
    }
    await rm(join(this.#folder, uploadId), { recursive: true, force: true });
  }

  async #purposeOf(uploadId: string): Promise<Purpose> {
    if (!/^[\w-]+$/.test(uploadId)) throw notFound('There is no such upload');
    try {
      return JSON.parse(await readFile(this.#file(uploadId, 'purpose.json'), 'utf8')) as Purpose;
    } catch {
      throw notFound('There is no such upload');
    }
  }

  /** Uploads that were never completed go once their addresses have long expired. */
  async #removeAbandoned(): Promise<void> {
    for (const name of await readdir(this.#folder).catch(() => [])) {
      const folder = join(this.#folder, name);
      const { mtimeMs } = await stat(folder);
      if (mtimeMs < Date.now() - LIFETIME) await rm(folder, { recursive: true, force: true });
    }
  }

  #partFile(uploadId: string, number: number, tag: string): string {
    return this.#file(uploadId, `${number}.${tag}`);
  }

  #file(uploadId: string, name: string): string {
    return join(this.#folder, uploadId, name);
  }
}
