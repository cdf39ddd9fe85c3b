import {
  PICTURES,
  drawPicture,
  drawSmaller,
  readBytes,
  toFile,
} from '@kernel/browser/picture-file';
import { readAsDataUrl } from '@kernel/browser/read-as-data-url';

/** In bytes. A text carries its pictures along, and a dozen of them must fit. */
const MOST_BYTES = 250_000;

/** In points, tried one after the other: hardly any page shows a text as wide as the first. */
const EDGES = [1600, 1200, 800];

/** What GIF, PNG, WebP and AVIF files with several frames have. Drawn anew, they would stand still. */
const MOVING = /^(?:GIF8(?:.*?!ù\x04.{4}\0){2}|.PNG.*?acTL|RIFF.{4}WEBPVP8X.*?ANIM|.{4}ftypavis)/s;

/** The picture as a data URL, made smaller if it has to be. Fails with a file that can't be read. */
export async function shrinkPicture(file: Blob): Promise<string> {
  let canvas = await drawPicture(file, EDGES[0]!);
  const bytes = await readBytes(file);
  if (MOVING.test(bytes)) return readAsDataUrl(file);
  // Photos tell where they were taken, until they are drawn anew.
  let smaller = PICTURES.beginning.test(bytes) && !/exif/i.test(bytes) ? file : undefined;
  for (const edge of EDGES) {
    if (smaller && smaller.size <= MOST_BYTES) break;
    canvas = drawSmaller(canvas, edge);
    smaller = await write(canvas);
  }
  return readAsDataUrl(smaller!);
}

async function write(canvas: HTMLCanvasElement): Promise<Blob> {
  const drawn = await toFile(canvas, 'image/webp');
  // Some browsers answer with a PNG, in which photos take more room than in any other format.
  const isSmall = drawn.type === 'image/webp' || drawn.size <= MOST_BYTES;
  return isSmall ? drawn : toFile(canvas, 'image/jpeg');
}
