/*
 * Builds form bodies for requests, and pictures to put into them, without a file on disk.
 */
import sharp from 'sharp';

/**
 * The bytes follow `format`, while `formOf` names each picture cropped-image.png.
 */
export const pictureFile = async (format: 'png' | 'webp' = 'png') =>
  new Uint8Array(
    await sharp({ create: { width: 70, height: 100, channels: 3, background: 'teal' } })
      .toFormat(format)
      .toBuffer(),
  );

/** A request's body with texts and pictures. */
export const formOf = (
  fields: Readonly<Record<string, string | readonly Uint8Array<ArrayBuffer>[]>>,
) => {
  const body = new FormData();
  // A list gives several entries under one name, an empty list none.
  for (const [name, value] of Object.entries(fields)) {
    if (typeof value === 'string') body.append(name, value);
    // Cropped pictures arrive without a type.
    else for (const file of value) body.append(name, new Blob([file]), 'cropped-image.png');
  }
  return body;
};
