/**
 * A typeface drawn with strokes. Each glyph is a list of strokes, separated by bars; each point is
 * a column (0 to 4) and a row: 0 is the top of capitals, 2 that of small letters, 6 the base line,
 * 8 the lowest end below it.
 */
const STROKES: Readonly<Record<string, string>> = {
  ' ': '',
  '!': '00 04|06',
  '"': '00 01|20 21',
  '#': '10 16|30 36|02 42|04 44',
  $: '41 01 03 43 45 05|20 26',
  '%': '06 40|00 01|45 46',
  '&': '36 01 10 21 04 05 16 26 34',
  "'": '00 01',
  '(': '10 01 05 16',
  ')': '00 11 15 06',
  '*': '21 25|02 44|42 04',
  '+': '12 14|03 23',
  ',': '06 07',
  '-': '03 23',
  '.': '06',
  '/': '06 30',
  '0': '10 20 31 35 26 16 05 01 10',
  '1': '01 10 16|06 26',
  '2': '01 10 20 31 32 06 36',
  '3': '01 10 20 31 32 23 34 35 26 16 05|13 23',
  '4': '26 20 04 34',
  '5': '30 00 03 23 34 35 26 06',
  '6': '30 10 01 05 16 26 35 34 23 03',
  '7': '00 30 31 13 16',
  '8': '10 20 31 32 23 13 02 01 10|13 04 05 16 26 35 34 23',
  '9': '33 13 02 01 10 20 31 35 26 06',
  ':': '02|05',
  ';': '02|05 07',
  '<': '21 03 25',
  '=': '02 32|04 34',
  '>': '01 23 05',
  '?': '01 10 20 31 32 13 14|16',
  '@': '34 14 12 32 34 43 41 30 10 01 05 16 36',
  A: '06 01 10 20 31 36|04 34',
  B: '00 06 26 35 34 23 03|23 32 31 20 00',
  C: '31 20 10 01 05 16 26 35',
  D: '00 06 26 35 31 20 00',
  E: '30 00 06 36|03 23',
  F: '30 00 06|03 23',
  G: '31 20 10 01 05 16 26 35 33 23',
  H: '00 06|30 36|03 33',
  I: '00 20|10 16|06 26',
  J: '30 35 26 16 05',
  K: '00 06|30 03 36',
  L: '00 06 36',
  M: '06 00 23 40 46',
  N: '06 00 36 30',
  O: '10 30 41 45 36 16 05 01 10',
  P: '06 00 20 31 32 23 03',
  Q: '10 30 41 45 36 16 05 01 10|34 46',
  R: '06 00 20 31 32 23 03|13 36',
  S: '31 20 10 01 02 13 23 34 35 26 16 05',
  T: '00 40|20 26',
  U: '00 05 16 26 35 30',
  V: '00 04 26 44 40',
  W: '00 06 23 46 40',
  X: '00 36|30 06',
  Y: '00 01 23 41 40|23 26',
  Z: '00 30 06 36',
  '[': '10 00 06 16',
  '\\': '00 36',
  ']': '00 10 16 06',
  '^': '01 10 21',
  _: '07 37',
  '`': '00 11',
  a: '12 22 33 36 16 05 14 34',
  b: '00 06 26 35 33 22 02',
  c: '32 12 03 05 16 36',
  d: '30 36 16 05 03 12 32',
  e: '04 34 33 22 12 03 05 16 36',
  f: '30 20 11 16|02 22',
  g: '36 16 05 03 12 32 37 28 08',
  h: '00 06|02 22 33 36',
  i: '00|02 06',
  j: '10|12 17 08',
  k: '00 06|32 04 36',
  l: '00 05 16',
  m: '06 02 12 23 26|23 32 43 46',
  n: '06 02 22 33 36',
  o: '12 22 33 35 26 16 05 03 12',
  p: '08 02 22 33 35 26 06',
  q: '38 32 12 03 05 16 36',
  r: '06 02|03 12 22',
  s: '32 12 03 14 24 35 26 06',
  t: '10 15 26|02 22',
  u: '02 05 16 36 32',
  v: '02 04 16 34 32',
  w: '02 05 16 24 36 45 42',
  x: '02 36|32 06',
  y: '02 05 16 36|32 37 28 08',
  z: '02 32 06 36',
  '{': '20 10 12 03 14 16 26',
  '|': '00 07',
  '}': '00 10 12 23 14 16 06',
  '~': '04 13 24 33',
};

/**
 * The 95 characters with codes 32 to 126, from the blank to the tilde; STROKES has an entry for
 * each.
 */
export const PRINTABLE = Array.from({ length: 95 }, (_, index) =>
  String.fromCharCode(32 + index),
).join('');

/** Where the columns and rows of the strokes lie, in pixels, and how thick the strokes are. */
export interface LetterSize {
  /**
   * Needs five entries, one for each column digit from 0 to 4; a missing one would turn into NaN
   * in the path.
   */
  readonly columns: readonly number[];
  /**
   * Needs nine entries, for rows 0 to 8.
   */
  readonly rows: readonly number[];
  /**
   * Also the gap between letters, and what a letter's last column needs added to give its outer
   * width.
   */
  readonly stroke: number;
}

/**
 * Capitals come out 12 pixels high, from row 6 at 10 plus the stroke of 2; tails below the base
 * line reach 15.
 */
export const TEXT_SIZE: LetterSize = {
  columns: [0, 2, 4, 6, 8],
  rows: [0, 2, 4, 5, 7, 8, 10, 12, 13],
  stroke: 2,
};

/**
 * Capitals are 21 + 6 = 27 high, and one whose last column is 3, such as H, is 16 + 6 = 22 wide.
 */
export const LARGE_SIZE: LetterSize = {
  columns: [0, 5, 10, 16, 22],
  rows: [0, 4, 8, 10, 14, 17, 21, 23, 25],
  stroke: 6,
};

/**
 * Turns the text of a glyph into strokes of column and row pairs: L, written 00 06 36, gives one
 * stroke through 0,0 then 0,6 then 3,6. Each coordinate is a single digit, since only the first
 * two characters of a point are read.
 */
function pointsOf(letter: string): [number, number][][] {
  // A character without an entry is drawn as a question mark. The next line deals with an entry
  // that has no strokes, so only a missing one may fall back here, which is why this is ?? and not
  // ||.
  const strokes = STROKES[letter] ?? STROKES['?']!;
  if (!strokes) return [];
  return strokes
    .split('|')
    .map((stroke) => stroke.split(' ').map((point) => [Number(point[0]), Number(point[1])]));
}

/** Width of a letter in pixels, without the space after it. */
export function letterWidth(letter: string, { columns, stroke }: LetterSize): number {
  // At least 1, so that a character without points still takes up room.
  const widest = Math.max(
    1,
    ...pointsOf(letter)
      .flat()
      .map(([column]) => column),
  );
  // True when the points all lie in column 0, as in the exclamation mark. It is also true without
  // any points, since every holds for an empty list, so the blank needs its own exception below.
  const narrow = pointsOf(letter)
    .flat()
    .every(([column]) => column === 0);
  // At TEXT_SIZE the exclamation mark is 0 + 2 = 2 wide, the blank 2 + 2 = 4 and A 6 + 2 = 8.
  return columns[narrow && letter !== ' ' ? 0 : widest]! + stroke;
}

function letterPath(letter: string, x: number, y: number, size: LetterSize): string {
  // SVG centres a stroke on its path, so the points move in by half the stroke to keep the ink
  // from spilling left of x or above y. At TEXT_SIZE and 0, 0, L becomes M1 1L1 11L7 11.
  const half = size.stroke / 2;
  return pointsOf(letter)
    .map((stroke) => {
      const points = stroke.map(
        ([column, row]) => `${x + size.columns[column]! + half} ${y + size.rows[row]! + half}`,
      );
      // A dot is a line without length, which only its square ends make visible.
      return `M${points.join('L')}${points.length === 1 ? 'h.01' : ''}`;
    })
    .join('');
}

/** A line of text as a drawing. */
export function lettering(
  text: string,
  x: number,
  y: number,
  colour: string,
  size: LetterSize = TEXT_SIZE,
): string {
  let path = '';
  let left = x;
  // Each letter starts after the width of the one before plus a gap of one stroke: in "Hi" at x =
  // 0, the i starts at 8 + 2 = 10.
  for (const letter of text) {
    path += letterPath(letter, left, y, size);
    left += letterWidth(letter, size) + size.stroke;
  }
  return `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${size.stroke}" stroke-linecap="square" stroke-linejoin="miter" stroke-miterlimit="1.8"/>`;
}

export function textWidth(text: string, size: LetterSize = TEXT_SIZE): number {
  // Repeats the steps of lettering, so the two have to change together. The gap after the last
  // letter counts too: "Hi" gives 14, of which 12 are covered by the letters and the space between
  // them. Both walk by code point, so a character without a glyph takes the room of one question
  // mark. An empty text gives 0.
  return [...text].reduce((sum, letter) => sum + letterWidth(letter, size) + size.stroke, 0);
}

/** The 64 characters of the small capitals, from the blank to the underscore, on 5 by 5 dots. */
export const SMALL_CAPITALS = `
..... ..#.. .#.#. .#.#. .#### ##..# .##.. ..#.. ...#. .#... #.#.# ..#.. ..... ..... ..... ....#
..... ..#.. .#.#. ##### #.#.. ##.#. #..#. ..#.. ..#.. ..#.. .###. ..#.. ..... ..... ..... ...#.
..... ..#.. ..... .#.#. .###. ..#.. .##.. ..... ..#.. ..#.. ##### ##### ..... ##### ..... ..#..
..... ..... ..... ##### ..#.# .#.## #..#. ..... ..#.. ..#.. .###. ..#.. ..#.. ..... ..... .#...
..... ..#.. ..... .#.#. ####. #..## .##.# ..... ...#. .#... #.#.# ..#.. .#... ..... ..#.. #....

.###. ..#.. ####. ####. #..#. ##### .###. ##### .###. .###. ..... ..... ...#. ..... .#... ####.
#..## .##.. ....# ....# #..#. #.... #.... ....# #...# #...# ..#.. ..#.. ..#.. ##### ..#.. ....#
#.#.# ..#.. .###. .###. ##### ####. ####. ...#. .###. .#### ..... ..... .#... ..... ...#. ..##.
##..# ..#.. #.... ....# ...#. ....# #...# ..#.. #...# ....# ..#.. ..#.. ..#.. ##### ..#.. .....
.###. .###. ##### ####. ...#. ####. .###. ..#.. .###. .###. ..... .#... ...#. ..... .#... ..#..

.###. .###. ####. .#### ####. ##### ##### .#### #...# .###. ..### #...# #.... #...# #...# .###.
#.### #...# #...# #.... #...# #.... #.... #.... #...# ..#.. ...#. #..#. #.... ##.## ##..# #...#
#.#.# ##### ####. #.... #...# ####. ####. #..## ##### ..#.. ...#. ###.. #.... #.#.# #.#.# #...#
#.### #...# #...# #.... #...# #.... #.... #...# #...# ..#.. #..#. #..#. #.... #...# #..## #...#
.###. #...# ####. .#### ####. ##### #.... .#### #...# .###. .##.. #...# ##### #...# #...# .###.

####. .###. ####. .#### ##### #...# #...# #...# #...# #...# ##### .###. #.... .###. ..#.. .....
#...# #...# #...# #.... ..#.. #...# #...# #...# .#.#. .#.#. ...#. .#... .#... ...#. .#.#. .....
####. #.#.# ####. .###. ..#.. #...# #...# #.#.# ..#.. ..#.. ..#.. .#... ..#.. ...#. ..... .....
#.... #..#. #..#. ....# ..#.. #...# .#.#. ##.## .#.#. ..#.. .#... .#... ...#. ...#. ..... .....
#.... .##.# #...# ####. ..#.. .###. ..#.. #...# #...# ..#.. ##### .###. ....# .###. ..... #####
`;
