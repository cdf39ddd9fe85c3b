/** A picture that browsers can read, of as many bytes as are asked for. */
export async function pictureFile(name: string, size = 0): Promise<File> {
  const canvas = new OffscreenCanvas(1, 1);
  canvas.getContext('2d');
  const picture = await canvas.convertToBlob();
  const rest = new Uint8Array(Math.max(0, size - picture.size));
  return new File([picture, rest], name, { type: picture.type });
}
