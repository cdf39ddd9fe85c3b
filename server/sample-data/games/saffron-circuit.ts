/*
 * Paints a desert race as SVG shapes and holds the texts and figures of the game it belongs to.
 * The drawing goes from back to front, because a later shape covers an earlier one: sky, sun,
 * hills, sand, road, roadside, cars, lettering. Moment 0 gives the cover with the title, and
 * moments 1 to 3 give scenes of play with lap and speed. The game object carries the draw function
 * along, and the home page and the jams find the game by its title.
 */
import type { Drawing } from '../../drawing/drawing.ts';
import type { SampleGame } from '../sample-game.ts';

function draw(d: Drawing, moment: number): void {
  const { width, height, unit: u } = d;
  // The cover has a lower horizon than the scenes of play. Sun, hills, sand, road and roadside all
  // hang on this one value, so they move together.
  const horizon = height * (moment ? 0.5 : 0.58);
  const skies = [
    ['#2b1055', '#a0286a', '#ff6a3d', '#ffc65c'],
    ['#123a6b', '#3f8fb5', '#ffd489', '#fff0c2'],
    ['#2b1055', '#a0286a', '#ff6a3d', '#ffc65c'],
    ['#08102e', '#2a1b5e', '#8c2d7a', '#ff7a59'],
  ] as const;
  // Moments run from 0 to 3. For a 4 the lookup gives undefined, and spreading that throws; the
  // exclamation mark only quiets the type checker.
  d.sky(...skies[moment]!, '#ffe9b0');
  const sun = { x: width * (moment ? 0.62 : 0.5), y: horizon - u * 12, r: u * 30 };
  d.glow(sun.x, sun.y, sun.r * 2, '#ffe08a', 0.7);
  d.add(
    `<circle cx="${sun.x}" cy="${sun.y}" r="${sun.r}" fill="${d.blend(['#fff3b0', '#ffb13d', '#ff4f5e'])}"/>`,
  );
  // Bars in the third sky colour cut the sun into stripes that get thicker downwards, from 0.5
  // units for the first to 2.9 for the last. They are as wide as the whole disc, and the sand
  // added later hides those that fall below the horizon.
  d.repeat(7, (index) => {
    const y = sun.y - u * 4 + index * u * 4.4;
    return `<rect x="${sun.x - sun.r}" y="${y}" width="${sun.r * 2}" height="${u * (0.5 + index * 0.4)}" fill="${skies[moment]![2]}" opacity=".9"/>`;
  });
  // Takes the horizon as a share of the height, not as a coordinate, hence the division.
  d.hills({ top: horizon / height - 0.03, rise: 0.07, color: '#8a2c5f', peaks: 8, sharp: true });
  d.hills({ top: horizon / height + 0.01, rise: 0.03, color: '#c1492f', peaks: 5 });
  d.add(
    `<rect y="${horizon + u * 3}" width="${width}" height="${height}" fill="${d.blend(['#e8822e', '#f5a93c', '#c85a26'])}"/>`,
  );
  // The point where the road meets the horizon. It shifts with the moment, so the road bends
  // differently: at 60% of the width in moment 1, at 38% in moment 2.
  const far = width * (0.5 + [0, 0.1, -0.12, 0.06][moment]!);
  // Here "half" is half the road's width at the bottom edge. At the horizon only 4% of it is left
  // on either side of the far point, which gives the depth.
  const road = (half: number, color: string) =>
    `<path d="M${far - half * 0.04} ${horizon + u * 3}Q${far} ${height * 0.72} ${width / 2 - half} ${height}H${width / 2 + half}Q${far + half * 0.2} ${height * 0.72} ${far + half * 0.04} ${horizon + u * 3}Z" fill="${color}"/>`;
  // The widest goes first. Each narrower road leaves a rim of the one below, 4% of the picture's
  // width per side at the bottom edge.
  d.add(
    road(width * 0.62, '#fff1d0'),
    road(width * 0.58, '#d8323c'),
    road(width * 0.54, '#3a2440'),
  );
  d.repeat(9, (index) => {
    // Squaring crowds the dashes near the horizon and spreads them towards the viewer: the first
    // gets about 0.003, the last about 0.89. The same value scales their size and moves them from
    // the far point to the middle.
    const near = ((index + 0.5) / 9) ** 2;
    const y = horizon + u * 4 + (height - horizon) * near;
    const x = far + (width / 2 - far) * near;
    return `<rect x="${x - u * 1.4 * near}" y="${y}" width="${u * 2.8 * near}" height="${u * 12 * near}" fill="#ffe9b0"/>`;
  });
  d.repeat(14, (index) => {
    const near = d.between(0.05, 1);
    const side = index % 2 ? 1 : -1;
    // Odd and even plants take opposite sides. The distance from the middle grows with nearness,
    // and above 0.6 the plant stands beyond the picture's edge.
    const x = width / 2 + side * width * (0.2 + near * 0.5);
    const y = horizon + u * 4 + (height - horizon) * near * 0.7;
    const s = u * (0.4 + near * 1.5);
    return `<g transform="translate(${x} ${y}) scale(${s})" stroke="#5c2340" stroke-width="2.2" stroke-linecap="round" fill="none"><path d="M0 0V-14M0-5C-5-5-5-7-5-10M0-4C5-4 5-6 5-9"/></g>`;
  });
  // Draws a car around its own origin, so that one scale sizes all of it. Shadow and wheels come
  // first because the body has to cover their upper parts.
  const car = (x: number, y: number, s: number, color: string, shade: string) =>
    `<g transform="translate(${x} ${y}) scale(${s})">
      <ellipse cy="9" rx="19" ry="3" fill="#1a0f22" opacity=".6"/>
      <rect x="-16" y="2" width="6" height="8" rx="2" fill="#16101c"/><rect x="10" y="2" width="6" height="8" rx="2" fill="#16101c"/>
      <path d="M-10-9H10L14 0H-14Z" fill="${shade}"/><path d="M-8-7.5H8L10.5-1H-10.5Z" fill="#ffd9a0"/>
      <path d="M-17 0Q-17-2-14-2H14Q17-2 17 0V6H-17Z" fill="${color}"/>
      <path d="M-17-5H-13V-2M17-5H13V-2M-18-6H18" stroke="${shade}" stroke-width="1.8" fill="none"/>
      <rect x="-15" y="0" width="6" height="2.6" rx="1.2" fill="#ff4040"/><rect x="9" y="0" width="6" height="2.6" rx="1.2" fill="#ff4040"/>
      <path d="M-3-2V6M0-2V6" stroke="#fff4d8" stroke-width="1.5"/>
    </g>`;
  // Rivals appear only in play. The smaller, higher one is farther away and is added first, so the
  // nearer one would cover it.
  if (moment)
    d.add(
      car(far + u * 8, height * 0.63, u * 0.45, '#2fb5a8', '#176b73'),
      car(far - u * 12, height * 0.69, u * 0.7, '#5b5bd6', '#2f2f8a'),
    );
  const me = { x: width * (moment ? 0.47 : 0.5), y: height * (moment ? 0.84 : 0.83) };
  // Dust goes in before the player's car, which then stands in front of it.
  d.repeat(14, () => {
    const x = me.x + d.between(-1, 1) * u * 26;
    return `<circle cx="${x}" cy="${me.y + u * d.between(6, 13)}" r="${u * d.between(2, 6)}" fill="#ffcf8a" opacity="${d.between(0.12, 0.4)}"/>`;
  });
  d.add(car(me.x, me.y, u * (moment ? 1.05 : 1.25), '#ffb400', '#d1481f'));
  if (moment) {
    // The speed follows the lap: 221, 230 and 239 for moments 1 to 3.
    d.label(`LAP ${moment} OF 3`, 5, 5, '#ffd34d').label(
      `${212 + moment * 9} KMH`,
      5,
      13,
      '#fff1d0',
    );
  } else {
    d.title(
      ['Saffron', 'Circuit'],
      { top: 0.06, height: 0.25 },
      {
        strokes: [
          { color: '#2b1055', width: 4.6 },
          { color: '#d8323c', width: 3 },
          { color: '#ffd34d', width: 1.7 },
        ],
        join: 'miter',
        slant: 14,
      },
    );
  }
}

/**
 * The prologue maps a passage's name to its text and its choices, and each choice names the next
 * passage. Here "what" leads to "go" or "early", and both end the story because they offer no
 * choice. Renaming a passage means changing the choices that point to it.
 */
const game: SampleGame = {
  title: 'Saffron Circuit',
  developer: 'okapi',
  shortDescription:
    'Desert racing at sunset, every sunset. Drift through spice markets, outrun the storm and never, ever brake.',
  description: `<p>Twelve tracks, one long golden hour. The car has no brake pedal: we took it out to make room for a bigger radio.</p><ul><li>Drifts that fill the air with saffron</li><li>Rivals who remember who pushed them into the fountain</li><li>Split screen for two, on one keyboard if you are still friends</li></ul>`,
  genres: ['Racing', 'Arcade', 'Multiplayer'],
  engine: 'Unity',
  technologies: ['C#', 'Blender', 'FMOD'],
  teamSize: 6,
  storage: '2 GB',
  age: 33,
  downloads: 9412,
  votes: [840, 71],
  comments: [
    {
      by: 'lucia',
      text: 'Vuelta perfecta en la pista 7: 1:02.4. ¿Alguien da menos?',
      answer: 'We cannot beat that and we made the track.',
    },
    { by: 'grumblebee', text: 'Where is the brake. WHERE IS THE BRAKE.' },
  ],
  prologue: {
    start: [
      'Ten seconds to the start. Your mechanic leans through the window and holds up a small metal part. "Did you need this?"',
      { '"What is it?"': 'what', '"Probably not"': 'not' },
    ],
    what: [
      '"No idea," she says. "But it was warm." The lights go from red to yellow.',
      { Go: 'go', 'Go earlier': 'early' },
    ],
    not: [
      '"That is the spirit," she says, and throws it into the dunes. Somewhere far off, it goes off.',
      { Go: 'go' },
    ],
    go: [
      'You take the first bend sideways, through a market stall, and come out second and smelling of cinnamon. The sun has not moved at all.',
    ],
    early: ['A false start by half a lap. The stewards are so impressed that they let it stand.'],
  },
  draw,
};

export default game;
