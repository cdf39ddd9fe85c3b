/*
 * Tests the upload in parts, and the sending of a whole build on top of it, against a fake
 * XMLHttpRequest. Each request notes its part in the shared `storage`, which decides on the
 * status. Requests that get an answer end within `send` itself, so parts follow one another
 * without a wait between them.
 */
import { UPLOAD_PART_SIZE } from '@kernel/domain/port';
import type { UploadedPart } from '@kernel/ports/build-upload';
import { type Observable, lastValueFrom, toArray } from 'rxjs';
import { uploadOf } from './part-upload';
import { sendBuild } from './send-build';

const MIB = 1024 * 1024;

/** The storage as the page reaches it: it takes each part as `answer` says. */
class FakeStorage {
  readonly received: { url: string; size: number }[] = [];
  aborted = 0;
  /** The status for a part; 0 for no answer at all, nothing while the answer is awaited. */
  answer: (url: string) => number | undefined = () => 200;
}

/**
 * Shared by the module because the tested code creates the requests itself and can't be handed a
 * storage. Each test gets a new one.
 */
let storage: FakeStorage;

class FakeRequest extends EventTarget {
  /**
   * `sendPart` compares `readyState` with this when it is torn down; without it the comparison
   * would be false and nothing would be aborted.
   */
  static readonly DONE = 4;
  readonly upload = new EventTarget();
  readyState = 1;
  status = 0;
  readonly response = null;
  private url = '';

  open(_method: string, url: string) {
    // Through the service worker, no progress would be heard of.
    expect(url).toMatch(/&ngsw-bypass$/);
    // Turns "part 0&ngsw-bypass" back into "part 0", the address the tests know.
    this.url = url.replace(/&.*/, '');
  }

  setRequestHeader(name: string, value: string) {
    expect([name, value]).toEqual(['Content-Type', 'application/zip']);
  }

  send(body: Blob) {
    storage.received.push({ url: this.url, size: body.size });
    const total = body.size;
    // Stops at half, so that the full size has to come from the event for the finished part. An
    // empty part has a total of 0 here.
    for (const loaded of [0, total / 2]) {
      this.upload.dispatchEvent(new ProgressEvent('progress', { loaded, total }));
    }
    const status = storage.answer(this.url);
    // Leaves `readyState` at 1: the part counts as running and can be aborted.
    if (status === undefined) return;
    // State and status have to be in place before "loadend", whose listener reads the status.
    this.readyState = 4;
    this.status = status;
    // A line that falls silent ends in no "error".
    this.dispatchEvent(new ProgressEvent(status ? 'load' : 'timeout'));
    this.dispatchEvent(new ProgressEvent('loadend'));
  }

  abort() {
    storage.aborted++;
  }

  getResponseHeader(name: string) {
    return `${name} of ${this.url}`;
  }
}

const urls = (count: number) =>
  Object.fromEntries(Array.from({ length: count }, (_, index) => [index, `part ${index}`]));

const open = (file: File, parts: number) =>
  uploadOf(file)({ urls: urls(parts), uploadId: 'upload', manifestUrl: 'manifest' });

const fileOf = (size: number) => new File([new Uint8Array(size)], 'build.zip');

describe('upload in parts', () => {
  beforeEach(() => {
    storage = new FakeStorage();
    vi.stubGlobal('XMLHttpRequest', FakeRequest);
  });

  afterEach(() => vi.unstubAllGlobals());

  // A part holds 10 MiB. With 25 MiB and three addresses the last part runs from 20 to 25 MiB;
  // with two it runs from 10 MiB to the end, which makes 15 MiB.
  it.each([
    [3, 1, [3]],
    [25 * MIB, 3, [UPLOAD_PART_SIZE, UPLOAD_PART_SIZE, 5 * MIB]],
    [20 * MIB, 2, [UPLOAD_PART_SIZE, UPLOAD_PART_SIZE]],
    // The last part takes what is left, and what starts behind the end is empty.
    [25 * MIB, 2, [UPLOAD_PART_SIZE, 15 * MIB]],
    [3, 11, [3, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0]],
  ])('cuts %i bytes for %i addresses', async (size, parts, sizes) => {
    const { upload, numberOfParts } = open(fileOf(size), parts);
    expect(numberOfParts).toBe(parts);
    // Opening sends nothing; the first part goes out on subscription.
    expect(storage.received).toEqual([]);

    const events = await lastValueFrom(upload.pipe(toArray()));
    expect(storage.received).toEqual(sizes.map((size, index) => ({ url: `part ${index}`, size })));
    expect(events.filter(({ type }) => type === 'done')).toEqual(
      sizes.map((partSize, index) => ({
        type: 'done',
        part: { ETag: `ETag of part ${index}`, PartNumber: index + 1 },
        partSize,
      })),
    );
  });

  it.each([
    ['refuses a part', 403],
    ["can't be reached", 0],
  ])('ends when the storage %s', async (_, status) => {
    storage.answer = (url) => (url === 'part 1' ? status : 200);
    const { upload } = open(fileOf(3), 3);
    await expect(lastValueFrom(upload)).rejects.toThrow('Upload failed');
    // Part 0 and the failed part 1: an error ends the chain before part 2 starts.
    expect(storage.received).toHaveLength(2);
  });

  it('aborts the running part when nobody listens any more', () => {
    storage.answer = (url) => (url === 'part 2' ? undefined : 200);
    // When `subscribe` returns, parts 0 and 1 are done and part 2 hangs. The finished ones are at
    // `readyState` 4, so a single abort is counted.
    open(fileOf(3), 5).upload.subscribe().unsubscribe();
    expect(storage.received).toHaveLength(3);
    expect(storage.aborted).toBe(1);
  });
});

describe('sending a build', () => {
  beforeEach(() => {
    storage = new FakeStorage();
    vi.stubGlobal('XMLHttpRequest', FakeRequest);
  });

  afterEach(() => vi.unstubAllGlobals());

  it('tells a progress that never falls, closes the upload, and then sends the manifest', async () => {
    const file = fileOf(20 * MIB);
    const steps: unknown[] = [];
    const progress = sendBuild({
      file,
      open: async () => open(file, 2),
      close: async (uploaded: { uploadId: string; parts: UploadedPart[] }) => {
        steps.push(uploaded);
      },
      sendManifest: async (url) => {
        steps.push(url);
      },
    });
    // Each part reports 0, 5 and 10 MiB of its own. Part 1 starts at 10 of 20 MiB, so its first
    // event repeats the 50.
    expect(await lastValueFrom(progress.pipe(toArray()))).toEqual([0, 25, 50, 50, 75, 100]);
    expect(steps).toEqual([
      {
        uploadId: 'upload',
        parts: [
          { ETag: 'ETag of part 0', PartNumber: 1 },
          { ETag: 'ETag of part 1', PartNumber: 2 },
        ],
      },
      'manifest',
    ]);
  });

  describe('once more', () => {
    let steps: string[];
    let isClosing: boolean;
    let sending: Observable<number>;

    beforeEach(() => {
      const file = fileOf(30 * MIB);
      steps = [];
      // While true, closing succeeds; when false, `close` notes its step and then throws.
      isClosing = true;
      sending = sendBuild({
        file,
        open: async () => {
          steps.push('open');
          return open(file, 3);
        },
        close: async ({ parts }) => {
          steps.push(`close ${parts.map(({ PartNumber }) => PartNumber).join()}`);
          if (!isClosing) throw new Error('No answer');
        },
      });
    });

    /** Answers with the parts that were sent. */
    async function send(statusOfSecond: number) {
      // Every call subscribes to the same `sending`, so what it remembers carries over, while the
      // list of received parts starts empty.
      storage.received.length = 0;
      storage.answer = (url) => (url === 'part 1' ? statusOfSecond : 200);
      await lastValueFrom(sending).catch(() => steps.push('failed'));
      return storage.received.map(({ url }) => url);
    }

    // Part 0 is not sent again in the second round, yet its remembered event still puts it among
    // the parts to close. After the failed closing all three are remembered, so the third round
    // sends none and just closes again. "open" appears once throughout.
    it('goes on where a broken line has stopped it', async () => {
      expect(await send(0)).toEqual(['part 0', 'part 1']);
      isClosing = false;
      expect(await send(200)).toEqual(['part 1', 'part 2']);
      isClosing = true;
      expect(await send(200)).toEqual([]);
      expect(steps).toEqual(['open', 'failed', 'close 1,2,3', 'failed', 'close 1,2,3']);
    });

    it('begins anew when the addresses have expired', async () => {
      // A 403 makes `sendBuild` forget the opened upload. The next round opens another, which
      // remembers no parts, so part 0 goes out again.
      await send(403);
      expect(await send(200)).toEqual(['part 0', 'part 1', 'part 2']);
      expect(steps).toEqual(['open', 'failed', 'open', 'close 1,2,3']);
    });
  });

  it('closes nothing after a part that failed', async () => {
    storage.answer = () => 500;
    const file = fileOf(3);
    const close = vi.fn(async () => undefined);
    const sent = lastValueFrom(sendBuild({ file, open: async () => open(file, 1), close }));
    await expect(sent).rejects.toThrow('Upload failed');
    // Closing starts when all parts have completed, which an error prevents.
    expect(close).not.toHaveBeenCalled();
  });
});
