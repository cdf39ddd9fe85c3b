/*
 * Brings the entries of a ZIP archive in two ways. A small entry is read through a shared window
 * and inflated in one synchronous step; a large one gets a stream of its own, so several can be
 * written at once. Both ways find the data through the local header and end in the same check of
 * size and CRC-32.
 */
import { createReadStream, createWriteStream } from 'node:fs';
import { open, type FileHandle } from 'node:fs/promises';
import { pipeline } from 'node:stream/promises';
import { crc32, createInflateRaw, inflateRawSync } from 'node:zlib';
import { fromRandomAccessReaderPromise, RandomAccessReader, type Entry } from 'yauzl';
import { packedName } from '../../web/kernel/games/packed-name.ts';
import { FileWindow, WINDOW_SIZE } from './file-window.ts';

const CHUNK = 256 * 1024;

const HEADER_SIZE = 30;
const HEADER_SIGNATURE = 0x04034b50;

/** Lets the table of contents be read without a wait for each entry. */
class Directory extends RandomAccessReader {
  readonly #window: FileWindow;

  constructor(window: FileWindow) {
    super();
    this.#window = window;
  }

  override read(
    ...[buffer, offset, length, position, done]: Parameters<RandomAccessReader['read']>
  ): void {
    try {
      this.#window.bytes(position, length).copy(buffer, offset);
    } catch (error) {
      done(error as Error);
      return;
    }
    // Outside the try, or an error thrown by the callback would call it a second time.
    done(null);
  }
}

/** Reads a ZIP archive. Fails where something else comes out than was packed. */
export class ZipArchive implements AsyncDisposable {
  readonly #path: string;
  readonly #file: FileHandle;
  readonly #window: FileWindow;

  private constructor(path: string, file: FileHandle) {
    this.#path = path;
    this.#file = file;
    this.#window = new FileWindow(file.fd);
  }

  static async open(path: string): Promise<ZipArchive> {
    return new ZipArchive(path, await open(path));
  }

  async *entries(): AsyncGenerator<Entry> {
    const { size } = await this.#file.stat();
    // Has its own window: contents read between two entries would otherwise push the directory out
    // of the buffer, and each step would read it anew.
    const directory = new Directory(new FileWindow(this.#file.fd));
    const archive = await fromRandomAccessReaderPromise(directory, size);
    for await (const entry of archive.eachEntry()) {
      entry.fileName = packedName(entry);
      yield entry;
    }
  }

  /** So small that a stream would take longer to set up than to bring it. */
  isSmall({ compressedSize, uncompressedSize }: Entry): boolean {
    // The packed bytes must fit into the window, which can't hand out more at once.
    return Math.max(compressedSize, uncompressedSize) <= WINDOW_SIZE;
  }

  /** What a small entry holds. Good until the next call. */
  content(entry: Entry): Buffer {
    if (!this.isSmall(entry)) throw new Error(`"${entry.fileName}" is too large`);
    const packed = this.#window.bytes(this.#startOf(entry), entry.compressedSize);
    // One byte of excess is let through to be noticed: with 100 bytes promised, 101 fail in the
    // check, and more make zlib throw. An empty entry still gets a valid limit of 1.
    const room = entry.uncompressedSize + 1;
    const content =
      entry.compressionMethod === 0
        ? packed
        : inflateRawSync(packed, { maxOutputLength: room, chunkSize: Math.max(room, 64) });
    check(entry, content.length, crc32(content));
    return content;
  }

  /** Writes an entry of any size to a file. */
  async write(entry: Entry, path: string, mode: number): Promise<void> {
    const start = this.#startOf(entry);
    // The last byte is included: 500 bytes from 1000 end at 1499.
    const end = start + entry.compressedSize - 1;
    const packed = createReadStream(this.#path, { start, end, highWaterMark: CHUNK });
    const file = createWriteStream(path, { mode, highWaterMark: CHUNK });
    const checked = (chunks: AsyncIterable<Buffer>) => checkedChunks(entry, chunks);
    if (entry.compressionMethod === 0) await pipeline(packed, checked, file);
    else await pipeline(packed, createInflateRaw({ chunkSize: CHUNK }), checked, file);
  }

  [Symbol.asyncDispose](): Promise<void> {
    return this.#file.close();
  }

  #startOf(entry: Entry): number {
    // Lets through only unencrypted entries that are stored or deflated, so callers may inflate
    // whatever isn't method 0.
    if (!entry.canDecodeFileData()) {
      throw new Error(`"${entry.fileName}" is packed in a strange way`);
    }
    const position = entry.relativeOffsetOfLocalHeader;
    const header = this.#window.bytes(position, HEADER_SIZE);
    if (header.readUInt32LE() !== HEADER_SIGNATURE) {
      throw new Error(`"${entry.fileName}" is not where it should be`);
    }
    // Name and extra field follow the header, with lengths of their own here: at 1000, with 8 and
    // 20 bytes, the data begins at 1058.
    return position + HEADER_SIZE + header.readUInt16LE(26) + header.readUInt16LE(28);
  }
}

async function* checkedChunks(entry: Entry, chunks: AsyncIterable<Buffer>): AsyncGenerator<Buffer> {
  let size = 0;
  let sum = 0;
  for await (const chunk of chunks) {
    size += chunk.length;
    sum = crc32(chunk, sum);
    // The chunk that exceeds the promised size is never written, and the check below then fails.
    if (size > entry.uncompressedSize) break;
    yield chunk;
  }
  check(entry, size, sum);
}

function check(entry: Entry, size: number, sum: number): void {
  if (size !== entry.uncompressedSize || sum !== entry.crc32) {
    throw new Error(`"${entry.fileName}" is damaged`);
  }
}
