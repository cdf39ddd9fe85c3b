/*
 * Paints a duel of folded paper figures and exports the painter with the game's catalogue data and
 * prologue. Everything is built from flat shapes in paired light and dark tones: the sun, the
 * mountains, the petals and the figure itself, whose faces come from one shared table. `draw`
 * stacks them from the paper background forwards. `moment` 0 shows a single fighter and the title,
 * while 1 to 3 add a mirrored opponent, two health bars and a label.
 */
import type { Drawing } from '../../drawing/drawing.ts';
import type { SampleGame } from '../sample-game.ts';

/** Folded out of flat faces: each is a corner list and how much light it gets. */
const FIGURE: readonly (readonly [corners: string, color: string])[] = [
  ['-6-60 6-60 14-50-14-50', '#2b2b33'],
  ['0-72 26-52 0-56', '#e2b04a'],
  ['0-72-26-52 0-56', '#f4cf78'],
  ['-5-53 5-53 3-44-3-44', '#f7ead2'],
  ['-16-44 0-46 0-20-20-24', '#fbf4e6'],
  ['16-44 0-46 0-20 20-24', '#ddcfb8'],
  ['-16-44-30-34-24-24-14-34', '#f1e4cd'],
  ['16-44 31-38 27-28 15-33', '#c9b899'],
  ['-20-24 20-24 17-18-17-18', '#c8322f'],
  ['-17-18 0-18-5 10-27 14', '#3a3f58'],
  ['17-18 0-18 7 10 28 12', '#262a40'],
  ['0-18-5 10 7 10', '#4d5473'],
  ['-24 13-7 10-10 17-25 18', '#17192a'],
  ['8 10 27 12 28 17 11 17', '#17192a'],
];

/**
 * Supports `moment` 0 to 3, the length of the lists indexed below. Scene 3 is the one with a dark
 * background, so colours placed directly on the sky have to work on both pale and dark paper.
 */
function draw(d: Drawing, moment: number): void {
  const { width, height, unit: u } = d;
  const paper = [
    ['#f6ead2', '#f0dcb8', '#e5c79a'],
    ['#f6ead2', '#f0dcb8', '#e5c79a'],
    ['#dfe9e4', '#c3d6d2', '#9dbcbb'],
    ['#3b2c4a', '#5a3a5e', '#a8596b'],
  ][moment]!;
  d.sky(...paper);
  // Large triangles at 7 percent opacity that tint the background like creases. They come before
  // everything but the sky, so they do not dull the shapes in front.
  d.repeat(16, () => {
    const x = d.random() * width;
    const y = d.random() * height;
    const size = u * d.between(20, 60);
    return `<path d="M${x} ${y}l${size} ${d.between(-0.5, 0.5) * size}l${-size * 0.4} ${size}z" fill="${d.random() > 0.5 ? '#fff' : '#7a4a2a'}" opacity=".07"/>`;
  });
  const sun = {
    x: width * [0.5, 0.64, 0.32, 0.5][moment]!,
    y: height * (moment ? 0.4 : 0.5),
    r: u * 31,
  };
  // The offset shadow goes first, then the disc, then its darker lower half. Sweep flag 0 takes
  // the arc from left to right through the bottom; with 1 the upper half would darken instead.
  d.add(
    `<circle cx="${sun.x + u}" cy="${sun.y + u * 1.5}" r="${sun.r}" fill="#5a1a1a" opacity=".25"/><circle cx="${sun.x}" cy="${sun.y}" r="${sun.r}" fill="#d8392f"/><path d="M${sun.x - sun.r} ${sun.y}A${sun.r} ${sun.r} 0 0 0 ${sun.x + sun.r} ${sun.y}Z" fill="#b52a28"/>`,
  );
  // Each mountain keeps to its own slot of the width, so a range has no large holes: with four
  // peaks, the first tip falls between 0.05 and 0.2. The two faces share the ridge from the tip to
  // a foot slightly right of it, and the colour difference alone makes the fold.
  const peaks = (top: number, light: string, dark: string, count: number) => {
    for (let index = 0; index < count; index++) {
      const x = width * ((index + d.between(0.2, 0.8)) / count);
      const half = width * d.between(0.16, 0.3);
      const y = height * (top + d.between(-0.05, 0.05));
      d.add(
        `<path d="M${x} ${y}L${x - half} ${height}H${x + half * 0.1}Z" fill="${light}"/><path d="M${x} ${y}L${x + half} ${height}H${x + half * 0.1}Z" fill="${dark}"/>`,
      );
    }
  };
  // The far range goes first, with higher tips and paler faces, and the near one then covers its
  // base.
  peaks(0.58, '#8fa6b5', '#6d8597', 4);
  peaks(0.7, '#5f7a7c', '#45605f', 5);
  d.add(
    `<path d="M0 ${height * 0.88}L${width * 0.5} ${height * 0.84} ${width} ${height * 0.89}V${height}H0Z" fill="#efe0c4"/><path d="M0 ${height * 0.93}L${width * 0.6} ${height * 0.88} ${width} ${height * 0.95}V${height}H0Z" fill="#d9c4a0"/>`,
  );
  // `x` and `y` place the figure's origin, which lies near the hem of the robe, with the feet
  // about 18 below and the hat 72 above. A negative horizontal scale flips everything, shadow and
  // sword included. Faces are painted in table order after the sword, so moving a row in `FIGURE`
  // changes what overlaps. A row such as "14-50-14-50" needs no separators, since in path data a
  // minus sign starts a new number: it reads as 14, -50 and -14, -50.
  const ronin = (x: number, y: number, size: number, isMirrored = false) =>
    `<g transform="translate(${x} ${y}) scale(${isMirrored ? -size : size} ${size})">
      <path d="M-30 17 34 17 48 21-14 22Z" fill="#5a3a2a" opacity=".3"/>
      <path d="M27-33 74-62 72-57 29-29Z" fill="#f4f7f8"/><path d="M27-33 74-62 50-45Z" fill="#aeb9c2"/><path d="M22-30 30-35 32-28 25-25Z" fill="#c8322f"/>
      ${FIGURE.map(([corners, color]) => `<path d="M${corners}Z" fill="${color}"/>`).join('')}
    </g>`;
  // A reference line for the figures, not the drawn edge of the ground. On the cover the origin is
  // 16 units above it and the feet reach 17.64 below the origin, so they end 1.64 units past the
  // line.
  const ground = height * 0.9;
  d.add(
    ronin(width * [0.44, 0.3, 0.34, 0.3][moment]!, ground - u * 16, u * (moment ? 0.72 : 0.98)),
  );
  // The opponent stands at 0.72 of the width and faces left. The first fighter stays at 0.34 or
  // less in these scenes, which leaves room for both swords.
  if (moment) d.add(ronin(width * 0.72, ground - u * 14, u * 0.72, true));
  // Each petal is two triangles sharing one edge, light above dark. Rotation and scale apply
  // around the petal's own corner, so `x` and `y` stay where they were rolled.
  d.repeat(moment ? 26 : 20, () => {
    const x = d.random() * width;
    const y = d.random() * height * 0.85;
    const size = u * d.between(0.8, 2.4);
    return `<g transform="translate(${x} ${y}) rotate(${d.between(0, 360)}) scale(${size})"><path d="M0 0 1.6-1 2 1Z" fill="#f7b8c0"/><path d="M0 0 2 1 .4 1.8Z" fill="#e58a9b"/></g>`;
  });
  if (moment) {
    // The fill is inset by half a unit, so a share of 1 exactly fills the frame's inside. `share`
    // must stay between 0 and 1, since nothing clamps it.
    const bar = (x: number, share: number) =>
      `<rect x="${x}" y="${u * 6}" width="${width * 0.36}" height="${u * 3.4}" fill="#2b2b33"/><rect x="${x + u * 0.5}" y="${u * 6.5}" width="${(width * 0.36 - u) * share}" height="${u * 2.4}" fill="#d8392f"/>`;
    // Scenes 1, 2 and 3 give the left bar 0.7, 0.5 and 0.3 and the right bar 0.55, 0.7 and 0.85. A
    // scene 5 would push the left one below zero.
    d.add(bar(width * 0.08, 0.9 - moment * 0.2), bar(width * 0.56, 0.4 + moment * 0.15));
    d.label(`FOLD ${moment}`, 81, 4.5, '#fbf4e6', '#2b2b33');
  } else {
    d.title(
      ['Paper', 'Ronin'],
      { top: 0.045, height: 0.23, inset: 0.12 },
      {
        strokes: [
          { color: '#d8392f', width: 2, shift: 0.45 },
          { color: '#22222b', width: 2 },
        ],
        join: 'bevel',
      },
    );
  }
}

/**
 * The prologue has a passage named "draw", which is unrelated to the `draw` function listed at the
 * end: one is a key inside `prologue`, the other a field of the game itself. "Draw" is the choice
 * that leads to that passage.
 */
const game: SampleGame = {
  title: 'Paper Ronin',
  developer: 'hinata',
  shortDescription:
    'Duels between folded warriors. One cut decides, one crease remembers, and rain ends every fight.',
  description: `<p>You begin as a plain sheet. Every duel leaves a fold, and every fold is a move you now know.</p><ul><li>Fights of ten seconds that you will think about for an hour</li><li>Twenty folds, from the crane to the one without a name</li><li>Play with two on one screen</li></ul>`,
  genres: ['Fighting', 'Action'],
  engine: 'Armory',
  technologies: ['Haxe', 'Blender'],
  teamSize: 1,
  storage: '500 MB',
  age: 82,
  downloads: 5207,
  votes: [590, 47],
  comments: [
    {
      by: 'lucia',
      text: 'Perdí contra una grulla de papel. Tres veces.',
      answer: 'The crane trains every night.',
    },
    { by: 'fern', text: 'The sound when a blade goes through paper. Oh no. Oh yes.' },
  ],
  prologue: {
    start: [
      'A bridge, a wind, and a warrior with sharper edges than yours. He bows. His crease is perfect.',
      { 'Bow lower': 'bow', Draw: 'draw' },
    ],
    bow: [
      'You bend where you were never folded. It hurts, and it is a new move.',
      { 'Use it': 'use', 'Keep it for later': 'keep' },
    ],
    draw: [
      'Too early. He was still bowing. Your blade meets only his hat, and the hat, you notice, was the better fighter.',
      { 'Apologise to the hat': 'hat' },
    ],
    use: [
      'One step, one turn, one cut. He looks down at the new line across his chest. "Good paper," he says.',
    ],
    keep: [
      'He waits. You wait. It begins to rain, and two soft old sheets share one umbrella home.',
    ],
    hat: ['It accepts. You wear it now. People on bridges start to step aside.'],
  },
  draw,
};

export default game;
