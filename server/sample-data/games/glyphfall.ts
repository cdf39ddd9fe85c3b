/*
 * Draws a falling-block board as SVG markup and holds the game's sample texts, numbers and a
 * branching prologue. The board's left edge, cell size and floor are worked out first, and the
 * stone helper and the loops that pile up stones measure from them. One kind number picks a
 * stone's shape and colour together. Moment 0 has six large columns under a title; the others have
 * eight smaller ones with score and floor.
 */
import type { Drawing } from '../../drawing/drawing.ts';
import type { SampleGame } from '../sample-game.ts';

/**
 * Indexed by kind together with COLORS, so both lists need the same length. The 6 in draw repeats
 * that length in three places; adding a shape means changing those too.
 */
const GLYPHS = [
  'M0-6 6 0 0 6-6 0Z',
  'M-5-5H5V5H-5ZM0-5V5',
  'M0-6A6 6 0 1 1-.1-6M0-2V2',
  'M-6 5 0-6 6 5ZM-3 1H3',
  'M-5-5 5 5M5-5-5 5M0-6V6',
  'M-5 5V-5L5 5V-5',
];
/**
 * Each colour must be written as six hex digits, because the trail in draw appends two more for
 * opacity.
 */
const COLORS = ['#ffcf5c', '#ff6f91', '#5ce1e6', '#a78bfa', '#7ee787', '#ff9b54'];

function draw(d: Drawing, moment: number): void {
  const { width, height, unit: u } = d;
  d.sky('#1a0b3b', '#2d1467', '#4b1f86', '#150932');
  d.glow(width / 2, height * 0.45, u * 80, '#8b5cf6', 0.5);
  d.repeat(26, (index) => {
    const size = u * d.between(1, 3.5);
    return `<path d="${GLYPHS[index % 6]}" transform="translate(${d.random() * width} ${d.random() * height}) rotate(${d.between(0, 360)}) scale(${size / 4})" fill="none" stroke="#c4b5fd" stroke-width="1" opacity="${d.between(0.08, 0.3)}"/>`;
  });
  const columns = moment ? 8 : 6;
  const size = moment ? u * 8.6 : u * 13;
  const left = moment ? (width - columns * size) / 2 : (width - columns * size) / 2;
  const floor = height * (moment ? 0.93 : 0.94);
  // Top and height are chosen so that the frame ends two units below the floor in either case: for
  // a scene, 4u + floor - 2u is floor + 2u. It also stands out two units on each side of the
  // columns.
  d.add(
    `<rect x="${left - u * 2}" y="${moment ? u * 4 : height * 0.3}" width="${columns * size + u * 4}" height="${floor - (moment ? u * 2 : height * 0.3 - u * 2)}" rx="${u * 2.5}" fill="#0d0524" opacity=".72" stroke="#a78bfa" stroke-width="${u * 0.35}"/>`,
  );
  // Takes the centre of the stone. The shape is drawn for a cell of 16, of which the body fills
  // 14.4, so neighbours keep a gap. A falling stone gets a fading trail three cells long, put
  // first so that it lies behind.
  const stone = (column: number, y: number, kind: number, isFalling = false) => {
    const x = left + (column + 0.5) * size;
    const color = COLORS[kind]!;
    const trail = isFalling
      ? `<rect x="${x - size * 0.36}" y="${y - size * 3.2}" width="${size * 0.72}" height="${size * 3}" fill="${d.blend([`${color}00`, `${color}77`])}"/>`
      : '';
    return `${trail}<g transform="translate(${x} ${y}) scale(${size / 16})">
      <rect x="-7.2" y="-7.2" width="14.4" height="14.4" rx="3.2" fill="${color}"/>
      <path d="M-7.2 3V4A3.2 3.2 0 0 0-4 7.2H4A3.2 3.2 0 0 0 7.2 4V3Z" fill="#000" opacity=".22"/>
      <rect x="-6" y="-6.4" width="12" height="3" rx="1.5" fill="#fff" opacity=".35"/>
      <path d="${GLYPHS[kind]}" transform="scale(.62)" fill="none" stroke="#2a1052" stroke-width="2.2" stroke-linejoin="round" stroke-linecap="round"/>
    </g>`;
  };
  for (let column = 0; column < columns; column++) {
    // Every column holds at least one stone. The upper bound rises with the moment: at moment 1 it
    // is 4.5 and allows 4 stones, at moment 3 it is 7.5 and allows 7.
    const pile = Math.floor(d.between(1, moment ? 3 + moment * 1.5 : 4));
    for (let row = 0; row < pile; row++) {
      d.add(stone(column, floor - (row + 0.5) * size, Math.floor(d.random() * 6)));
    }
  }
  const falling = Math.floor(columns / 2);
  const kind = [0, 2, 1, 4][moment]!;
  const top = height * (moment ? 0.34 : 0.5);
  d.glow(left + (falling + 0.5) * size, top, size * 2, COLORS[kind]!, 0.6);
  // The neighbour is one column to the left and a fifth of a cell higher. The remainder would wrap
  // kind 5 round to 0, so the index stays inside both lists.
  d.add(
    stone(falling, top, kind, true),
    stone(falling - 1, top - size * 0.2, (kind + 1) % 6, true),
  );
  if (moment) {
    d.label(`${[0, 2400, 8150, 21990][moment]}`, 5, 5, '#ffcf5c').label(
      `FLOOR ${[0, 3, 9, 21][moment]}`,
      5,
      13,
      '#e9ddff',
    );
  } else {
    d.title(
      ['Glyph', 'Fall'],
      { top: 0.05, height: 0.23, inset: 0.12 },
      {
        strokes: [
          { color: '#0d0524', width: 4.4 },
          { color: '#ff6f91', width: 2.6, shift: 0.4 },
          { color: '#ffcf5c', width: 2.2 },
        ],
        join: 'bevel',
      },
    );
  }
}

/**
 * In the prologue each choice points to another key, and a passage without choices is an ending:
 * start, roof, door is one full path. Renaming a key means renaming the choices that lead to it.
 */
const game: SampleGame = {
  title: 'Glyphfall',
  developer: 'hinata',
  shortDescription:
    'A tower writes itself from the top down. Catch its letters, spell what holds, and climb one floor further.',
  description: `<p>Match glyphs by meaning, not by colour. The tower teaches you its alphabet while it tries to bury you in it.</p><ul><li>Thirty floors, six glyphs, one grammar</li><li>Rounds of three minutes that last all evening</li><li>Colour-blind friendly from the first sketch on</li></ul>`,
  genres: ['Puzzle', 'Arcade'],
  engine: 'DragonRuby',
  technologies: ['Ruby'],
  teamSize: 1,
  storage: '60 MB',
  age: 27,
  downloads: 3310,
  votes: [388, 31],
  comments: [
    { by: 'grumblebee', text: 'Floor 21. My tea is cold. What year is it?' },
    {
      by: 'cartographer',
      text: 'The triangle means "roof". It changed everything.',
      answer: 'Wait until you meet it upside down.',
    },
  ],
  prologue: {
    start: [
      'A stone falls at your feet. On it, a triangle. From above, the scrape of the next one.',
      { 'Hold it over your head': 'roof', 'Step aside': 'aside' },
    ],
    roof: [
      'The second stone lands on the first and stays there. Roof, you think. It means roof.',
      { 'Look for a door': 'door', 'Wait for more': 'more' },
    ],
    aside: [
      'They pile up where you stood, in a neat row. It looks like a sentence about you.',
      { 'Read it': 'read' },
    ],
    door: [
      'There is a square with a line through it. You push the line. The tower lets you in and adds a floor.',
    ],
    more: [
      'By evening you own a roof, a wall and a word for both. It is the first word that the tower has learned from you.',
    ],
    read: [
      '"Small one moves," it says. You move a stone. "Small one answers," it says, and the scraping stops to listen.',
    ],
  },
  draw,
};

export default game;
