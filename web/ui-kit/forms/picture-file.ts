import { readAsDataUrl } from '@kernel/browser/read-as-data-url';

/** How pictures begin that the server and every browser read. The names of files can be wrong. */
export const PICTURES = /^(?:.PNG|ÿØÿ|GIF8|RIFF.{4}WEBP|.{4}ftypavi[fs])/s;

/** The same for the icons of games' pages. */
export const ICONS = /^(?:.PNG|ÿØÿ|\0\0\x01\0)/s;

/** In points: no page shows a picture wider. */
const LONGEST_EDGE = 1920;

/** In bytes: as PNG, photos weigh many times as much as others. */
const LARGE_PNG = 1024 * 1024;

/** The bytes as characters, in which beginnings and marks are found by name. */
export const readBytes = async (file: Blob) =>
  new TextDecoder('latin1').decode(await file.arrayBuffer());

/** The picture upright, and smaller if it is longer than `edge`. Fails with a file that can't be read. */
export async function drawPicture(file: Blob, edge: number): Promise<HTMLCanvasElement> {
  if (file.type === 'image/svg+xml') return drawSmaller(await loadDrawing(file), edge);
  const picture = await createImageBitmap(file);
  const canvas = drawSmaller(picture, edge);
  picture.close();
  return canvas;
}

export function drawSmaller(
  picture: HTMLCanvasElement | HTMLImageElement | ImageBitmap,
  edge: number,
): HTMLCanvasElement {
  const scale = Math.min(1, edge / Math.max(picture.width, picture.height));
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(picture.width * scale) || 1;
  canvas.height = Math.round(picture.height * scale) || 1;
  const context = canvas.getContext('2d')!;
  context.imageSmoothingQuality = 'high';
  context.drawImage(picture, 0, 0, canvas.width, canvas.height);
  return canvas;
}

async function loadDrawing(file: Blob): Promise<HTMLImageElement> {
  const picture = new Image();
  picture.src = await readAsDataUrl(file);
  await picture.decode();
  return picture;
}

/** Browsers that can't write the type answer with a PNG. */
export const toFile = (canvas: HTMLCanvasElement, type: string) =>
  new Promise<Blob>((resolve) => canvas.toBlob((file) => resolve(file!), type, 0.82));

/**
 * The picture as the server reads it. What only this browser does, as drawings, or photos of a
 * phone, is drawn anew. Fails with a file that can't be read.
 */
export async function toKnownPicture(file: File, known = PICTURES): Promise<File> {
  const canvas = await drawPicture(file, LONGEST_EDGE);
  if (known.test(await readBytes(file.slice(0, 20)))) return file;
  const png = await toFile(canvas, 'image/png');
  const drawn = png.size > LARGE_PNG ? await toFile(canvas, 'image/jpeg') : png;
  const name = file.name.replace(/\.\w+$/, '');
  return new File([drawn], `${name}.${drawn.type.split('/')[1]}`, { type: drawn.type });
}
