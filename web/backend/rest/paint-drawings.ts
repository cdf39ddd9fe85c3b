/** In points: no page shows a picture larger. */
const EDGE = 1920;

const isDrawing = (value: unknown): value is File =>
  value instanceof File && value.type === 'image/svg+xml';

/**
 * The form with a picture in the place of each SVG: the server takes none, as a few lines of it can
 * keep whoever draws them busy for hours.
 */
export async function paintDrawings(form: FormData): Promise<FormData> {
  const painted = new FormData();
  for (const [name, value] of form) {
    // What can't be drawn is refused by the server, which has the words for it.
    painted.append(name, isDrawing(value) ? await paint(value).catch(() => value) : value);
  }
  return painted;
}

export const hasDrawings = (form: FormData): boolean => [...form.values()].some(isDrawing);

async function paint(file: File): Promise<File> {
  const page = new DOMParser().parseFromString(await file.text(), 'image/svg+xml');
  const drawing = page.documentElement as unknown as SVGSVGElement;
  const { width, height } = enlarge(drawing);
  const text = new XMLSerializer().serializeToString(drawing);
  const image = new Image();
  image.src = `data:image/svg+xml,${encodeURIComponent(text)}`;
  await image.decode();
  const canvas = document.createElement('canvas');
  [canvas.width, canvas.height] = [width, height];
  canvas.getContext('2d')!.drawImage(image, 0, 0);
  const picture = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/webp', 0.9));
  const { name, lastModified } = file;
  return new File([picture!], name, { type: picture!.type, lastModified });
}

/** Tells the drawing its size, without which browsers take any, or draw nothing. */
function enlarge(drawing: SVGSVGElement): { width: number; height: number } {
  const box = drawing.hasAttribute('viewBox') ? drawing.viewBox.baseVal : undefined;
  const width = box?.width || drawing.width.baseVal.value;
  const height = box?.height || drawing.height.baseVal.value;
  if (!box) drawing.setAttribute('viewBox', `0 0 ${width} ${height}`);
  const scale = EDGE / Math.max(width, height);
  const size = { width: Math.round(width * scale), height: Math.round(height * scale) };
  drawing.setAttribute('width', `${size.width}`);
  drawing.setAttribute('height', `${size.height}`);
  return size;
}
