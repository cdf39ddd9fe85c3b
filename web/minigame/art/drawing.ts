import sharp from 'sharp';

export type Point = readonly [number, number];

/** One picture of a kind. Its size, origin and points are in pixels of the image. */
export interface Drawing {
  readonly width: number;
  readonly height: number;
  /** How many pixels of the image one drawn dot takes each way; 1 unless given. */
  readonly dot?: number;
  /** Drawn in dots. */
  readonly svg: string;
  readonly origin?: Point;
  readonly points?: Readonly<Record<string, Point>>;
}

export interface Animation {
  readonly frames: readonly Drawing[];
  /** Frames a second. */
  readonly speed?: number;
  /** The frame to go on with after the last; an animation without one stops there. */
  readonly loopsTo?: number;
}

export interface Pixels {
  readonly data: Buffer;
  readonly width: number;
  readonly height: number;
}

/** Turns a drawing into pixels with hard edges. */
export async function rasterise({ width, height, svg, dot = 1 }: Drawing): Promise<Pixels> {
  const across = Math.ceil(width / dot);
  const down = Math.ceil(height / dot);
  const source = `<svg xmlns="http://www.w3.org/2000/svg" width="${across}" height="${down}" viewBox="0 0 ${across} ${down}" shape-rendering="crispEdges">${svg}</svg>`;
  const dots = await sharp(Buffer.from(source)).ensureAlpha().raw().toBuffer();
  const data = Buffer.alloc(width * height * 4);
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      const from = (Math.floor(y / dot) * across + Math.floor(x / dot)) * 4;
      dots.copy(data, (y * width + x) * 4, from, from + 4);
    }
  }
  return { data, width, height };
}

/** Lays pictures side by side; answers with where each one lies. */
export function packRow(pictures: readonly Pixels[]): { sheet: Pixels; lefts: number[] } {
  const width = pictures.reduce((sum, picture) => sum + picture.width, 0);
  const height = Math.max(...pictures.map((picture) => picture.height));
  const data = Buffer.alloc(width * height * 4);
  const lefts: number[] = [];
  let left = 0;
  for (const picture of pictures) {
    for (let y = 0; y < picture.height; y++) {
      const from = y * picture.width * 4;
      picture.data.copy(data, (y * width + left) * 4, from, from + picture.width * 4);
    }
    lefts.push(left);
    left += picture.width;
  }
  return { sheet: { data, width, height }, lefts };
}

export function writePng({ data, width, height }: Pixels, file: string): Promise<unknown> {
  return sharp(data, { raw: { width, height, channels: 4 } })
    .png({ palette: true, compressionLevel: 9 })
    .toFile(file);
}

/** Shorthands for drawings. */
export const rect = (x: number, y: number, width: number, height: number, fill: string): string =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" fill="${fill}"/>`;
export const circle = (x: number, y: number, radius: number, fill: string): string =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}"/>`;
export const shape = (path: string, fill: string): string => `<path d="${path}" fill="${fill}"/>`;
export const line = (path: string, stroke: string, width: number): string =>
  `<path d="${path}" fill="none" stroke="${stroke}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;
