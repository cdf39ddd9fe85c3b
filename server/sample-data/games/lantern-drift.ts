/*
 * Paints one of four river scenes as SVG and bundles the painter with the game's catalogue data
 * and its branching prologue. `draw` works from back to front on the Drawing it receives: sky,
 * moon, hills, water, lanterns, boat. The calls depend on that order, because later shapes are
 * meant to cover earlier ones. `moment` 0 is the cover with the title, while 1 to 3 are scenes
 * without it. Sizes scale with the drawing's `unit` and positions with its width and height, so no
 * pixel values are fixed here.
 */
import type { Drawing } from '../../drawing/drawing.ts';
import type { SampleGame } from '../sample-game.ts';

/**
 * Has a side effect besides its result: the glow goes straight onto `d`, while the body comes back
 * as markup that the caller must pass to `d.add`. The body is drawn about 10 units either way from
 * its centre, so `size` is roughly half its height. A size of 20 gives scale 2 and a body about 32
 * wide.
 */
function lantern(d: Drawing, x: number, y: number, size: number): string {
  const paper = d.blend(['#ffe7a8', '#ffb04a', '#e8612c']);
  // Runs before the caller can add the returned markup, so the halo is placed first and the paper
  // body lands on top of it.
  d.glow(x, y, size * 3, '#ffb45a', 0.55);
  return `<g transform="translate(${x} ${y}) scale(${size / 10}) rotate(${d.between(-6, 6)})">
    <path d="M-6-8Q0-11 6-8L8 6Q0 10-8 6Z" fill="${paper}"/>
    <path d="M-2-9V8M3-9 4 7M-7-2Q0 1 7-2" stroke="#c8502a" stroke-width=".5" fill="none" opacity=".7"/>
    <path d="M-8 6Q0 10 8 6L6 8.5Q0 11-6 8.5Z" fill="#7a2b2f"/>
  </g>`;
}

/**
 * `moment` must be 0 to 3. A larger number finds no sky, and spreading undefined throws a
 * TypeError.
 */
function draw(d: Drawing, moment: number): void {
  const { width, height, unit: u } = d;
  // y grows downwards, so the smaller share lifts the waterline in scenes 1 to 3 and leaves more
  // river in view.
  const water = height * (moment ? 0.62 : 0.66);
  const skies = [
    ['#0b1030', '#27235c', '#7d4373', '#f2946b'],
    ['#0b1030', '#27235c', '#7d4373', '#f2946b'],
    ['#071426', '#123a52', '#2f7a78', '#f3cf8f'],
    ['#160b2c', '#4a1d5a', '#b2405f', '#ffb27a'],
  ] as const;
  d.sky(...skies[moment]!, '#1b1a44').stars(130, 0.5);
  const moon = { x: width * (moment === 2 ? 0.2 : 0.7), y: height * 0.36 };
  d.glow(moon.x, moon.y, u * 46, '#ffdca8', 0.55);
  d.add(`<circle cx="${moon.x}" cy="${moon.y}" r="${u * 13}" fill="#fff0cf"/>`);
  d.hills({ top: 0.52, rise: 0.1, color: '#4d3468', peaks: 7, sharp: true });
  d.hills({ top: 0.58, rise: 0.07, color: '#33275a', peaks: 9, sharp: true });
  d.hills({ top: 0.63, rise: 0.03, color: '#1d1b45', peaks: 12 });
  // The rectangle is a full frame high but starts at the waterline, so it runs past the bottom
  // edge and also hides the feet of the hills.
  d.add(
    `<rect y="${water}" width="${width}" height="${height}" fill="${d.blend(['#6a4a7c', '#2b2a63', '#0c1134'])}"/>`,
  );
  d.repeat(46, (index) => {
    // Spreads the 46 glints evenly from just under the waterline to the bottom edge: index 45
    // gives exactly `height`. Their length factor grows on the way, from 0.4 at index 0 to 1.525
    // at index 45, which makes the near water look closer.
    const y = water + ((height - water) * (index + 1)) / 46;
    const long = u * d.between(4, 16) * (0.4 + index / 40);
    // Two of every three glints stay within 12 units of the moon's x and form its reflection.
    // Indexes divisible by three land anywhere across the river.
    const x = index % 3 ? moon.x + d.between(-1, 1) * u * 12 : d.random() * width;
    return `<path d="M${x - long / 2} ${y}h${long}" stroke="#ffd9a0" stroke-width="${u * 0.35}" stroke-linecap="round" opacity="${d.between(0.15, 0.55)}"/>`;
  });
  const boat = { x: width * (moment === 3 ? 0.66 : 0.42), y: height * 0.8 };
  // Built from far to near, so closer lanterns overlap the ones behind. Depth sets both height and
  // size: index 0 gives 1/16 and a size of 1.6875 units, index 15 gives 1 and 6 units. The divisor
  // stays 16 even for the cover's 13 lanterns, whose depth therefore ends at 13/16 and leaves the
  // lowest strip of water free.
  const lanterns = Array.from({ length: moment ? 16 : 13 }, (_, index) => {
    const depth = (index + 1) / 16;
    return {
      x: width * d.between(0.04, 0.96),
      y: water + (height - water) * depth,
      size: u * (1.4 + depth * 4.6),
    };
  });
  for (const { x, y, size } of lanterns) {
    // Skips a lantern that is both within 16 units sideways of the boat and not more than 8 units
    // above it, which keeps the water around the boat clear. Fewer lanterns than were generated
    // may therefore appear.
    if (Math.abs(x - boat.x) > u * 16 || y < boat.y - u * 8) d.add(lantern(d, x, y, size));
  }
  // Nine small lanterns in the air. Their centres end at 0.56 of the height, above both possible
  // waterlines.
  for (let index = 0; index < 9; index++) {
    d.add(lantern(d, width * d.random(), height * d.between(0.3, 0.56), u * d.between(0.8, 2)));
  }
  d.glow(boat.x + u * 9, boat.y - u * 9, u * 22, '#ffca7a', 0.7);
  d.add(`<g transform="translate(${boat.x} ${boat.y}) scale(${u})" fill="#0a0c26">
    <path d="M-19-3C-10 1 10 1 21-5 18 4 10 6 0 6S-16 4-19-3Z"/>
    <path d="M-5 0C-7-9-3-13 0-13S6-8 5 0Z"/><circle cy="-15.5" r="3"/>
    <path d="M-7-16 0-21 7-16Z"/>
    <path d="M3-9 12-13V-6" stroke="#0a0c26" stroke-width=".8" fill="none"/>
  </g>`);
  // Hangs from the boat's pole, whose path ends at 12, -6 in boat units. Moving the boat's artwork
  // means moving this offset and the glow above as well.
  d.add(lantern(d, boat.x + u * 12, boat.y - u * 5, u * 2.6));
  if (!moment) {
    d.title(
      ['Lantern', 'Drift'],
      { top: 0.07, height: 0.24 },
      {
        strokes: [
          { color: '#1a1238', width: 3.6 },
          { color: '#e8612c', width: 2, shift: 0.3 },
          { color: '#fff0cf', width: 1.5 },
        ],
      },
    );
  }
}

/**
 * In the prologue, each choice maps its label to the key of the next passage, and a passage
 * without choices is an ending. Taking "push" and then "away" ends after three passages. Renaming
 * a key means renaming every choice that points to it.
 */
const game: SampleGame = {
  title: 'Lantern Drift',
  developer: 'boots',
  shortDescription:
    'Steer a small boat down a river of lanterns. Each one holds a wish, and not all of them are yours to grant.',
  description: `<p>Once a year the valley sends its wishes down the river. You are the ferryman who fishes out the ones that got stuck.</p><ul><li>Forty wishes, and a way home for each</li><li>A river that remembers where you have been</li><li>No timers, no fights, one very patient heron</li></ul>`,
  genres: ['Adventure', 'Puzzle'],
  engine: 'Godot',
  technologies: ['GDScript', 'Aseprite'],
  teamSize: 2,
  storage: '350 MB',
  age: 4,
  downloads: 1834,
  votes: [212, 9],
  isFeatured: true,
  comments: [
    {
      by: 'fern',
      text: 'The heron judged me for twenty minutes and I deserved it.',
      answer: 'He judges us too.',
    },
    { by: 'player', text: 'I played this with the lights off and the window open. Perfect.' },
  ],
  prologue: {
    start: [
      'The first lantern of the night bumps against your boat. Its paper says: "I wish somebody would come back."',
      { 'Push it on downstream': 'push', 'Take it aboard': 'aboard' },
    ],
    push: [
      'It turns twice in the current and comes straight back, like a dog with a stick.',
      { 'Fine. Take it aboard': 'aboard', 'Row away, quickly': 'away' },
    ],
    aboard: [
      'Its light falls on the bank. There is a jetty that you have rowed past for thirty years, and someone is sitting on it.',
      { 'Moor the boat': 'moor', 'Call out a name': 'name' },
    ],
    away: [
      'You row until dawn. When you look up, the jetty in front of you is your own. The lantern is waiting on it.',
    ],
    moor: [
      '"You took your time," she says, and makes room on the planks. Out on the river, one light fewer.',
    ],
    name: ['It is the wrong name. It is also, after a moment, exactly the right one.'],
  },
  draw,
};

export default game;
