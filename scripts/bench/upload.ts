/*
 * Compares the upload of a 200 MB build in parts, as the site does it, with a single PUT of the
 * same file to a bare server that writes it to disk. Both go through the same uploads page, in
 * turns, and the medians of five runs are compared. The archive, the bare server and the site must
 * all be ready before the page opens.
 */
import { randomFillSync } from 'node:crypto';
import { createWriteStream } from 'node:fs';
import { mkdtemp, rm } from 'node:fs/promises';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { ZipFile } from 'yazl';
import { Site } from '../../e2e/support/site.ts';
import { UploadsPage } from '../../e2e/support/uploads-page.ts';

const MEGABYTES = 200;
const RUNS = 5;

async function writeArchive(path: string): Promise<void> {
  const megabyte = randomFillSync(Buffer.alloc(1_000_000));
  const zip = new ZipFile();
  zip.addBuffer(Buffer.from('#!/bin/sh\n'), 'run.sh');
  // Stored without compression, so the archive really has the 200 MB by which the speed is
  // reckoned.
  zip.addReadStream(Readable.from(Array(MEGABYTES).fill(megabyte)), 'data', { compress: false });
  zip.end();
  await pipeline(zip.outputStream, createWriteStream(path));
}

/** Takes a file as plainly as can be: one request, straight to the disk. */
async function startPlainStorage(folder: string) {
  const server = createServer(async (request, response) => {
    // The page comes from another origin, so the browser needs these headers and may ask with
    // OPTIONS first. That request skips the writing and just gets them.
    response.setHeader('Access-Control-Allow-Origin', '*');
    response.setHeader('Access-Control-Allow-Methods', 'PUT');
    response.setHeader('Access-Control-Allow-Headers', 'Content-Type');
    if (request.method === 'PUT') {
      await pipeline(request, createWriteStream(join(folder, 'plain')));
    }
    // Answers only after the file is written, so the disk's time counts for the plain way.
    response.end();
  });
  // Port 0 lets the system choose a free one, known only once the server listens.
  await new Promise<void>((done) => server.listen(0, 'localhost', done));
  return { server, url: `http://localhost:${(server.address() as AddressInfo).port}/` };
}

async function seconds(work: () => Promise<unknown>): Promise<number> {
  const since = performance.now();
  await work();
  return (performance.now() - since) / 1000;
}

const median = (values: number[]) =>
  values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]!;

/** How fast a build goes to the storage in parts, against one plain request with the same file. */
export async function measure(): Promise<string[]> {
  const folder = await mkdtemp(join(tmpdir(), 'quorvel-upload-'));
  const archive = join(folder, 'build.zip');
  await writeArchive(archive);
  const plain = await startPlainStorage(folder);
  const site = await Site.start();
  try {
    const uploads = await UploadsPage.open(site);
    const inParts: number[] = [];
    const inOne: number[] = [];
    for (let run = 0; run < RUNS; run++) {
      inParts.push(
        await seconds(async () => {
          // `send` hands back an error as a value; without the throw, a failed upload would count
          // as a fast one.
          const { error } = await uploads.send(archive);
          if (error) throw new Error(error);
        }),
      );
      inOne.push(await seconds(() => uploads.sendPlainly(archive, plain.url)));
    }
    // Times turn into speed upside down: 2 s plain against 2.5 s in parts gives 0.80, and 200 MB
    // in 2.5 s is 80 MB/s.
    const ratio = median(inOne) / median(inParts);
    const speed = MEGABYTES / median(inParts);
    return [
      `${MEGABYTES} MB in parts: ${ratio.toFixed(2)} of the speed of one plain PUT ` +
        `(aim: at least 0.8), ${speed.toFixed(0)} MB/s`,
    ];
  } finally {
    await site.stop();
    plain.server.close();
    await rm(folder, { recursive: true, force: true });
  }
}
