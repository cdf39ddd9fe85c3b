/*
 * Paints a lighthouse in a storm with an eye in the water, and holds the texts and figures of the
 * game. The order of the layers makes the picture: bands of sea are added between the tentacles,
 * the tower and the eye, so that things seem to rise from the water or lie beneath it. The
 * positions of tower and eye are picked by moment, and the shapes around them are measured from
 * those two points. Moment 0 carries the title, moments 1 to 3 carry a night and a line about the
 * lamp.
 */
import type { Drawing } from '../../drawing/drawing.ts';
import type { SampleGame } from '../sample-game.ts';

function draw(d: Drawing, moment: number): void {
  const { width, height, unit: u } = d;
  // Moment 2 alone gets a reddish lowest colour.
  d.sky('#05090d', '#0c2229', '#1d4a4c', moment === 2 ? '#7a3b32' : '#4d8076');
  d.hills({ top: 0.3, rise: 0.08, color: '#0d2a31', peaks: 4 });
  d.hills({ top: 0.4, rise: 0.06, color: '#123840', peaks: 5 });
  // One entry for each of the moments 0 to 3. The eye has a matching list further down that keeps
  // it on the other side of the picture, so change both together.
  const tower = { x: width * [0.64, 0.72, 0.3, 0.6][moment]!, y: height * 0.6 };
  // Must agree with the lamp room in the tower's markup, which spans 33 to 40 units above the
  // foot. Beams and glow start from here.
  const lamp = tower.y - u * 37;
  // A triangle with its tip at the lamp. A negative reach points left, and the spread goes 0.4
  // times upwards and once downwards, so the light leans towards the sea: a spread of 34 gives
  // 13.6 units up and 34 down.
  const beam = (reach: number, spread: number, strength: number) =>
    `<path d="M${tower.x} ${lamp}L${tower.x + reach} ${lamp - u * spread * 0.4}V${lamp + u * spread}Z" fill="#ffe9a8" opacity="${strength}"/>`;
  // A reach of the full width passes the picture's edge wherever the tower stands. On the left, a
  // narrow bright beam over a wide faint one makes a core with a soft border.
  d.add(beam(-width, 34, 0.16), beam(-width, 18, 0.3), beam(width, 30, 0.12));
  // Something looks back from below the storm.
  const eye = { x: width * [0.36, 0.3, 0.68, 0.25][moment]!, y: height * (moment ? 0.7 : 0.78) };
  const sea = (top: number, color: string, peaks: number) =>
    d.hills({ top, rise: 0.025, color, peaks });
  sea(0.6, '#0f3a40', 9);
  // Tentacles stand 17 units apart, from 42.5 left of the eye to 42.5 right of it when there are
  // six. With three, in moment 1, the offsets are -42.5, -25.5 and -8.5, so all of them rise to
  // its left.
  d.repeat(moment === 1 ? 3 : 6, (index) => {
    const x = eye.x + (index - 2.5) * u * 17;
    const tall = u * d.between(18, 44);
    const bend = u * d.between(-14, 14);
    // The tip moves sideways by 1.6 times the bend, at most 22.4 units. The root lies 8 units
    // below the eye's centre, where the next band of sea covers it.
    return `<path d="M${x - u * 4} ${eye.y + u * 8}C${x - u * 4} ${eye.y - tall * 0.5} ${x + bend} ${eye.y - tall * 0.6} ${x + bend * 1.6} ${eye.y - tall}C${x + bend + u * 3} ${eye.y - tall * 0.5} ${x + u * 5} ${eye.y - tall * 0.4} ${x + u * 5} ${eye.y + u * 8}Z" fill="#071a1f"/>`;
  });
  // The rock is placed in picture coordinates, while the tower is drawn around its foot and scaled
  // by the unit. That is why only the rock's numbers are multiplied one by one.
  d.add(`<g fill="#081d22"><path d="M${tower.x - u * 32} ${tower.y + u * 9}Q${tower.x - u * 10} ${tower.y - u * 9} ${tower.x} ${tower.y - u * 3}T${tower.x + u * 30} ${tower.y + u * 9}Z"/></g>
  <g transform="translate(${tower.x} ${tower.y}) scale(${u})">
    <path d="M-6 0-4-32H4L6 0Z" fill="#d9e2d6"/>
    <path d="M-5.5-7 5.5-9V-15L-5-13ZM-4.7-20 4.6-22V-28L-4.2-26Z" fill="#a83a35"/>
    <path d="M0-32H4L6 0H0Z" fill="#051015" opacity=".45"/>
    <rect x="-6" y="-33.5" width="12" height="2" fill="#0a171b"/><rect x="-3" y="-40" width="6" height="7" fill="#fff3c4"/>
    <path d="M-4.5-40 0-45 4.5-40Z" fill="#7c2622"/><rect x="-1.5" y="-4" width="3" height="4" rx="1.5" fill="#0a171b"/>
  </g>`);
  // Comes after the tower, so that the light also falls over the lamp room.
  d.glow(tower.x, lamp, u * 26, '#fff0b0', 0.9);
  sea(0.66, '#0c2f36', 7);
  d.glow(eye.x, eye.y + u * 3, u * 40, '#b6ffda', 0.35);
  d.add(`<g transform="translate(${eye.x} ${eye.y + u * 4}) scale(${u * (moment ? 0.9 : 1.25)})">
    <path d="M-22 0Q0-16 22 0 0 16-22 0Z" fill="${d.blend(['#d5f7c9', '#5fc49a', '#0d5c58'])}"/>
    <ellipse rx="4" ry="9.5" fill="#031013"/><circle cx="-2" cy="-4" r="1.8" fill="#fff"/>
    <path d="M-24-1Q0-20 24-1" stroke="#04161a" stroke-width="5" fill="none"/>
  </g>`);
  // The last two digits of the colour are its opacity, about 85%. The eye was added before this
  // band, so whatever part the water covers still shimmers through.
  sea(0.84, '#082329d9', 6);
  sea(0.92, '#04151a', 5);
  // The rain falls over the whole scene, but before the lettering, which stays clear of it.
  d.repeat(110, () => {
    const x = d.random() * width;
    const y = d.random() * height;
    return `<path d="M${x} ${y}l${-u * 1.8} ${u * 6}" stroke="#bfe3dc" stroke-width="${u * 0.18}" opacity="${d.between(0.1, 0.4)}"/>`;
  });
  if (moment) {
    // Nights 2, 4 and 6 for moments 1 to 3. The list of second lines starts at moment 1, hence the
    // minus one.
    d.label(`NIGHT ${moment * 2}`, 5, 5, '#d9e2d6').label(
      ['OIL 62', 'OIL 31', 'KEEP IT LIT'][moment - 1]!,
      5,
      13,
      '#ffe9a8',
    );
  } else {
    d.title(
      ['Tide', 'Watch'],
      { top: 0.045, height: 0.18, inset: 0.1 },
      {
        strokes: [
          { color: '#031013', width: 2.6, shift: 0.3 },
          { color: '#e6f2dc', width: 0.9 },
        ],
        join: 'miter',
      },
    );
  }
}

/**
 * Both "up" and "stove" can lead to the passage "log", so its text has to fit after either. The
 * passages "glass", "log" and "thanks" offer no choices and end the story.
 */
const game: SampleGame = {
  title: 'Tidewatch',
  developer: 'brinework',
  shortDescription:
    'Seven nights in a lighthouse. Keep the lamp burning, write the log, and do not look at the water when it looks back.',
  description: `<p>The last keeper left in a hurry. His soup is still warm.</p><ul><li>One lamp, one stove, not enough oil for both</li><li>A log book that you write and that sometimes writes back</li><li>No jump scares. The sea has all the time in the world</li></ul><p>Best with headphones, and with somebody in the next room.</p>`,
  genres: ['Horror', 'Adventure'],
  engine: 'Unreal Engine',
  technologies: ['C++', 'Blueprints', 'Houdini'],
  teamSize: 11,
  storage: '14 GB',
  age: 118,
  downloads: 15230,
  votes: [1904, 132],
  isFeatured: true,
  comments: [
    {
      by: 'grumblebee',
      text: 'I read the log entry for night eight. There is no night eight.',
      answer: 'Correct.',
    },
    { by: 'fern', text: 'Played two nights. The lamp in my room is staying on, thanks.' },
    { by: 'lucia', text: 'El sonido del agua en la noche 5... no.' },
  ],
  prologue: {
    start: [
      'Night one. The lamp needs oil every hour. On the stairs, wet footprints lead up. You have not been down yet.',
      { 'Follow them up': 'up', 'Fill the stove instead': 'stove' },
    ],
    up: [
      'They end at the lamp, in front of the glass, as if someone had stood there to see better.',
      { 'Clean the glass': 'glass', 'Write it in the log': 'log' },
    ],
    stove: [
      'It gets warm. Above you, slow and careful, someone winds the clockwork of the lamp.',
      { 'Call "thank you"': 'thanks', 'Write it in the log': 'log' },
    ],
    glass: ['The print of the hand is on the outside. You are forty metres above the sea.'],
    log: [
      'You open the book. Today is already written, in your hand, and it is longer than the day has been.',
    ],
    thanks: [
      'The winding stops. From the bottom of the stairs a voice says, kindly: "You are welcome."',
    ],
  },
  draw,
};

export default game;
