import { copyFile, mkdir, writeFile } from 'node:fs/promises';
import { join, resolve } from 'node:path';
import { drawHomeBanner } from './home-banner.ts';
import { letterLine } from './lettering.ts';

const assets = resolve(import.meta.dirname, '../../assets');

/** The product's own marks, by the names under which pages ask the bucket for them. */
const MARKS = {
  'logo.png': 'icon.png',
  'logoblue.svg': 'logoblue.svg',
  'logoHorizontal2.svg': 'logo-horizontal.svg',
  'sadqor.svg': 'logosad.svg',
};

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

const tile = ([initials, from, to]: readonly [string, string, string]) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64"><defs><linearGradient id="a" x1="0" y1="0" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs><rect width="64" height="64" rx="16" fill="url(#a)"/>${letterLine(
    initials,
    { x: 12, y: 16, width: 40, height: 32 },
    { strokes: [{ color: '#fff', width: 2.2 }] },
  )}</svg>`;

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
  await mkdir(media, { recursive: true });
  await mkdir(join(storage, 'users'), { recursive: true });
  await Promise.all([
    writeFile(join(storage, 'users/default-avatar.svg'), DEFAULT_AVATAR),
    ...Object.entries(MARKS).map(([name, asset]) =>
      copyFile(join(assets, asset), join(media, name)),
    ),
    ...Object.entries(HOME_BANNERS).map(([name, picture]) => writeFile(join(media, name), picture)),
    ...Object.entries(TILES).map(([name, look]) =>
      writeFile(join(media, `${name}.svg`), tile(look)),
    ),
  ]);
}
