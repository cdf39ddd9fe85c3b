/*
 * Fills a storage folder with the fixed pictures that pages ask for: some are copied from disk,
 * the others are drawn as SVG from the tables here. The keys of the tables become file names, and
 * engines and genres share one tile that differs in colors and in what is painted on it. Logos and
 * home banners are prepared while the module loads, so an unreadable logo file already fails the
 * import. The writing itself waits for the call.
 */
import { copyFile, cp, mkdir, readFile, writeFile } from 'node:fs/promises';
import { join, resolve } from 'node:path';
import sharp from 'sharp';
import { drawHomeBanner } from './home-banner.ts';
import { letterLine } from './lettering.ts';
import { AVAILABLE_BADGE, HORIZONTAL_LOGO } from './logos.ts';

const assets = resolve(import.meta.dirname, '../../assets');

/** The product's own marks, by the names under which pages ask the bucket for them. */
const MARKS = {
  'logo.png': 'icon.png',
  'sadqor.svg': 'logosad.svg',
};

/** What the press kit offers, each as a drawing and as a picture. */
const LOGOS = {
  logoHorizontal2: await readFile(join(assets, 'logo-horizontal.svg'), 'utf8'),
  logotipofinal: HORIZONTAL_LOGO,
  logoblue: await readFile(join(assets, 'logoblue.svg'), 'utf8'),
  'available-badge': AVAILABLE_BADGE,
};
const LOGO_WIDTH = 1600;

/**
 * Takes the path without an ending and adds both. SVG is rendered at 72 dots per inch by default,
 * so a density of 600 turns a drawing 400 wide into about 3333 pixels, which are then shrunk to
 * 1600 rather than enlarged and blurred.
 */
async function writeLogo(path: string, drawing: string): Promise<void> {
  await Promise.all([
    writeFile(`${path}.svg`, drawing),
    sharp(Buffer.from(drawing), { density: 600 }).resize(LOGO_WIDTH).png().toFile(`${path}.png`),
  ]);
}

/** A neutral mark for each engine and tool: its initials on a tile of its own colors. */
const TILES: Readonly<Record<string, readonly [initials: string, from: string, to: string]>> = {
  unity: ['U', '#6b7a8f', '#333c4d'],
  unreal: ['UE', '#4b4f8f', '#1d1f45'],
  godot: ['G', '#4aa3df', '#2a5f94'],
  dragonruby: ['DR', '#e0526b', '#8a1f3d'],
  defold: ['D', '#ff9248', '#c9482b'],
  cryengine: ['CE', '#35b6c9', '#14596e'],
  armory: ['A', '#d9564a', '#7d2a2f'],
  rpgmaker: ['RM', '#6fbf73', '#2d6a4a'],
  gamemaker: ['GM', '#5aa05a', '#1f4a3d'],
  other: ['&', '#9a8fb5', '#4d4468'],
  tessolin: ['T', '#0d6a97', '#0d0d0f'],
};

/** A picture for each genre that the explore page leads to. */
const GENRES: Readonly<Record<string, readonly [picture: string, from: string, to: string]>> = {
  rpg: [
    '<path d="M32 12 49 18V31C49 41 42 48 32 52 22 48 15 41 15 31V18ZM32 22V40M25 28H39"/>',
    '#c78b2b',
    '#6b3d10',
  ],
  vr: [
    '<path d="M14 25H50V41Q50 45 46 45H39L34.5 39H29.5L25 45H18Q14 45 14 41ZM20 25 23 18H41L44 25"/>',
    '#8a5cf0',
    '#3a1f86',
  ],
  multiplayer: [
    '<circle cx="24" cy="24" r="6.5"/><path d="M13 46C13 37 18 35 24 35S35 37 35 46"/><path d="M39 18A6.5 6.5 0 0 1 39 30.5M42 36C48 37.5 51 40 51 46"/>',
    '#22b07d',
    '#0c5a52',
  ],
  horror: [
    '<path d="M17 48V29C17 19 23 14 32 14S47 19 47 29V48L42 43 37 48 32 43 27 48 22 43Z"/><path d="M26.5 28V31M37.5 28V31" stroke-width="5"/>',
    '#8f2a3f',
    '#2a0a18',
  ],
};

/**
 * Paints the picture over a gradient from the top left to the bottom right corner. The gradient's
 * id is the same in each tile, which works as long as each tile is a document of its own.
 */
const tile = (picture: string, from: string, to: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64"><defs><linearGradient id="a" x1="0" y1="0" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs><rect width="64" height="64" rx="16" fill="url(#a)"/>${picture}</svg>`;

/**
 * The box is centred in the tile of 64 by 64. A single 'U' is limited by the height, 32 / 12.2 =
 * 2.62, but 'UE' by the width, 40 / (13.8 + 2.2) = 2.5.
 */
const letters = (initials: string) =>
  letterLine(
    initials,
    { x: 12, y: 16, width: 40, height: 32 },
    { strokes: [{ color: '#fff', width: 2.2 }] },
  );

/**
 * Shapes inherit these strokes unless they set their own, as the eyes of the horror picture do
 * with a width of 5.
 */
const outline = (shapes: string) =>
  `<g fill="none" stroke="#fff" stroke-width="3.5" stroke-linecap="round" stroke-linejoin="round">${shapes}</g>`;

const HOME_BANNERS = {
  'home-en.svg': drawHomeBanner('Banner, The easy way to share your creations', [
    'The easy way',
    'to share your creations',
  ]),
  'home-es.svg': drawHomeBanner('Banner, la forma fácil de compartir tus juegos', [
    'La forma fácil',
    'de compartir tus juegos',
  ]),
};

const DEFAULT_AVATAR = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100"><rect width="100" height="100" fill="#0d6a97"/><circle cx="50" cy="40" r="19" fill="#cfeaf7"/><path d="M14 100C14 74 30 64 50 64S86 74 86 100Z" fill="#cfeaf7"/></svg>`;

/** Puts the pictures that pages expect in every bucket into this one. */
export async function writeMedia(storage: string): Promise<void> {
  const media = join(storage, 'media');
  // Both folders must exist before the parallel writes below begin; one that is there already is
  // no error.
  await mkdir(media, { recursive: true });
  await mkdir(join(storage, 'users'), { recursive: true });
  // These run in no fixed order and mostly into one folder, so a file name may come from one
  // source only: of two, whichever is written last would stay. Existing files are replaced, so a
  // second call renews them.
  await Promise.all([
    cp(join(import.meta.dirname, 'pictures'), media, { recursive: true }),
    writeFile(join(storage, 'users/default-avatar.svg'), DEFAULT_AVATAR),
    ...Object.entries(MARKS).map(([name, asset]) =>
      copyFile(join(assets, asset), join(media, name)),
    ),
    ...Object.entries(LOGOS).map(([name, drawing]) => writeLogo(join(media, name), drawing)),
    ...Object.entries(HOME_BANNERS).map(([name, picture]) => writeFile(join(media, name), picture)),
    ...Object.entries(TILES).map(([name, [initials, from, to]]) =>
      writeFile(join(media, `${name}.svg`), tile(letters(initials), from, to)),
    ),
    ...Object.entries(GENRES).map(([name, [shapes, from, to]]) =>
      writeFile(join(media, `${name}.svg`), tile(outline(shapes), from, to)),
    ),
  ]);
}
