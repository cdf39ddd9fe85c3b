import { readFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { letterLine } from './lettering.ts';

const assets = resolve(import.meta.dirname, '../../assets');

/** The mark as a shape inside another picture. */
const mark = readFileSync(join(assets, 'logoblue.svg'), 'utf8');
const markAt = (x: number, y: number, size: number) =>
  mark.replace('<svg', `<svg x="${x}" y="${y}" width="${size}" height="${size}"`);

const line = (text: string, x: number, y: number, height: number, width: number, color = '#fff') =>
  letterLine(text, { x, y, width, height }, { strokes: [{ color, width: 1.7 }] });

const picture = (width: number, height: number, ...shapes: string[]) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">${shapes.join('')}</svg>`;

/** The mark beside the whole name. */
export const HORIZONTAL_LOGO = picture(
  400,
  150,
  markAt(8, 15, 120),
  line('Quorvel', 142, 28, 52, 250),
  line('Games', 142, 96, 30, 250, '#38b6f1'),
);

/** For the pages of developers whose games are on the platform. */
export const AVAILABLE_BADGE = picture(
  400,
  160,
  '<rect x="3" y="3" width="394" height="154" rx="28" fill="#0d0d0f" stroke="#38b6f1" stroke-width="4"/>',
  markAt(22, 30, 100),
  line('Available on', 136, 40, 22, 244, '#b6bec7'),
  line('Quorvel Games', 136, 78, 40, 244),
);

/** For games that have no cover of their own yet. */
export const PLAIN_COVER = picture(
  420,
  600,
  '<rect width="420" height="600" fill="#1c1c1f"/>',
  markAt(110, 200, 200),
);
