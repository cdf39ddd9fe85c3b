/*
 * Draws the pictures of an arcade game about a parcel rocket as SVG markup and holds its sample
 * texts, numbers, tutorials and news. The draw function works from back to front, so later pieces
 * cover earlier ones: sky, two planets, comets, the ship with its parcels, then the lettering.
 * Moment 0 gives the upright cover with a title; 1 to 3 give wide scenes with a score instead. The
 * exported game carries draw along, so paint needs nothing but that object and a moment.
 */
import type { Drawing } from '../../drawing/drawing.ts';
import type { SampleGame } from '../sample-game.ts';

/**
 * Needs three colours: the first two blend into the body, the third strokes the ring. The ring is
 * two half ellipses with the circle between them, which makes it pass behind the planet and come
 * out in front.
 */
const planet = (d: Drawing, x: number, y: number, size: number, colors: readonly string[]) => {
  // The argument is the arc's sweep flag. Going from the left end to the right, 1 runs over the
  // top and 0 along the bottom, so swapping the two calls would put the far half in front. With
  // size 10 the ring reaches 17 to each side and 4.2 up and down before the tilt of 18 degrees.
  const ring = (half: string) =>
    `<path d="M${x - size * 1.7} ${y}A${size * 1.7} ${size * 0.42} 0 0 ${half} ${x + size * 1.7} ${y}" transform="rotate(-18 ${x} ${y})" fill="none" stroke="${colors[2]}" stroke-width="${size * 0.14}" stroke-linecap="round"/>`;
  return `${ring('1')}<circle cx="${x}" cy="${y}" r="${size}" fill="${d.blend(colors.slice(0, 2), -40)}"/>${ring('0')}`;
};

function draw(d: Drawing, moment: number): void {
  const { width, height, unit: u } = d;
  d.sky('#0b1026', '#1b2160', '#5b2f7d', moment === 2 ? '#e8697d' : '#8a4a94').stars(170, 1);
  d.glow(width * 0.85, height * 0.2, u * 60, '#ff9d6b', 0.35);
  d.add(
    planet(d, width * 0.82, height * (moment ? 0.3 : 0.42), u * (moment ? 15 : 17), [
      '#ffd77a',
      '#ef7d5b',
      '#fff0c2',
    ]),
    planet(d, width * 0.12, height * 0.7, u * (moment === 3 ? 21 : 12), [
      '#7fe3d4',
      '#2d7fa6',
      '#d6fff4',
    ]),
  );
  d.repeat(moment ? 7 : 5, () => {
    const x = width * d.between(0.05, 1.1);
    const y = height * d.between(0.08, 0.9);
    const size = u * d.between(1.4, 4.4);
    // The comet is drawn with radius 10, so dividing by 10 makes size its radius in the picture.
    // The tail points straight up, 95 long, until the rotation leans it to the right.
    return `<g transform="translate(${x} ${y}) rotate(38) scale(${size / 10})"><path d="M-10 0Q0-50 0-95Q0-50 10 0Z" fill="${d.blend(['#9fe4ff00', '#9fe4ff'])}"/><circle r="10" fill="#a9bddb"/><circle cx="-3" cy="-2" r="3" fill="#7a90b5"/><circle cx="4" cy="4" r="2" fill="#7a90b5"/></g>`;
  });
  // The list has one entry per moment, so a moment above 3 would give undefined and put NaN into
  // the transform. The cover holds the ship lower, at 0.64 of the height, which leaves the upper
  // part to the title.
  const ship = { x: width * [0.46, 0.45, 0.55, 0.4][moment]!, y: height * (moment ? 0.52 : 0.64) };
  // Places a parcel on the trail behind the ship. Index 0 lands at -18, 24 and index 3 near -47.7,
  // 63; the sine moves them a little off a straight line, and each is turned 23 degrees further
  // than the last.
  const parcel = (index: number) => {
    const far = 24 + index * 13;
    return `<g transform="translate(${-far * 0.75 - Math.sin(index) * 3} ${far}) rotate(${index * 23})"><rect x="-5" y="-5" width="10" height="10" fill="#e89b52"/><path d="M0-5V5M-5 0H5" stroke="#fff2d0" stroke-width="2"/></g>`;
  };
  d.glow(ship.x, ship.y, u * 34, '#ffd95e', 0.35);
  // The inner group undoes the ship's tilt of 36 degrees, so the parcel offsets count along the
  // picture's own axes while still sharing the ship's position and scale.
  d.add(`<g transform="translate(${ship.x} ${ship.y}) rotate(36) scale(${u * (moment ? 0.62 : 0.95)})">
    <g transform="rotate(-36)">${[0, 1, 2, 3].map(parcel).join('')}</g>
    <path d="M-7 17Q0 52 7 17Z" fill="#ffd95e"/><path d="M-4 17Q0 36 4 17Z" fill="#fff6dc"/>
    <path d="M-10 6-24 24-9 20ZM10 6 24 24 9 20Z" fill="#ff6b5e"/>
    <path d="M0-34C15-20 15 6 9 21H-9C-15 6-15-20 0-34Z" fill="#fff6dc"/>
    <path d="M0-34C15-20 15 6 9 21H2C8 0 7-20 0-34Z" fill="#d9c9d8"/>
    <path d="M0-34C6-28 9-22 11-15H-11C-9-22-6-28 0-34Z" fill="#ff6b5e"/>
    <circle cy="-2" r="7.5" fill="#2a6f97" stroke="#ffd95e" stroke-width="2"/><circle cx="-2" cy="-4" r="2.5" fill="#bfe9ff"/>
  </g>`);
  if (moment) {
    d.label(`${[0, 1250, 4320, 9780][moment]}`, 5, 5, '#ffd95e').label(
      `${moment + 2} PARCELS`,
      5,
      13,
      '#fff6dc',
    );
  } else {
    d.title(
      ['Comet', 'Courier'],
      { top: 0.06, height: 0.25 },
      {
        strokes: [
          { color: '#0b1026', width: 4.6 },
          { color: '#ef5d5b', width: 2.9 },
          { color: '#ffe58a', width: 1.5 },
        ],
        slant: 8,
        wobble: 2,
      },
    );
  }
}

/**
 * A news post names the moment its cover shows. addNewsCovers yields null for a post without one,
 * like the post about phones here. A moment has to stay within 1 to 3, because draw looks it up in
 * lists of four entries and 0 counts as no cover.
 */
const game: SampleGame = {
  title: 'Comet Courier',
  developer: 'developer',
  shortDescription:
    'Collect parcels, dodge comets, deliver to whoever is home. Carry more and earn more, or lose it all to a snowball.',
  description: `<p>The post must get through, and the post is you.</p><ul><li>Plays in the browser, on phones too</li><li>Parcels pay by the square: greed is a tactic</li><li>Keeps your record on your own machine</li></ul><p>Arrows, WASD, mouse or finger. P pauses, for when the kettle calls.</p>`,
  genres: ['Arcade', 'Action'],
  engine: 'Canvas',
  technologies: ['Javascript', 'HTML5'],
  teamSize: 2,
  storage: '1 MB',
  age: 9,
  downloads: 2210,
  votes: [264, 11],
  comments: [
    {
      by: 'lucia',
      text: '¡4860! Con doce paquetes de una vez.',
      answer: 'We need a bigger rocket.',
    },
    { by: 'grumblebee', text: 'Lost eleven parcels to one snowball. Going back in.' },
  ],
  tutorials: [
    {
      title: 'Greed as a rule',
      parts: [
        {
          title: 'Why parcels pay by the square',
          type: 'text',
          content:
            '<p>Our first version paid ten points for each parcel. Everybody delivered at once, and nobody was ever afraid. Now a load is worth its size times itself, so the next parcel is always the best one, and the comets do the rest.</p>',
          language: null,
          description: null,
        },
        {
          title: 'The whole rule',
          type: 'code',
          content:
            'function deliver(planet) {\n  const pay = game.carried ** 2 * 10;\n  game.score += pay;\n  planet.thanks = `+${pay}`;\n  game.carried = 0;\n}',
          language: 'js',
          description: 'One line changed the game; the rest is bookkeeping.',
        },
      ],
    },
    {
      title: 'Comets that feel fair',
      parts: [
        {
          title: 'Never from behind',
          type: 'text',
          content:
            '<p>A comet that hits you from outside the picture is bad luck, and nobody plays again because of bad luck. So every comet shows itself first:</p><ol><li>It starts at the edge that is farthest from the ship.</li><li>It glows for half a second before it moves.</li><li>It never aims. <strong>You</strong> fly into it.</li></ol>',
          language: null,
          description: null,
        },
        {
          title: '',
          type: 'code',
          content:
            "function launchComet(ship, width) {\n  const side = ship.x < width / 2 ? 'right' : 'left';\n  return {\n    x: side === 'right' ? width + 40 : -40,\n    y: Math.random() * 400,\n    speed: side === 'right' ? -3 : 3,\n    glow: 0.5,\n  };\n}",
          language: 'js',
          description: null,
        },
      ],
    },
  ],
  news: [
    {
      title: 'Version 1.2: the snowball season',
      url: 'snowball-season',
      age: 1,
      moment: 2,
      body: '<p>The comets have had a cold winter, and they are in a mood.</p><h2>New</h2><ul><li><strong>Snowballs</strong> break into three smaller ones when you shoot past them</li><li>A record table for each planet, because somebody asked for it eleven times</li><li>The ship now says thank you. Quietly.</li></ul><h2>Mended</h2><ul><li>Parcels no longer fall off when the window loses the focus</li><li>The pause key works on every keyboard</li></ul><p>Your records stay. Beat them.</p>',
    },
    {
      title: 'What you delivered in the first week',
      url: 'first-week',
      age: 3,
      moment: 3,
      body: '<p>2210 couriers, 61 480 parcels, and one person who has carried fourteen at once and lives.</p><blockquote>I closed my eyes and hoped.</blockquote><p>We have no further questions. Thank you for playing!</p>',
    },
    {
      title: 'A small fix for phones',
      age: 6,
      body: '<p>The ship follows your finger again, and not the finger before that one.</p>',
    },
    {
      title: 'Comet Courier is out!',
      url: 'comet-courier-is-out',
      age: 9,
      moment: 1,
      body: '<p>Two people, one rocket and far too many comets: our game is finished, and it runs in your browser. Tell us how many parcels you dared to carry.</p>',
    },
  ],
  draw,
};

export default game;
