/*
 * Paints a radio hut in the snow under an aurora and exports the painter with the game's catalogue
 * data. Sky, veils of light and far hills come first, then the mast with its signal rings, the
 * hut, a snowbank, trees and falling snow. `moment` changes the aurora's colours and where mast
 * and hut stand, and it decides between the title (0) and the on-air labels (1 to 3). Unlike its
 * neighbours, this game has no prologue.
 */
import type { Drawing } from '../../drawing/drawing.ts';
import type { SampleGame } from '../sample-game.ts';

function draw(d: Drawing, moment: number): void {
  const { width, height, unit: u } = d;
  d.sky('#04081c', '#0c1c44', '#1d3a68', '#3c5f86').stars(190, 0.6);
  // Every colour must be plain six-digit hex, because the veils append two digits of opacity to
  // it.
  const lights = [
    ['#5dffb8', '#4fd0ff'],
    ['#5dffb8', '#4fd0ff'],
    ['#ff7ad9', '#8d7bff'],
    ['#c6ff6b', '#5dffb8'],
  ][moment]!;
  for (let band = 0; band < 5; band++) {
    const y = height * (0.1 + band * 0.075);
    const tall = height * d.between(0.16, 0.26);
    // Rolls new bends on every call, so two calls never describe one shared edge. The curve ends
    // at 1.1 of the width, and the path starts 5 units left of the frame, which keeps both ends of
    // a veil out of sight.
    const wave = (offset: number) =>
      `C${width * 0.3} ${y + offset - u * d.between(4, 16)} ${width * 0.6} ${y + offset + u * d.between(4, 18)} ${width * 1.1} ${y + offset - u * d.between(0, 10)}`;
    // Fades from fully transparent through 88, about 53 percent, to transparent again. Even bands
    // go from the first colour to the second and odd bands the other way, so neighbouring veils
    // differ.
    const veil = d.blend([
      `${lights[band % 2]}00`,
      `${lights[band % 2]}88`,
      `${lights[(band + 1) % 2]}00`,
    ]);
    d.add(`<path d="M${-u * 5} ${y}${wave(0)}V${y + tall}H${-u * 5}Z" fill="${veil}"/>`);
  }
  d.hills({ top: 0.62, rise: 0.06, color: '#2b4a75', peaks: 6, sharp: true });
  d.hills({ top: 0.72, rise: 0.03, color: '#c7dcec', peaks: 4 });
  // The mast's `y` is its foot. Its x values pair with the hut's further down and keep the two at
  // least 0.32 of the width apart in every scene; change both lists together.
  const mast = { x: width * [0.66, 0.74, 0.3, 0.62][moment]!, y: height * 0.74 };
  const tall = u * (moment ? 44 : 58);
  // The legs taper evenly from 6 units either side to a point, so at a given share of the height
  // the half width is 6 times what remains. At 0.1 the bar reaches 5.4 units each way and its
  // diagonal climbs to 4.5 on the left. The shares step by 0.15, the same rise as a diagonal, so
  // each brace ends where the next bar starts.
  d.add(`<g stroke="#0a1026" stroke-width="${u * 0.7}" fill="none">
    <path d="M${mast.x - u * 6} ${mast.y}L${mast.x} ${mast.y - tall}L${mast.x + u * 6} ${mast.y}"/>
    ${[0.1, 0.25, 0.4, 0.55, 0.7]
      .map((share) => {
        const half = u * 6 * (1 - share);
        const next = u * 6 * (1 - share - 0.15);
        const y = mast.y - tall * share;
        return `<path d="M${mast.x - half} ${y}H${mast.x + half}L${mast.x - next} ${y - tall * 0.15}"/>`;
      })
      .join('')}
  </g>`);
  // Pairs of arcs centred on the mast's tip, mirrored by the sweep flag so that both bulge
  // outwards. Ring 2 starts 8 units to the side and 7 above the tip and ends 7 below it. Opacity
  // falls from 0.8 to 0.2; a fifth ring would have none left.
  for (let ring = 1; ring < 5; ring++) {
    d.add(
      `<g fill="none" stroke="#ffb45a" stroke-width="${u * 0.6}" stroke-linecap="round" opacity="${1 - ring * 0.2}"><path d="M${mast.x + ring * u * 4} ${mast.y - tall - ring * u * 3.5}a${ring * u * 5} ${ring * u * 5} 0 0 1 0 ${ring * u * 7}"/><path d="M${mast.x - ring * u * 4} ${mast.y - tall - ring * u * 3.5}a${ring * u * 5} ${ring * u * 5} 0 0 0 0 ${ring * u * 7}"/></g>`,
    );
  }
  d.glow(mast.x, mast.y - tall, u * 9, '#ff5a4e', 1);
  const hut = { x: width * [0.34, 0.4, 0.62, 0.3][moment]!, y: height * 0.8 };
  d.glow(hut.x, hut.y - u * 4, u * 34, '#ffbe5a', 0.55);
  d.add(`<g transform="translate(${hut.x} ${hut.y}) scale(${u * (moment ? 0.85 : 1.1)})">
    <path d="M-19 4V-14H19V4Z" fill="#6b2f33"/><path d="M-19-10H19M-19-6H19M-19-2H19" stroke="#54242a" stroke-width=".8"/>
    <path d="M-24-12 0-27 24-12Z" fill="#22183a"/><path d="M-25-13 0-29 25-13 21-12 0-25-21-12Z" fill="#f2f8ff"/>
    <rect x="-14" y="-10" width="11" height="9" fill="#ffd36b"/><path d="M-8.5-10V-1M-14-5.5H-3" stroke="#6b2f33"/>
    <circle cx="-10" cy="-3.5" r="2" fill="#3a2433"/><path d="M-13 0C-13-3-7-3-7 0Z" fill="#3a2433"/>
    <path d="M4 4V-9H13V4Z" fill="#3a1a26"/><rect x="2" y="-13.5" width="13" height="3.5" rx="1" fill="#ff4d4d"/>
    <path d="M12-22V-31H16V-19Z" fill="#3a2433"/>
  </g>`);
  // Added after the hut so that the snow can lie against its foot instead of behind it.
  d.hills({ top: 0.82, rise: 0.02, color: '#e9f4fb', peaks: 3 });
  d.repeat(9, () => {
    const x = d.random() * width;
    const y = height * d.between(0.86, 1);
    const size = u * d.between(1, 2.4);
    // The snow cap's lower corners lie exactly on the tree's sides: halfway up, at 4.5 sizes, the
    // half width is 1.5. Changing the tree's proportions would leave the cap hanging over or
    // falling short.
    return `<path d="M${x} ${y - size * 9}L${x + size * 3} ${y}H${x - size * 3}Z" fill="#17324f"/><path d="M${x} ${y - size * 9}L${x + size * 1.5} ${y - size * 4.5} ${x} ${y - size * 5.5} ${x - size * 1.5} ${y - size * 4.5}Z" fill="#f2f8ff"/>`;
  });
  d.repeat(
    90,
    () =>
      `<circle cx="${d.random() * width}" cy="${d.random() * height}" r="${u * d.between(0.15, 0.6)}" fill="#fff" opacity="${d.between(0.3, 0.9)}"/>`,
  );
  if (moment) {
    // The list is indexed by scene, so its 0 just holds the cover's place: scene 1 shows 12
    // listeners and scene 3 shows 301.
    d.label('ON AIR', 5, 5, '#ff6b5e').label(
      `${[0, 12, 48, 301][moment]} LISTENERS`,
      5,
      13,
      '#ffe3a8',
    );
  } else {
    d.title(
      ['Night', 'Shift FM'],
      { top: 0.05, height: 0.21, inset: 0.1 },
      {
        strokes: [
          { color: '#ff8a3d55', width: 3.6 },
          { color: '#ff9d3d', width: 1.6 },
          { color: '#fff4d8', width: 0.7 },
        ],
      },
    );
  }
}

const game: SampleGame = {
  title: 'Night Shift FM',
  developer: 'developer',
  shortDescription:
    'Run the last radio station of the far north. Callers ask for a mood, you find the record, the aurora does the rest.',
  description: `<p>Midnight to six, one microphone, three records. People call. Some of them are not supposed to exist.</p><ul><li>An original soundtrack made for staying awake</li><li>Listeners who stay when you understand them</li><li>Leave it running while you work: the station never sleeps</li></ul>`,
  genres: ['Simulation', 'Adventure'],
  engine: 'Terminal',
  technologies: ['Shell', 'Synthesizers'],
  teamSize: 2,
  storage: '40 MB',
  age: 20,
  downloads: 987,
  votes: [143, 6],
  comments: [
    {
      by: 'player',
      text: 'The caller from tomorrow was right about my bus.',
      answer: 'She says hello. Said. Will say.',
    },
  ],
  draw,
};

export default game;
