import { Delta } from 'quill/core.js';
import { shrinkPicture } from './shrink-picture';

type Piece = Delta['ops'][number];

/** The address of a picture, or the file that it is still to become. */
const pictureIn = ({ insert }: Piece) =>
  typeof insert === 'object' ? (insert['image'] as string | File | undefined) : undefined;

/** On the web a picture has an address that readers can call, too. */
const isBrought = (piece: Piece): boolean => {
  const picture = pictureIn(piece);
  return picture !== undefined && !(typeof picture === 'string' && /^https?:/i.test(picture));
};

export const textOf = (pictures: readonly File[]): Delta =>
  new Delta(pictures.map((image) => ({ insert: { image } })));

export const bringsPictures = (text: Delta): boolean => text.ops.some(isBrought);

export const withoutPictures = (text: Delta): Delta =>
  new Delta(text.ops.filter((piece) => !isBrought(piece)));

/** The text with the pictures that came with it made smaller, and without those that can't be read. */
export async function takePictures(text: Delta): Promise<Delta> {
  const pieces = await Promise.all(
    text.ops.map(async (piece) => {
      if (!isBrought(piece)) return [piece];
      const image = await read(pictureIn(piece)!).catch(() => undefined);
      return image ? [{ ...piece, insert: { image } }] : [];
    }),
  );
  return new Delta(pieces.flat());
}

async function read(picture: string | File): Promise<string> {
  if (typeof picture !== 'string') return shrinkPicture(picture);
  // Word processors tell where it lies on the writer's computer, which no page can read.
  if (!/^(?:data|blob):/i.test(picture)) throw new Error(`Out of reach: ${picture}`);
  return shrinkPicture(await (await fetch(picture)).blob());
}
