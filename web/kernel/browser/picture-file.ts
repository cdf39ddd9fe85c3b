import { readAsDataUrl } from './read-as-data-url';

/** What the server takes as it is. Other pictures are drawn anew. */
interface KnownPictures {
  /** How their bytes begin; the names of files can be wrong. */
  readonly beginning: RegExp;
  /** The media type of pictures that are drawn anew. */
  readonly type: string;
  /** Pixels of the longer side: no page shows them larger. */
  readonly edge: number;
}

export const PICTURES: KnownPictures = {
  beginning: /^(?:.PNG|ÿØÿ|GIF8|RIFF.{4}WEBP|.{4}ftypavi[fs])/s,
  type: 'image/webp',
  edge: 1920,
};

/** What browsers show beside the title of a game's page. */
export const ICONS: KnownPictures = {
  beginning: /^(?:.PNG|ÿØÿ|\0\0\x01\0)/s,
  type: 'image/png',
  edge: 256,
};

const isDrawing = ({ type }: Blob) => type === 'image/svg+xml';

/** The bytes as characters, in which beginnings and marks are found by name. */
export const readBytes = async (file: Blob) =>
  new TextDecoder('latin1').decode(await file.arrayBuffer());

/** The picture upright, and smaller if it is longer than `edge`. Fails with a file that can't be read. */
export async function drawPicture(file: Blob, edge: number): Promise<HTMLCanvasElement> {
  if (isDrawing(file)) return drawSmaller(await loadDrawing(file), edge);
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

/** Browsers that can't write the type answer with a PNG. */
export const toFile = (canvas: HTMLCanvasElement, type: string) =>
  new Promise<Blob>((resolve) => canvas.toBlob((file) => resolve(file!), type, 0.82));

/**
 * The picture as the server takes it: some phones' photos are read by few browsers only, and a few
 * lines of a drawing can keep whoever draws it busy for hours. Fails with a file that can't be read.
 */
export async function toKnownPicture(file: File, known = PICTURES): Promise<File> {
  const source = isDrawing(file) ? await enlarge(file, known.edge) : file;
  const canvas = await drawPicture(source, known.edge);
  if (known.beginning.test(await readBytes(file.slice(0, 20)))) return file;
  const drawn = await toFile(canvas, known.type);
  // As PNG, photos take more room than in any other format.
  const isHeavy = drawn.type !== known.type && !isDrawing(file);
  const picture = isHeavy ? await toFile(canvas, 'image/jpeg') : drawn;
  const name = file.name.replace(/\.\w+$/, '');
  return new File([picture], `${name}.${picture.type.split('/')[1]}`, {
    type: picture.type,
    lastModified: file.lastModified,
  });
}

async function loadDrawing(file: Blob): Promise<HTMLImageElement> {
  const picture = new Image();
  picture.src = await readAsDataUrl(file);
  await picture.decode();
  return picture;
}

/** Tells the drawing its size, without which browsers take any, or draw nothing. */
async function enlarge(file: Blob, edge: number): Promise<Blob> {
  const page = new DOMParser().parseFromString(await file.text(), file.type as 'image/svg+xml');
  const drawing = page.documentElement as unknown as SVGSVGElement;
  const box = drawing.hasAttribute('viewBox') ? drawing.viewBox.baseVal : undefined;
  const width = box?.width || drawing.width.baseVal.value;
  const height = box?.height || drawing.height.baseVal.value;
  if (!box) drawing.setAttribute('viewBox', `0 0 ${width} ${height}`);
  const scale = edge / Math.max(width, height);
  drawing.setAttribute('width', `${Math.round(width * scale)}`);
  drawing.setAttribute('height', `${Math.round(height * scale)}`);
  return new Blob([new XMLSerializer().serializeToString(drawing)], { type: file.type });
}
