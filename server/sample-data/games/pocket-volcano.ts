/*
 * Paints a small volcano in a glass jar and exports the painter with the game's catalogue data and
 * prologue. The jar is drawn in two passes: its tinted body and contents first, then sparks and
 * smoke, and finally the outline, reflections and lid, so that the eruption appears to be behind
 * glass. All of these share one centre and one scale. `moment` picks the sky, the jar's place and
 * the strength of the eruption, then adds the title for 0 or a row of buttons and a mood label for
 * 1 to 3.
 */
import type { Drawing } from '../../drawing/drawing.ts';
import type { SampleGame } from '../sample-game.ts';

function draw(d: Drawing, moment: number): void {
  const { width, height, unit: u } = d;
  const skies = [
    ['#ffd6e8', '#ffc1cf', '#ffb19e'],
    ['#d8f3ff', '#bfe3f7', '#a9c9f0'],
    ['#ffe8c2', '#ffcf9e', '#ff9f80'],
    ['#31295f', '#57418a', '#a35d9e'],
  ][moment]!;
  // Spreading fails for a `moment` outside 0 to 3, because there is no fifth row.
  d.sky(...skies);
  d.repeat(
    18,
    () =>
      `<circle cx="${d.random() * width}" cy="${d.random() * height}" r="${u * d.between(1, 7)}" fill="#fff" opacity="${d.between(0.06, 0.2)}"/>`,
  );
  // `x`, `y` and `s` are shared by every part of the jar. Anything drawn outside the two scaled
  // groups has to multiply its offsets by `s` itself, or it would drift away from the jar when the
  // scale changes.
  const x = width * [0.5, 0.5, 0.56, 0.46][moment]!;
  const y = height * (moment ? 0.58 : 0.64);
  const s = u * (moment ? 1.02 : 1.1);
  // Paints from the inside out: shadow, wooden base, tinted glass, water, island, volcano, lava,
  // face and palms. Each palm is given by the foot of its trunk, and its crown lies 8 higher, so
  // the one at -20, 7 spreads its leaves from -20, -1.
  d.add(`<g transform="translate(${x} ${y}) scale(${s})">
    <ellipse cy="38" rx="44" ry="5" fill="#5c2a4a" opacity=".25"/>
    <path d="M-38 26H38L34 36Q33 39 29 39H-29Q-33 39-34 36Z" fill="#a8704f"/><path d="M-38 26H38L36.5 30H-36.5Z" fill="#c98d62"/>
    <path d="M-36-14C-36-40 36-40 36-14V18Q36 26 28 26H-28Q-36 26-36 18Z" fill="#eafaff" opacity=".45"/>
    <path d="M-33 8Q0 1 33 8V18Q33 23 27 23H-27Q-33 23-33 18Z" fill="#35b6d9"/><path d="M-33 8Q-16 13 0 8T33 8V11Q16 16 0 11T-33 11Z" fill="#9be9f5"/>
    <path d="M-27 11C-23 3-12 5-9 0L-4-13H5L10 0C14 5 23 4 27 11 18 17-18 17-27 11Z" fill="#f6dfa0"/>
    <path d="M-18 8C-12 4-10-3-5-14H5C10-3 12 4 18 8 8 11-8 11-18 8Z" fill="#8a4f5e"/><path d="M1-14H5C10-3 12 4 18 8 13 9.5 8 10 3 10.2 6 2 4-6 1-14Z" fill="#6b3a4c"/>
    <path d="M-5-14H5L4-11Q5-4 8 1 4 3 3-3 2-8 0-4-1 4-4 3-5 0-4-5-5-9-5-14Z" fill="#ff7043"/><ellipse cy="-14" rx="5" ry="1.5" fill="#ffd54f"/>
    <circle cx="-3" cy="4" r="1.3" fill="#2c1622"/><circle cx="5" cy="4" r="1.3" fill="#2c1622"/><path d="M-.5 6.5Q1 8 2.5 6.5" stroke="#2c1622" stroke-width=".8" fill="none" stroke-linecap="round"/>
    ${[
      [-20, 7],
      [-15, 10],
      [18, 9],
      [23, 8],
    ]
      .map(
        ([left, top]) =>
          `<path d="M${left} ${top}Q${left! + 1} ${top! - 5} ${left} ${top! - 8}" stroke="#7a5234" stroke-width="1" fill="none"/><path d="M${left} ${top! - 8}q-5-1-6 2M${left} ${top! - 8}q5-1 6 2M${left} ${top! - 8}q-1-4-5-4M${left} ${top! - 8}q2-4 5-3" stroke="#4faf5c" stroke-width="1.5" fill="none" stroke-linecap="round"/>`,
      )
      .join('')}
  </g>`);
  // The crater's rim is 14 above the centre, so the glow sits 6 above it, where the sparks fly.
  d.glow(x, y - s * 20, s * 26, '#ffb74d', 0.6);
  // Sparks leave in a fan of 0.9 radians, about 52 degrees, to either side of straight up: sine
  // gives the sideways part, cosine the climb. The 0.75 flattens the fan to fit the jar. The
  // highest spark reaches 15 plus 18.75, or 33.75, about where the glass curves shut; without it,
  // 40 would put sparks over the lid. Scene 1, the calm one, gets 12 instead of 26.
  d.repeat(moment === 1 ? 12 : 26, () => {
    const turn = d.between(-0.9, 0.9);
    const far = d.between(4, 25);
    const color = ['#ff7043', '#ffd54f', '#ff9e80'][Math.floor(d.random() * 3)];
    return `<circle cx="${x + Math.sin(turn) * far * s}" cy="${y - s * 15 - Math.cos(turn) * far * s * 0.75}" r="${s * d.between(0.4, 1.4)}" fill="${color}"/>`;
  });
  // Five puffs that climb, grow and drift to the right: the radius goes from 2 to 5.2 and the
  // height from 21 to 29 above the centre. The random shift of 2 either way keeps them from
  // forming a straight line.
  d.repeat(
    5,
    (index) =>
      `<circle cx="${x + s * (index * 2.6 - 3 + d.between(-2, 2))}" cy="${y - s * (21 + index * 2)}" r="${s * (2 + index * 0.8)}" fill="#fff3ee" opacity=".75"/>`,
  );
  // The first path repeats the glass shape from the first pass, so a change to the jar's outline
  // has to be made in both. The lid's two rectangles switch off the white stroke they would
  // otherwise inherit from the group.
  d.add(`<g transform="translate(${x} ${y}) scale(${s})" fill="none" stroke="#fff">
    <path d="M-36-14C-36-40 36-40 36-14V18Q36 26 28 26H-28Q-36 26-36 18Z" stroke-width="1.8" opacity=".9"/>
    <path d="M-30 16V-12C-30-22-22-29-12-32" stroke-width="3" stroke-linecap="round" opacity=".75"/><path d="M29 12V2" stroke-width="2" stroke-linecap="round" opacity=".6"/>
    <rect x="-14" y="-42" width="28" height="8" rx="3" fill="#c98d62" stroke="none"/><rect x="-14" y="-42" width="28" height="3" rx="1.5" fill="#e3b088" stroke="none"/>
  </g>`);
  // The buttons cover the bottom strip in every scene but the cover, whose title takes their
  // place.
  if (moment) {
    for (const [index, color] of [
      '#ff7043',
      '#35b6d9',
      '#4faf5c',
      '#f6dfa0',
      '#8a4f5e',
    ].entries()) {
      // Buttons are 11 units wide and step by 13, which leaves gaps of 2. They follow the width's
      // middle, so the row keeps its spacing in a wider frame. The button whose index equals
      // `moment` is nearly opaque: scene 1 marks the second one, and the first is never marked.
      const left = width / 2 + (index - 2.5) * u * 13;
      d.add(
        `<rect x="${left}" y="${height - u * 14}" width="${u * 11}" height="${u * 11}" rx="${u * 3}" fill="#fff" opacity="${index === moment ? 0.95 : 0.55}"/><circle cx="${left + u * 5.5}" cy="${height - u * 8.5}" r="${u * 3.2}" fill="${color}"/>`,
      );
    }
    // The empty first entry keeps the list in step with `moment`, so scene 1 reads "CALM" and
    // scene 3 "PARTY".
    d.label(['', 'CALM', 'HICCUPS', 'PARTY'][moment]!, 5, 5, '#fff', '#8a3a5ecc');
  } else {
    d.title(
      ['Pocket', 'Volcano'],
      { top: 0.05, height: 0.23 },
      {
        strokes: [
          { color: '#7a2b4d', width: 4.8 },
          { color: '#fff', width: 3.2 },
          { color: '#ff6b4a', width: 1.7 },
        ],
        wobble: 6,
      },
    );
  }
}

/**
 * The prologue is a plain tree: "hello" and "joke" lead to two endings each, and no passage is
 * shared. Choice labels are object keys, so two choices in one passage cannot have the same label;
 * the later one would replace the earlier.
 */
const game: SampleGame = {
  title: 'Pocket Volcano',
  developer: 'boots',
  shortDescription:
    'A volcano in a jar needs a friend. Feed it pebbles, sing to it, and keep the lid within reach.',
  description: `<p>Small. Warm. Only slightly dangerous.</p><ul><li>Shape the island with your fingers and see who moves in</li><li>Eruptions in five moods, from hiccup to party</li><li>It remembers your birthday. It will make a scene</li></ul>`,
  genres: ['Sandbox', 'Simulation'],
  engine: 'Defold',
  technologies: ['Lua'],
  teamSize: 3,
  storage: '120 MB',
  age: 1,
  downloads: 640,
  votes: [98, 3],
  comments: [
    {
      by: 'player',
      text: 'It sneezed on my palm trees and then looked sorry. I would die for it.',
    },
    {
      by: 'moderator',
      text: 'Day one and already my desktop companion.',
      answer: 'Please keep it away from the reports.',
    },
  ],
  prologue: {
    start: [
      'The parcel is warm. Inside: a jar, an island, a volcano the size of a plum, and a note: "Do not make it laugh."',
      { 'Say hello': 'hello', 'Tell a joke': 'joke' },
    ],
    hello: [
      'It puffs one tiny ring of smoke. The ring is not quite round. It tries again.',
      { Clap: 'clap', 'Feed it a pebble': 'pebble' },
    ],
    joke: [
      'It holds it in. It holds it in. The palm trees take each other by the leaves.',
      { 'Put on the lid': 'lid', 'Tell the ending': 'ending' },
    ],
    clap: ['The third ring is perfect. It blushes, all the way down to the beach.'],
    pebble: [
      'It rolls the pebble around for a while, as one does with a good sweet, and gives you back a very small diamond.',
    ],
    lid: ['Pop. The lid is now on the ceiling. You leave it there; it looks happy with the view.'],
    ending: [
      'You will be finding lava behind the sofa for weeks. It was worth it, you both agree.',
    ],
  },
  draw,
};

export default game;
