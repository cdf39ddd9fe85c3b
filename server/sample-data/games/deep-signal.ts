/*
 * Draws the underwater pictures of a sonar game as SVG markup and holds its sample texts and
 * numbers. The boat's position is settled early because the rings, the glow, the bubbles and the
 * beam are all measured from it. Layers go in from back to front, with the wreck placed between
 * two ridges. Moment 0 ends in a title, the others in air and depth readings.
 */
import type { Drawing } from '../../drawing/drawing.ts';
import type { SampleGame } from '../sample-game.ts';

function draw(d: Drawing, moment: number): void {
  const { width, height, unit: u } = d;
  d.sky('#0d5b63', '#083b4c', '#04202f', '#020d16');
  // The last two hex digits are opacity, so the light fades from 22 to nothing. One blend serves
  // all six shafts.
  const shaft = d.blend(['#9ff7e022', '#9ff7e000']);
  d.repeat(6, (index) => {
    const x = width * (0.1 + index * 0.17);
    return `<path d="M${x} ${-u * 4}h${u * 6}l${u * d.between(-24, 10)} ${height * 0.6}h${-u * 16}z" fill="${shaft}" opacity="${d.between(0.3, 1)}"/>`;
  });
  const boat = { x: width * [0.5, 0.36, 0.62, 0.5][moment]!, y: height * (moment ? 0.42 : 0.47) };
  // Rings grow wider, thinner and fainter: ring 1 has a radius of 11 units and opacity 0.67, ring
  // 8 has 88 units and 0.11. The bound matters, since from ring 10 on the opacity would drop below
  // zero.
  for (let ring = 1; ring < 9; ring++) {
    d.add(
      `<circle cx="${boat.x}" cy="${boat.y}" r="${ring * u * 11}" fill="none" stroke="#5dffb0" stroke-width="${u * (0.7 - ring * 0.05)}" opacity="${0.75 - ring * 0.08}"/>`,
    );
  }
  d.glow(boat.x, boat.y, u * 60, '#3df0a0', 0.3);
  d.hills({ top: 0.8, rise: 0.06, color: '#06303c', peaks: 5, sharp: true });
  // Moment 2 moves the boat right to 0.62, so the wreck changes to the left side there and stays
  // clear of it.
  const wreck = { x: width * (moment === 2 ? 0.24 : 0.7), y: height * 0.87 };
  d.add(`<g transform="translate(${wreck.x} ${wreck.y}) rotate(-14) scale(${u * 0.9})" fill="#0a4450" stroke="#5dffb0" stroke-width=".5">
    <path d="M-26-4H24L17 9H-20Z"/><path d="M-9-4V-26M6-4V-20M-9-22 4-8M-14-14H-4" fill="none" stroke-width="1.3"/>
  </g>`);
  // Comes after the wreck so that this nearer ridge can cover its lower part, as if it were sunk
  // in the ground.
  d.hills({ top: 0.9, rise: 0.04, color: '#021119', peaks: 6 });
  d.add(`<g transform="translate(${boat.x} ${boat.y}) scale(${u * (moment ? 0.85 : 1.2)})">
    <path d="M24 1 78-12V24Z" fill="#fff3b0" opacity=".2"/>
    <path d="M-4-9V-19H6V-9Z" fill="#e0a82e"/><path d="M1-19V-25H6" stroke="#e0a82e" stroke-width="1.8" fill="none"/>
    <path d="M-27-6-35-13V13L-27 6Z" fill="#b7791f"/>
    <rect x="-30" y="-10" width="56" height="20" rx="10" fill="${d.blend(['#ffd75e', '#e8a32c', '#9a5f1a'])}"/>
    ${[-14, 0, 14].map((x) => `<circle cx="${x}" cy="-1" r="4.2" fill="#04202f" stroke="#9a5f1a" stroke-width="1.5"/><circle cx="${x - 1}" cy="-2" r="1.3" fill="#aef5ff"/>`).join('')}
    <ellipse cx="-35" rx="2" ry="8" fill="#6b4316"/>
  </g>`);
  // Multiplying a random share by boat.y keeps the bubble centres between the top edge and the
  // boat, not below it.
  d.repeat(
    34,
    () =>
      `<circle cx="${boat.x + d.between(-1, 1) * u * 50}" cy="${d.random() * boat.y}" r="${u * d.between(0.2, 1)}" fill="none" stroke="#bff7f0" stroke-width="${u * 0.15}" opacity=".5"/>`,
  );
  if (moment) {
    // The readings follow one dive: air goes 78, 41, 9 while depth goes 480, 960, 1440. The
    // entries for 0 are not read, as the cover takes the other branch; they keep the index equal
    // to the moment.
    d.label(`AIR ${[0, 78, 41, 9][moment]}`, 5, 5, '#5dffb0').label(
      `DEPTH ${[0, 480, 960, 1440][moment]} M`,
      5,
      13,
      '#aef5ff',
    );
  } else {
    d.title(
      ['Deep', 'Signal'],
      { top: 0.06, height: 0.2, inset: 0.12 },
      {
        strokes: [
          { color: '#5dffb044', width: 3.4 },
          { color: '#5dffb0', width: 1.3 },
          { color: '#eafff5', width: 0.5 },
        ],
      },
    );
  }
}

const game: SampleGame = {
  title: 'Deep Signal',
  developer: 'developer',
  shortDescription:
    'Three wrecks, one submarine, ninety breaths of air. Find them by sonar alone, in any terminal.',
  description: `<p>You see nothing down there. You only hear how far away it is.</p><ul><li>A whole game in one shell script</li><li>Every ping costs air, and every answer is a number</li><li>For Linux, Mac and Windows</li></ul>`,
  genres: ['Survival', 'Simulation'],
  engine: 'Terminal',
  technologies: ['Shell', 'Batch'],
  teamSize: 1,
  storage: '1 MB',
  age: 48,
  downloads: 1502,
  votes: [187, 12],
  comments: [
    {
      by: 'cartographer',
      text: 'I drew the echoes on squared paper. It works, and now I own a sea chart.',
    },
    {
      by: 'fern',
      text: 'Runs on my router. Not a joke.',
      answer: 'We have added your router to the requirements.',
    },
  ],
  news: [
    {
      title: 'We heard something too',
      url: 'we-heard-something-too',
      age: 12,
      moment: 2,
      body: '<p>Several of you wrote that the signal changes after the third dive. It does. We did not write that part.</p><p>The next version comes with more cable.</p>',
    },
  ],
  draw,
};

export default game;
