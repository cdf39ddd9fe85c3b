/*
 * Paints a greenhouse with a robot in it and exports that painter with the game's catalogue data
 * and prologue. The scene is layered from the light at the back, through stems and hills, to the
 * robot, then grass and floating specks in front of it. `moment` selects the sky, the robot's
 * place and size, and the final layer: the title for 0, platforms and two labels for 1 to 3. Much
 * of the layout is rolled through the Drawing's random helpers, so adding or removing a roll can
 * shift whatever is rolled after it.
 */
import type { Drawing } from '../../drawing/drawing.ts';
import type { SampleGame } from '../sample-game.ts';

function draw(d: Drawing, moment: number): void {
  const { width, height, unit: u } = d;
  const skies = [
    ['#fdf3c0', '#b9e3a2', '#4fa880'],
    ['#fdf3c0', '#b9e3a2', '#4fa880'],
    ['#ffd9c2', '#e7a6a1', '#6d7fa6'],
    ['#cfeff5', '#8fd0c8', '#2f8577'],
  ] as const;
  // Each row has to exist for its `moment`: the `!` silences the compiler, but a value outside 0
  // to 3 would still fail here when undefined is spread.
  d.sky(...skies[moment]!);
  d.glow(width * 0.3, height * 0.2, u * 70, '#fffbe0', 0.9);
  d.repeat(5, (index) => {
    // Beams start at 0.1, 0.26, 0.42, 0.58 and 0.74 of the width. Each is 7 units wide at the top
    // and 20 at the foot, and leans right. They begin 5 units above the frame and stop 5 units
    // short of the bottom, where the hills cover the cut.
    const x = width * (0.1 + index * 0.16);
    return `<path d="M${x} ${-u * 5}h${u * 7}l${u * 34} ${height}h${-u * 20}z" fill="#fffbe0" opacity="${d.between(0.1, 0.28)}"/>`;
  });
  // Three layers of stems, from pale and thin to dark and thick. Seven stems get a foot 2 units
  // thick, six get 4.4 and five get 6.8, so the nearer layers are heavier but sparser.
  for (const [index, color] of ['#8ccf9a', '#4f9f78', '#2f7a5f'].entries()) {
    d.repeat(7 - index, () => {
      const x = d.random() * width;
      const thick = u * (2 + index * 2.4);
      // Traces one edge down and the other back up with relative curves. The foot is `thick` wide
      // and the top is one and a half times that plus a unit, so a stem 2 units thick at the foot
      // is 4 at the top and seems to hang from the roof.
      return `<path d="M${x} ${-u}c${u * 3} ${height * 0.3} ${-u * 4} ${height * 0.6} ${thick / 2} ${height}h${thick}c${-u * 4} ${-height * 0.4} ${u * 2} ${-height * 0.7} ${u} ${-height}z" fill="${color}" opacity=".75"/>`;
    });
  }
  d.hills({ top: 0.72, rise: 0.05, color: '#2c6e4f', peaks: 5 });
  d.hills({ top: 0.8, rise: 0.04, color: '#1d5240', peaks: 4 });
  // The robot's origin is the middle of its body, not its feet. The cover sets it lower and `size`
  // makes it larger, 2.05 against 1.5 units, because no platforms compete for room there.
  const bolt = { x: width * [0.5, 0.36, 0.6, 0.45][moment]!, y: height * (moment ? 0.64 : 0.69) };
  const size = u * (moment ? 1.5 : 2.05);
  const metal = d.blend(['#f3efe0', '#b8c4bc', '#6d8587']);
  // The shadow sits outside the scaled group, so it multiplies by `size` itself. At 19 sizes below
  // the origin it meets the legs, which end at 18 plus a round cap. Inside the group, the flower
  // is one petal turned around 6, -27 in five steps of 72 degrees; moving the flower means
  // changing that pivot, the petal's centre and the yellow disc together.
  d.add(`<ellipse cx="${bolt.x}" cy="${bolt.y + size * 19}" rx="${size * 19}" ry="${size * 3}" fill="#0f3327" opacity=".6"/>
  <g transform="translate(${bolt.x} ${bolt.y}) scale(${size})">
    <path d="M-9 12V18M9 12V18" stroke="#44575c" stroke-width="5" stroke-linecap="round"/>
    <path d="M-14 2C-21 4-21 10-19 13M14 2C22 2 23-5 21-8" stroke="#7d9394" stroke-width="3.6" fill="none" stroke-linecap="round"/>
    <rect x="-15" y="-13" width="30" height="28" rx="12" fill="${metal}"/>
    <rect x="-11" y="-8" width="22" height="13" rx="6.5" fill="#17343a"/>
    <circle cx="-4.5" cy="-1.5" r="3" fill="#ffe16b"/><circle cx="5" cy="-1.5" r="3" fill="#ffe16b"/>
    <circle cx="-3.5" cy="-2.5" r="1" fill="#fff"/><circle cx="6" cy="-2.5" r="1" fill="#fff"/>
    <path d="M-4 9H4M-2 11.5H2" stroke="#7d9394" stroke-width="1.2" stroke-linecap="round"/>
    <path d="M-16-7C-17-15-8-18-1-17 8-19 17-14 15-6 12-9 10-5 7-9 4-6 1-10-3-8-7-6-10-10-12-6-13-9-15-4-16-7Z" fill="#5fae4a"/>
    <path d="M-12-13C-8-16 2-17 8-15" stroke="#8fd662" stroke-width="1.6" fill="none" stroke-linecap="round"/>
    <path d="M4-17C4-22 6-24 6-26" stroke="#3d8a3a" stroke-width="1.2" fill="none"/>
    <g fill="#fff">${[0, 72, 144, 216, 288].map((turn) => `<ellipse cx="6" cy="-29.5" rx="1.8" ry="3" transform="rotate(${turn} 6 -27)"/>`).join('')}</g>
    <circle cx="6" cy="-27" r="1.7" fill="#ffc93c"/>
  </g>`);
  // Comes after the robot so that the grass stands in front of its feet. Roots reach down to 1.02
  // of the height, so some blades grow from below the frame and the bottom edge shows no bare
  // line.
  d.repeat(60, () => {
    const x = d.random() * width;
    const y = height * d.between(0.84, 1.02);
    const tall = u * d.between(4, 11);
    // One curve rises to the tip, up to 3 units to either side, and a second falls back to the
    // root's height, 1.3 units right of the tip. The coin toss mixes dark and light blades.
    return `<path d="M${x} ${y}q${u} ${-tall * 0.6} ${d.between(-3, 3) * u} ${-tall}q${u * 1.4} ${tall * 0.5} ${u * 1.3} ${tall}z" fill="${d.random() > 0.5 ? '#123c30' : '#2b7a4b'}"/>`;
  });
  // Spread over the whole frame, in front of the grass but before the platforms, labels and title,
  // so no speck is laid over the text.
  d.repeat(
    26,
    () =>
      `<circle cx="${d.random() * width}" cy="${d.random() * height}" r="${u * d.between(0.3, 0.9)}" fill="#fff6b0" opacity="${d.between(0.4, 0.95)}"/>`,
  );
  if (moment) {
    // `x` and `y` are the corner of the soil block. The moss cap starts one unit higher and sticks
    // out one unit on both sides, so a platform 26 units long carries a cap of 28.
    const platform = (x: number, y: number, long: number) =>
      `<rect x="${x}" y="${y}" width="${long}" height="${u * 5}" rx="${u * 2}" fill="#5b4636"/><rect x="${x - u}" y="${y - u}" width="${long + u * 2}" height="${u * 2.4}" rx="${u * 1.2}" fill="#79c257"/>`;
    d.add(
      platform(width * 0.72, height * 0.62, u * 26),
      platform(width * 0.82, height * 0.4, u * 20),
      platform(width * 0.04, height * 0.5, u * 22),
    );
    // The scene number is printed directly, so scene 2 reads "GREENHOUSE 2". Reordering the scenes
    // also renumbers the greenhouses.
    d.label('4 BOLTS', 5, 5, '#ffe16b', '#123c30cc').label(
      `GREENHOUSE ${moment}`,
      5,
      13,
      '#dff5c8',
      '#123c30cc',
    );
  } else {
    d.title(
      ['Moss &', 'Bolt'],
      { top: 0.045, height: 0.25 },
      {
        strokes: [
          { color: '#174534', width: 4.8 },
          { color: '#7ccf5a', width: 2.9 },
          { color: '#f4ffd9', width: 1.3 },
        ],
        wobble: 4,
      },
    );
  }
}

/**
 * "water" can be reached from both "reach" and "hum", so its text has to make sense after either.
 * "let" and "water" offer no choices and end the prologue.
 */
const game: SampleGame = {
  title: 'Moss & Bolt',
  developer: 'okapi',
  shortDescription:
    'A retired factory robot wakes up with a garden on its head. Jump, water, and find out who planted it.',
  description: `<p>Bolt was built to stack crates. Moss was not built at all, it just happened. Together they can climb nearly anything.</p><ul><li>Grow your own platforms, then wait for them to flower</li><li>Three greenhouses, one of them polite</li><li>Every bolt you find makes a real sound; we recorded them all</li></ul>`,
  genres: ['Platform', 'Puzzle'],
  engine: 'Unity',
  technologies: ['C#', 'Krita'],
  teamSize: 6,
  storage: '900 MB',
  age: 61,
  downloads: 6120,
  votes: [655, 23],
  isFeatured: true,
  comments: [
    { by: 'player', text: 'I have watered a robot and I feel better about everything.' },
    {
      by: 'cartographer',
      text: 'The second greenhouse is larger inside than outside. I measured.',
      answer: 'Please do not tell it.',
    },
  ],
  prologue: {
    start: [
      'You wake up. Battery: 4 %. Crates stacked: 1,204,511. Something on top of your head is humming.',
      { 'Reach up': 'reach', 'Hum back': 'hum' },
    ],
    reach: [
      'Soft. Damp. It holds on to your finger with a very small root.',
      { 'Let it': 'let', 'Look for water': 'water' },
    ],
    hum: [
      'It stops. Then it hums the same three notes, better than you did.',
      { 'Look for water': 'water' },
    ],
    let: [
      'You stand like this until the roof lets in the morning. Battery: 6 %. Nobody has ever charged you by holding your hand.',
    ],
    water: [
      'The sprinkler has not run for forty years. You have one crate left to stack. You know exactly where it goes.',
    ],
  },
  draw,
};

export default game;
