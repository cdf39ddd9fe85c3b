/** Capital letters as strokes, 10 high; the number is a letter's width. */
const LETTERS: Readonly<Record<string, readonly [width: number, path: string]>> = {
  ' ': [2.6, ''],
  A: [6.4, 'M0 10 3.2 0 6.4 10M1.2 6.6H5.2'],
  Á: [6.4, 'M0 10 3.2 0 6.4 10M1.2 6.6H5.2M3.2-1.6 4.8-3.2'],
  B: [6, 'M0 5H3.2C5 5 5.3 3.7 5.3 2.5 5.3 1 4.4 0 3 0H0V10H3.3C5.2 10 6 8.9 6 7.5 6 6 5 5 3.2 5'],
  C: [6, 'M6 1.8C5.3.6 4.4 0 3.2 0 1.2 0 0 1.9 0 5S1.2 10 3.2 10C4.4 10 5.3 9.4 6 8.2'],
  D: [6, 'M0 0V10H2.6C4.8 10 6 8.1 6 5S4.8 0 2.6 0Z'],
  E: [5.2, 'M5.2 0H0V10H5.2M0 5H4.4'],
  F: [5.2, 'M5.2 0H0V10M0 5H4.4'],
  G: [6.2, 'M6 1.8C5.3.6 4.4 0 3.2 0 1.2 0 0 1.9 0 5S1.2 10 3.2 10C5 10 6.2 8.8 6.2 6.8V5.4H3.6'],
  H: [6, 'M0 0V10M6 0V10M0 5H6'],
  I: [0, 'M0 0V10'],
  J: [4.5, 'M4.5 0V7C4.5 9 3.6 10 2.2 10 1 10 .2 9.2 0 8'],
  K: [5.8, 'M0 0V10M5.6 0 0 6M2.2 3.8 5.8 10'],
  L: [5, 'M0 0V10H5'],
  M: [7.4, 'M0 10V0L3.7 6 7.4 0V10'],
  N: [6, 'M0 10V0L6 10V0'],
  O: [6.4, 'M3.2 0C5.3 0 6.4 1.9 6.4 5S5.3 10 3.2 10 0 8.1 0 5 1.1 0 3.2 0Z'],
  P: [5.8, 'M0 10V0H3.2C4.9 0 5.8 1.2 5.8 2.9S4.9 5.8 3.2 5.8H0'],
  Q: [6.6, 'M3.2 0C5.3 0 6.4 1.9 6.4 5S5.3 10 3.2 10 0 8.1 0 5 1.1 0 3.2 0ZM4 7.4 6.6 10.6'],
  R: [6, 'M0 10V0H3.2C4.9 0 5.8 1.2 5.8 2.8S4.9 5.6 3.2 5.6H0M3.2 5.6 6 10'],
  S: [
    5.9,
    'M5.6 1.7C5 .6 4.1 0 2.9 0 1.3 0 .3.9.3 2.4.3 5.8 5.9 4.2 5.9 7.5 5.9 9.1 4.7 10 3 10 1.7 10 .6 9.4 0 8.2',
  ],
  T: [6, 'M0 0H6M3 0V10'],
  U: [6, 'M0 0V6.6C0 8.8 1.1 10 3 10S6 8.8 6 6.6V0'],
  V: [6.2, 'M0 0 3.1 10 6.2 0'],
  W: [8.6, 'M0 0 2.1 10 4.3 2.6 6.5 10 8.6 0'],
  X: [6, 'M0 0 6 10M6 0 0 10'],
  Y: [6, 'M0 0 3 5.2 6 0M3 5.2V10'],
  Z: [5.8, 'M0 0H5.8L0 10H5.8'],
  0: [6, 'M3 0C5 0 6 1.9 6 5S5 10 3 10 0 8.1 0 5 1 0 3 0Z'],
  1: [2.4, 'M0 2 2.4 0V10'],
  2: [5.6, 'M.2 2.6C.2 1 1.2 0 2.8 0S5.4 1 5.4 2.8C5.4 5 0 7.6 0 10H5.6'],
  3: [5.6, 'M.3 0H5.2L2.4 4C4.4 4 5.6 5.2 5.6 7S4.4 10 2.7 10C1.4 10 .5 9.4 0 8.4'],
  4: [6, 'M4.4 10V0L0 7H6'],
  5: [
    5.6,
    'M5.2 0H.6L.3 4.6C1 4 1.8 3.7 2.7 3.7 4.5 3.7 5.6 5 5.6 6.8S4.4 10 2.6 10C1.4 10 .5 9.5 0 8.6',
  ],
  6: [5.8, 'M5 .6C2.5 .6 0 3 0 7 0 8.8 1.2 10 2.9 10S5.8 8.8 5.8 7 4.6 4 2.9 4 0 5.2 0 7'],
  7: [5.4, 'M0 0H5.4L1.8 10'],
  8: [
    5.6,
    'M2.8 4.6C1.4 4.6.5 3.7.5 2.3S1.4 0 2.8 0 5.1.9 5.1 2.3 4.2 4.6 2.8 4.6ZM2.8 4.6C1 4.6 0 5.7 0 7.3S1 10 2.8 10 5.6 8.9 5.6 7.3 4.6 4.6 2.8 4.6Z',
  ],
  9: [5.8, 'M.8 9.4C3.3 9.4 5.8 7 5.8 3 5.8 1.2 4.6 0 2.9 0S0 1.2 0 3 1.2 6 2.9 6 5.8 4.8 5.8 3'],
  '&': [
    6.6,
    'M6.6 10 1.4 3.4C.4 1.6 1.4 0 2.8 0S5 1.6 4 3C3 4.4 0 5 0 7.4 0 9 1.2 10 2.8 10 5 10 6.2 8 6.4 5.8',
  ],
};

/**
 * In the units of the letters, which are 10 high. A blank has this gap on both sides, so words
 * stand 3 * 2.6 = 7.8 apart.
 */
const SPACING = 2.6;

interface Stroke {
  readonly color: string;
  /** In tenths of the letters' height. */
  readonly width: number;
  /** Moves the stroke down and right, for a shadow. */
  readonly shift?: number;
}

export interface LetteringStyle {
  /** Drawn one over the other, widest first. */
  readonly strokes: readonly Stroke[];
  /**
   * Chooses the line ends as well: round for 'round', square for the other two.
   */
  readonly join?: 'round' | 'miter' | 'bevel';
  /** How far each letter is turned and lifted in turn, for playful titles. */
  readonly wobble?: number;
  /**
   * In degrees. Tops stay in place and feet move left, so a positive number leans the letters to
   * the right.
   */
  readonly slant?: number;
}

/** One line of lettering, fitted into a box by its width and at most its height. */
export function letterLine(
  text: string,
  box: { x: number; y: number; width: number; height: number },
  { strokes, join = 'round', wobble = 0, slant = 0 }: LetteringStyle,
): string {
  // A character that has no strokes in the table becomes a blank instead of failing.
  const letters = [...text.toUpperCase()].map((letter) => LETTERS[letter] ?? LETTERS[' ']!);
  // Starting at minus one gap cancels the gap after the last letter: 'IT' is 0 + 2.6 + 6 + 2.6 -
  // 2.6 = 8.6 wide.
  const total = letters.reduce((sum, [width]) => sum + width + SPACING, -SPACING);
  const thickest = Math.max(...strokes.map(({ width }) => width));
  // A stroke reaches half its width past the letters on either side, so the thickest is added once
  // to each dimension. 'Quorvel' is 57 wide: with a stroke of 1.7 in a box of 250 by 52, the width
  // allows 250 / 58.7 = 4.26 and the height 52 / 11.7 = 4.44, so the width decides.
  const scale = Math.min(box.width / (total + thickest), box.height / (10 + thickest));
  let x = 0;
  const paths = letters.map(([width, path], index) => {
    // With a wobble of 5, the first letter turns by -5 degrees about its middle and rises by 0.6;
    // the next turns by 5 and sinks by 0.6. Blanks count in this alternation.
    const turn = wobble * (index % 2 ? 1 : -1);
    const placed = `<path transform="translate(${x} ${turn * 0.12}) rotate(${turn} ${width / 2} 5)" d="${path}"/>`;
    x += width + SPACING;
    return path && placed;
  });
  const left = box.x + (box.width - total * scale) / 2;
  const top = box.y + (box.height - 10 * scale) / 2;
  // Each stroke draws the whole line again, so a letter's wide stroke can't cover the narrow one
  // of its neighbour.
  const layers = strokes.map(
    ({ color, width, shift = 0 }) =>
      `<g stroke="${color}" stroke-width="${width}" transform="translate(${shift} ${shift})">${paths.join('')}</g>`,
  );
  const cap = join === 'round' ? 'round' : 'square';
  // Transforms apply from the right: the slant and the scale work on the letters' own units, and
  // the move comes last, in units of the box.
  return `<g fill="none" stroke-linecap="${cap}" stroke-linejoin="${join}" stroke-miterlimit="3" transform="translate(${left} ${top}) scale(${scale}) skewX(${-slant})">${layers.join('')}</g>`;
}
