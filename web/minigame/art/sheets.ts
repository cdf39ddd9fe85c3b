/*
 * Renders all pictures of the game as PNG files and returns the data needed to find each frame or
 * letter in them again. Every kind becomes a single row of frames, every font a grid of cells, and
 * the boss's head also serves as the icon. `drawSheets` runs the kinds side by side, then the
 * fonts one by one, then the icons. Image and data come from the same lists in the same order, so
 * a change to one side has to be made on the other too.
 */
import { join } from 'node:path';
import sharp from 'sharp';
import type { AnimationData, FontData, FrameData, KindData } from '../project/project.ts';
import { packRow, rasterise, writePng, type Drawing } from './drawing.ts';
import { KINDS, type Kind } from './kinds.ts';
import {
  LARGE_SIZE,
  PRINTABLE,
  SMALL_CAPITALS,
  TEXT_SIZE,
  letterWidth,
  lettering,
  type LetterSize,
} from './letters.ts';
import { NIGHT, WHITE } from './palette.ts';
import { BossHead } from './warden.ts';

/**
 * Used for placing the glyphs and also reported as `columns`, so picture and font data agree. The
 * blocks of SMALL_CAPITALS are read by the same width.
 */
const COLUMNS = 16;

async function drawKind(name: string, kind: Kind, folder: string): Promise<KindData> {
  const entries = Object.entries(kind.animations);
  const drawings = entries.flatMap(([, { frames }]) => frames);
  // `Promise.all` keeps the order of `drawings`, so `lefts` has one entry for each frame,
  // animation after animation.
  const { sheet, lefts } = packRow(await Promise.all(drawings.map(rasterise)));
  const image = `${name.toLowerCase()}${kind.make === 'sprite' ? '-sheet0' : ''}.png`;
  await writePng(sheet, join(folder, image));

  // Runs on through all animations. After one with two frames, the next begins at `lefts[2]`, so
  // `frameData` must be called exactly once a frame, in the order of `drawings`.
  let next = 0;
  const frameData = ({ width, height, origin = [0, 0], points = {} }: Drawing): FrameData => ({
    left: lefts[next++]!,
    width,
    height,
    originX: origin[0],
    originY: origin[1],
    points,
  });
  const animations: Record<string, AnimationData> = {};
  for (const [animation, { frames, speed = 0, loopsTo = null }] of entries) {
    animations[animation] = { frames: frames.map(frameData), speed, loopsTo };
  }
  return { image, margins: kind.margins, animations };
}

async function drawGlyphs(
  image: string,
  folder: string,
  cell: readonly [number, number],
  characters: string,
  draw: (character: string, x: number, y: number) => string,
): Promise<void> {
  // With cells of 10 by 16, the character at index 18 lands in column 2 of row 1, at x 20 and y
  // 16.
  const svg = [...characters]
    .map((character, index) =>
      draw(character, (index % COLUMNS) * cell[0], Math.floor(index / COLUMNS) * cell[1]),
    )
    .join('');
  const width = cell[0] * COLUMNS;
  const height = cell[1] * Math.ceil(characters.length / COLUMNS);
  await writePng(await rasterise({ width, height, svg }), join(folder, image));
}

async function drawStrokeFont(
  name: string,
  folder: string,
  cell: readonly [number, number],
  size: LetterSize,
): Promise<FontData> {
  const image = `${name.toLowerCase()}.png`;
  await drawGlyphs(image, folder, cell, PRINTABLE, (character, x, y) =>
    lettering(character, x, y, WHITE, size),
  );
  return {
    image,
    characters: PRINTABLE,
    cellWidth: cell[0],
    cellHeight: cell[1],
    columns: COLUMNS,
    advances: [...PRINTABLE].map((character) => letterWidth(character, size) + size.stroke),
  };
}

async function drawSmallFont(folder: string): Promise<FontData> {
  // Blank lines part the blocks, line breaks the pixel rows, and spaces the letters:
  // `rows[block][line][column]`.
  const rows = SMALL_CAPITALS.trim()
    .split('\n\n')
    .map((block) => block.split('\n').map((row) => row.split(' ')));
  const characters = PRINTABLE.slice(0, 64);
  await drawGlyphs('battlefont.png', folder, [6, 6], characters, (character, x, y) => {
    // Finds the place by the character itself, so none may occur twice. Index 18 takes the third
    // group from each line of the second block.
    const index = characters.indexOf(character);
    const dots = rows[Math.floor(index / COLUMNS)]!.map((row) => row[index % COLUMNS]!);
    return dots
      .flatMap((row, down) =>
        [...row].map((dot, across) =>
          dot === '#'
            ? `<rect x="${x + across}" y="${y + down}" width="1" height="1" fill="${WHITE}"/>`
            : '',
        ),
      )
      .join('');
  });
  return {
    image: 'battlefont.png',
    characters,
    cellWidth: 6,
    cellHeight: 6,
    columns: COLUMNS,
    advances: [...characters].map(() => 6),
  };
}

async function drawIcons(folder: string): Promise<void> {
  const { data, width, height } = await rasterise(BossHead['Default']!.frames[0]!);
  // The head is 32 by 30 pixels; a clear line above and below makes it square, so that resizing
  // doesn't distort it.
  const head = await sharp(data, { raw: { width, height, channels: 4 } })
    .extend({ top: 1, bottom: 1, background: '#0000' })
    .png()
    .toBuffer();
  const draw = (size: number, file: string) =>
    sharp(head)
      .resize(size, size, { kernel: size % 32 === 0 ? 'nearest' : 'lanczos3' })
      .flatten({ background: NIGHT })
      .png({ palette: true })
      .toFile(join(folder, file));
  await Promise.all([
    ...[16, 32, 114, 128, 256].map((size) => draw(size, `icon-${size}.png`)),
    draw(128, 'loading-logo.png'),
  ]);
}

/** Draws every picture of the game into a folder, and tells where each of them lies. */
export async function drawSheets(
  folder: string,
): Promise<{ kinds: Record<string, KindData>; fonts: Record<string, FontData> }> {
  const kinds = await Promise.all(
    Object.entries(KINDS).map(
      async ([name, kind]) => [name, await drawKind(name, kind, folder)] as const,
    ),
  );
  const fonts = {
    BattleFont: await drawSmallFont(folder),
    DefaultFont: await drawStrokeFont('DefaultFont', folder, [10, 16], TEXT_SIZE),
    BossFont: await drawStrokeFont('BossFont', folder, [16, 16], TEXT_SIZE),
    DamageFont: await drawStrokeFont('DamageFont', folder, [33, 32], LARGE_SIZE),
  };
  await drawIcons(folder);
  return { kinds: Object.fromEntries(kinds), fonts };
}
