/*
 * Draws a teapot castle in a landscape of hills as SVG markup and holds the game's sample texts,
 * numbers and branching prologue. The pot's position and scale are fixed before the steam, because
 * the puffs start at its spout, and the steam goes in before the pot. One cloud shape serves both
 * the sky and the steam. Moment 0 has a larger pot and a title; the others have two counters.
 */
import type { Drawing } from '../../drawing/drawing.ts';
import type { SampleGame } from '../sample-game.ts';

function draw(d: Drawing, moment: number): void {
  const { width, height, unit: u } = d;
  const skies = [
    ['#7fd0e8', '#c9f0ea', '#fff1cf'],
    ['#7fd0e8', '#c9f0ea', '#fff1cf'],
    ['#f8a57a', '#ffd2a1', '#fff0cf'],
    ['#31356e', '#6d6bb0', '#f5b8b0'],
  ] as const;
  d.sky(...skies[moment]!);
  const cloud = (x: number, y: number, size: number, strength: number) =>
    `<g fill="#fffdf4" opacity="${strength}" transform="translate(${x} ${y}) scale(${size})"><circle r="6"/><circle cx="8" cy="-3" r="8"/><circle cx="17" cy="0" r="6"/><rect x="-6" y="0" width="29" height="6" rx="3"/></g>`;
  d.repeat(6, () =>
    cloud(d.random() * width, height * d.between(0.05, 0.45), u * d.between(0.5, 1.1), 0.8),
  );
  // The three ridges start lower and get darker one by one, so each can cover the foot of the one
  // before.
  d.hills({ top: 0.62, rise: 0.05, color: '#a9d18c', peaks: 4 });
  d.hills({ top: 0.7, rise: 0.05, color: '#7cb871', peaks: 5 });
  d.hills({ top: 0.8, rise: 0.03, color: '#5a9c62', peaks: 4 });
  // The list of x values starts with a 0 that is not used, since moment 0 takes 0.49 instead.
  const pot = {
    x: width * (moment ? [0, 0.5, 0.36, 0.62][moment]! : 0.49),
    y: height * (moment ? 0.56 : 0.65),
    s: u * (moment ? 1 : 1.32),
  };
  // Over the nine puffs, rise goes from 0 to 8/9. Along it a puff moves right and up from the
  // spout, grows from 0.2 to about 0.64 of the pot's scale and fades from 0.9 to about 0.37. The
  // offsets use pot.s, so the steam stays at the spout when the pot is larger.
  d.repeat(9, (index) => {
    const rise = index / 9;
    return cloud(
      pot.x + pot.s * (32 + rise * 14) + d.between(-2, 2) * u,
      pot.y - pot.s * (17 + rise * 34),
      pot.s * (0.2 + rise * 0.5),
      0.9 - rise * 0.6,
    );
  });
  const china = d.blend(['#fffaf0', '#f6dcc8', '#d99c8c']);
  const tower = (x: number, y: number, color: string) =>
    `<g transform="translate(${x} ${y})"><rect x="-4" y="-14" width="8" height="16" fill="#fff3e2"/><path d="M-6-14 0-25 6-14Z" fill="${color}"/><path d="M0-25V-31L6-29 0-27" fill="#f2b632" stroke="#8a4a3d" stroke-width=".5"/><rect x="-1.5" y="-10" width="3" height="5" rx="1.5" fill="#5b3a4a"/></g>`;
  // The order inside the group matters: handle, spout and towers come before the body, which hides
  // where they join it. The beads on the band sit at 5.5 minus a tenth of their distance from the
  // middle, 5.5 in the centre and 3.9 at either end, to follow its curve.
  d.add(`<g transform="translate(${pot.x} ${pot.y}) scale(${pot.s})">
    <ellipse cy="27" rx="34" ry="4" fill="#2f6a47" opacity=".5"/>
    <path d="M-24-4C-42-8-44 16-22 15" fill="none" stroke="#d9564a" stroke-width="5"/>
    <path d="M22 8C32 6 30-8 37-14L42-11C36-2 38 14 22 17Z" fill="#d9564a"/>
    ${tower(-13, -16, '#3f8fa8')}${tower(13, -16, '#3f8fa8')}${tower(0, -21, '#d9564a')}
    <path d="M-20-16H20C30-6 28 20 16 26H-16C-28 20-30-6-20-16Z" fill="${china}"/>
    <path d="M-22-16Q0-24 22-16V-12H-22Z" fill="#d9564a"/>
    <path d="M-25 0Q0 7 25 0V5Q0 12-25 5Z" fill="#3f8fa8"/>
    ${[-16, -8, 0, 8, 16].map((x) => `<circle cx="${x}" cy="${5.5 - Math.abs(x) / 10}" r="1.3" fill="#ffe9a8"/>`).join('')}
    <path d="M-5 26V18Q0 11 5 18V26Z" fill="#5b3a4a"/><circle cx="3" cy="21" r=".7" fill="#f2b632"/>
    ${[-14, 14].map((x) => `<rect x="${x - 2}" y="-8" width="4" height="6" rx="2" fill="#5b3a4a"/>`).join('')}
  </g>`);
  d.repeat(moment ? 13 : 9, (index) => {
    // The remainder sets row, size and colour at once, so a cup lower in the picture is also
    // larger: index 2 stands at 0.93 of the height with scale 0.7, index 0 at 0.82 with 0.5.
    const y = height * (0.82 + (index % 3) * 0.055);
    // Each cup gets an equal slot of the width and stands near its middle, give or take two units.
    // With 13 cups the first slot's centre is at 1/26 of the width. The count repeats the one
    // passed to repeat, and both must change together.
    const x = ((index + 0.5) / (moment ? 13 : 9)) * width + d.between(-2, 2) * u;
    const color = ['#d9564a', '#3f8fa8', '#f2b632'][index % 3]!;
    return `<g transform="translate(${x} ${y}) scale(${u * (0.5 + (index % 3) * 0.1)})"><ellipse cy="8" rx="8" ry="1.8" fill="#2f6a47" opacity=".5"/><path d="M-6-2H6L4 8H-4Z" fill="#fffaf0"/><path d="M6 0C10 0 10 5 5 5" stroke="#fffaf0" stroke-width="1.5" fill="none"/><path d="M-6-2H6L5.5 1H-5.5Z" fill="${color}"/><circle cx="-1.8" cy="3.5" r=".8" fill="#3a2433"/><circle cx="1.8" cy="3.5" r=".8" fill="#3a2433"/><path d="M3-4V-14L9-12 3-10" fill="${color}" stroke="#8a4a3d" stroke-width=".7"/></g>`;
  });
  if (moment) {
    d.label(`TEA ${[0, 120, 84, 340][moment]}`, 5, 5, '#fff3e2', '#8a3a3ddd').label(
      `BISCUITS ${[0, 36, 12, 95][moment]}`,
      5,
      13,
      '#fff3e2',
      '#8a3a3ddd',
    );
  } else {
    d.title(
      ['Kettle', 'Kingdom'],
      { top: 0.05, height: 0.24 },
      {
        strokes: [
          { color: '#8a2f3a', width: 4.6 },
          { color: '#fff6e4', width: 2.7 },
          { color: '#e0574b', width: 1.2 },
        ],
        wobble: 5,
      },
    );
  }
}

/**
 * Three passages offer the spoon, which has no choices and so ends the prologue, as do sugar and
 * lemon. The quickest path is start, then spoon.
 */
const game: SampleGame = {
  title: 'Kettle Kingdom',
  developer: 'boots',
  shortDescription:
    'Rule a realm of teacups from inside a teapot. Brew, build, and keep peace between milk-first and milk-last.',
  description: `<p>The old king has gone cold. Long live the kettle!</p><ul><li>Grow a court of cups, saucers and one suspicious spoon</li><li>Trade biscuits with neighbours who dunk too long</li><li>A season lasts as long as a cup of tea</li></ul>`,
  genres: ['Strategy', 'Management', 'Simulation'],
  engine: 'GameMaker',
  technologies: ['GameMaker Language', 'Inkscape'],
  teamSize: 2,
  storage: '280 MB',
  age: 12,
  downloads: 2745,
  votes: [301, 18],
  comments: [
    {
      by: 'cartographer',
      text: 'My kingdom fell because I answered the milk question honestly.',
      answer: 'They all do. That is the game.',
    },
    { by: 'moderator', text: 'Moderating a forum has prepared me for this.' },
  ],
  prologue: {
    start: [
      'Your first morning as regent. Two cups demand a ruling: does the milk go in first, or last?',
      { First: 'first', Last: 'last', 'Ask the spoon': 'spoon' },
    ],
    first: [
      'Half the court cheers. The other half begins, very quietly, to build a wall of sugar cubes.',
      { 'Buy their sugar': 'sugar', 'Ask the spoon': 'spoon' },
    ],
    last: [
      'The dairy guild leaves the hall in good order. By noon there is no milk, first or last.',
      { 'Declare a lemon week': 'lemon', 'Ask the spoon': 'spoon' },
    ],
    spoon: [
      'The spoon says nothing. It stirs. Within the hour both sides believe that you agreed with them.',
    ],
    sugar: ['Peace, at four cubes a head. Future historians will call this the sweet part.'],
    lemon: [
      'It is a terrible week, and the first that everybody hates together. Your reign is saved.',
    ],
  },
  draw,
};

export default game;
