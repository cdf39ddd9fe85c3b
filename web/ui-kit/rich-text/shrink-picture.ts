/** In bytes. A text carries its pictures along, and a dozen of them must fit. */
const MOST_BYTES = 250_000;

/** In points, tried one after the other: hardly any page shows a text as wide as the first. */
const EDGES = [1600, 1200, 800];

/** The picture as a data URL, made smaller if it has to be. Fails with a file that can't be read. */
export async function shrinkPicture(file: Blob): Promise<string> {
  const picture = await createImageBitmap(file);
  // Photos tell where they were taken, until they are drawn anew.
  let smaller = file.type === 'image/jpeg' ? undefined : file;
  for (const edge of EDGES) {
    if (smaller && smaller.size <= MOST_BYTES) break;
    smaller = await draw(picture, edge);
  }
  picture.close();
  return toDataUrl(smaller!);
}

async function draw(picture: ImageBitmap, edge: number): Promise<Blob> {
  const scale = Math.min(1, edge / Math.max(picture.width, picture.height));
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(picture.width * scale) || 1;
  canvas.height = Math.round(picture.height * scale) || 1;
  canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height);
  const drawn = await toBlob(canvas, 'image/webp');
  // Some browsers can't write that format, and answer with one that takes more room than any.
  return drawn.type === 'image/webp' ? drawn : toBlob(canvas, 'image/jpeg');
}

const toBlob = (canvas: HTMLCanvasElement, type: string) =>
  new Promise<Blob>((resolve) => canvas.toBlob((blob) => resolve(blob!), type, 0.82));

const toDataUrl = (file: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error!);
    reader.readAsDataURL(file);
  });
