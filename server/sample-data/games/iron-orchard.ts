/*
 * Draws an orchard at harvest time with walking machines, as SVG markup, and holds the game's
 * sample texts, numbers and branching prologue. The ground line ties the scene together: tiles,
 * trees and machines take their height from it, and tiles and trees spread out as they come
 * nearer. Moment 0 shows one large machine and a title; the others add a grid of tiles, a second
 * machine and two counters.
 */
import type { Drawing } from '../../drawing/drawing.ts';
import type { SampleGame } from '../sample-game.ts';

/**
 * Draws around the foot of the trunk, so x and y are the spot where the tree stands. The shade
 * circles come before the leaf circles, and the seven apples last, or the crown would hide them.
 */
const tree = (d: Drawing, x: number, y: number, size: number, leaf: string, shade: string) => {
  const apples = Array.from(
    { length: 7 },
    () => `<circle cx="${d.between(-8, 8)}" cy="${d.between(-24, -12)}" r="1.5" fill="#e23b3b"/>`,
  );
  return `<g transform="translate(${x} ${y}) scale(${size})"><ellipse cy=".5" rx="11" ry="2" fill="#3a2417" opacity=".35"/><path d="M-1.5 0-1-12H1.5L2 0Z" fill="#5a3725"/><circle cx="-5" cy="-15" r="7" fill="${shade}"/><circle cx="5.5" cy="-16" r="7" fill="${shade}"/><circle cy="-20" r="8.5" fill="${leaf}"/><circle cx="-4" cy="-17" r="5" fill="${leaf}"/>${apples.join('')}</g>`;
};

/**
 * Stands on x and y as the tree does. Mirroring makes only the horizontal scale negative, which
 * turns the cannon from right to left and keeps the machine upright.
 */
const walker = (
  x: number,
  y: number,
  size: number,
  hull: string,
  dark: string,
  isMirrored = false,
) =>
  `<g transform="translate(${x} ${y}) scale(${isMirrored ? -size : size} ${size})">
    <ellipse cy="1" rx="22" ry="3" fill="#2c1a12" opacity=".5"/>
    <path d="M-9-24-15-12-10 0H-16M9-24 15-13 11 0H17" stroke="${dark}" stroke-width="4.5" fill="none" stroke-linejoin="round"/>
    <circle cx="-15" cy="-12" r="3" fill="${hull}"/><circle cx="15" cy="-13" r="3" fill="${hull}"/>
    <path d="M-14-26H14L17-38 9-48H-9L-17-38Z" fill="${hull}"/><path d="M-14-26H14L15.5-32H-15.5Z" fill="${dark}"/>
    <path d="M-5-45H8L12-38H-3Z" fill="#ffe9a8"/><path d="M-9-48V-54M-9-54H-4" stroke="${dark}" stroke-width="1.5"/>
    <path d="M15-38H34V-33H15Z" fill="${dark}"/><path d="M34-39H38V-32H34Z" fill="${hull}"/>
    <path d="M-17-38-27-33-24-22" stroke="${dark}" stroke-width="4" fill="none" stroke-linejoin="round"/><circle cx="-24" cy="-20" r="3.5" fill="#e23b3b"/>
  </g>`;

function draw(d: Drawing, moment: number): void {
  const { width, height, unit: u } = d;
  const skies = [
    ['#7a2d3f', '#d9643a', '#ffc56b'],
    ['#3f7fa8', '#a6d3c9', '#ffe9b0'],
    ['#7a2d3f', '#d9643a', '#ffc56b'],
    ['#2b2b4f', '#7b4a6b', '#f0946b'],
  ][moment]!;
  d.sky(...skies, '#ffe3a0');
  const sun = { x: width * 0.3, y: height * 0.36 };
  d.glow(sun.x, sun.y, u * 55, '#fff0b8', 0.8);
  d.add(`<circle cx="${sun.x}" cy="${sun.y}" r="${u * 11}" fill="#fff4cf"/>`);
  d.hills({ top: 0.5, rise: 0.05, color: '#a3563f', peaks: 6 });
  d.hills({ top: 0.56, rise: 0.03, color: '#7d7a3a', peaks: 5 });
  const ground = height * 0.58;
  d.add(
    `<rect y="${ground}" width="${width}" height="${height}" fill="${d.blend(['#93963f', '#6f7a35', '#3f5128'])}"/>`,
  );
  if (moment) {
    // The field of a tactics game: tiles in perspective, some of them in reach.
    for (let row = 0; row < 7; row++) {
      // The power of 1.3 makes rows deeper towards the viewer: the first takes about 0.08 of the
      // ground's height, the last about 0.18. The line below repeats the formula for the following
      // row, so that neighbouring tiles share an edge.
      const near = (row / 7) ** 1.3;
      const next = ((row + 1) / 7) ** 1.3;
      for (let column = -5; column < 5; column++) {
        // Column lines fan out from the middle. A step is 0.07 of the width at the far edge and
        // 0.16 at the near one, so the ten columns grow from 0.7 to 1.6 widths and run past the
        // sides.
        const corner = (step: number, at: number) =>
          `${width / 2 + step * width * (0.07 + at * 0.09)} ${ground + u * 3 + (height - ground) * at}`;
        // Marks the tiles within two steps, counted without diagonals, of row 4 and column 1 -
        // moment. At moment 2 the centre is column -1: column 1 in row 4 is two steps away and
        // lit, column 2 is not.
        const isInReach = Math.abs(column + moment - 1) + Math.abs(row - 4) < 3;
        d.add(
          `<path d="M${corner(column, near)}L${corner(column + 1, near)}L${corner(column + 1, next)}L${corner(column, next)}Z" fill="${isInReach ? '#ffd95e' : '#fff'}" fill-opacity="${isInReach ? 0.35 : 0.05}" stroke="#fff" stroke-opacity=".3" stroke-width="${u * 0.2}"/>`,
        );
      }
    }
  }
  // Goes from far to near, so nearer trees cover those behind. The machines go in at the start of
  // row 3, above rows 0 to 2 and below the trees of rows 3 and 4.
  for (let row = 0; row < 5; row++) {
    const near = row / 5;
    const y = ground + u * 2 + (height - ground) * near * 0.9;
    if (row === 3) {
      const x = width * [0.56, 0.4, 0.62, 0.5][moment]!;
      d.add(walker(x, y, u * (moment ? 0.72 : 1.12), '#d9d2c0', '#56606b'));
      if (moment) d.add(walker(x + u * 46, y - u * 10, u * 0.56, '#c4513b', '#4a2630', true));
    }
    for (let column = 0; column < 7; column++) {
      const x = width / 2 + (column - 3) * width * (0.14 + near * 0.17) + d.between(-1, 1) * u;
      // Keeps the middle free for the machines, 22 units to each side on the cover and 60 in a
      // scene. Row 0 is exempt and closes the line at the horizon.
      if (Math.abs(x - width / 2) < u * (moment ? 60 : 22) && row > 0) continue;
      d.add(tree(d, x, y, u * (0.35 + near * 0.75), '#6d9a3c', '#3f6b34'));
    }
  }
  if (moment) {
    d.label(`TURN ${moment * 4}`, 5, 5, '#ffe9a8').label(
      `APPLES ${[0, 18, 7, 42][moment]}`,
      5,
      13,
      '#ff9d8a',
    );
  } else {
    d.title(
      ['Iron', 'Orchard'],
      { top: 0.05, height: 0.24 },
      {
        strokes: [
          { color: '#3a1a22', width: 4.4 },
          { color: '#ffe9b8', width: 2.8 },
          { color: '#b8392f', width: 1.5 },
        ],
        join: 'miter',
      },
    );
  }
}

/**
 * Both gently and discretion lead to show, so a prologue passage may have several ways in;
 * changing its text has to suit each of them.
 */
const game: SampleGame = {
  title: 'Iron Orchard',
  developer: 'okapi',
  shortDescription:
    'Turn-based tactics with walking machines that were built for war and now pick apples. Mostly apples.',
  description: `<p>The war is over and somebody has to bring in the harvest. Your machines know one trade. Teach them another, between two raids.</p><ul><li>Every tree is cover, and every tree you lose is gone</li><li>Machines that learn from what you make them do</li><li>Eighteen maps that change with the seasons</li></ul>`,
  genres: ['Tactics', 'Strategy'],
  engine: 'Cryengine',
  technologies: ['C++', 'Lua'],
  teamSize: 14,
  storage: '22 GB',
  age: 340,
  downloads: 11876,
  votes: [1210, 204],
  comments: [
    {
      by: 'cartographer',
      text: 'Finished a map without a shot. The machine bowed to a tree. Is that scripted?',
      answer: 'We have been asking ourselves the same.',
    },
    { by: 'grumblebee', text: 'Great game, but my apples keep exploding.' },
  ],
  prologue: {
    start: [
      'Unit 7 reports for the harvest with its cannon loaded. "Target?" it asks. You point at an apple.',
      { '"Gently"': 'gently', '"At your discretion"': 'discretion' },
    ],
    gently: [
      'It takes eleven minutes. The apple arrives whole, and so does the branch, and most of the tree.',
      { 'Praise it': 'praise', 'Show it how': 'show' },
    ],
    discretion: [
      'There is a lot of apple now. It is very evenly spread.',
      { 'Show it how': 'show' },
    ],
    praise: ['"Again," says Unit 7. You have never heard a machine ask for anything.'],
    show: [
      'You twist, you lift, you put it in the basket. Behind you, one by one, the others unload their cannons to watch.',
    ],
  },
  draw,
};

export default game;
