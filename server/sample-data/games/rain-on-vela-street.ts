/*
 * Paints a rainy street at night and exports the painter with the game's catalogue data and a
 * prologue in Spanish. Three rows of houses, neon signs, the wet road, one or two people with
 * umbrellas and the rain are stacked in that order, and the text goes over all of it. Houses and
 * signs are measured upwards from one street line, so moving that line moves the whole scene with
 * it. `moment` 0 shows the title; 1 to 3 add a second walker and a speech panel.
 */
import type { Drawing } from '../../drawing/drawing.ts';
import type { SampleGame } from '../sample-game.ts';

function draw(d: Drawing, moment: number): void {
  const { width, height, unit: u } = d;
  // Used for the signs and again for their reflections on the road, both by index modulo 4. A list
  // of another length would need those remainders changed too.
  const neon = ['#ff5fa8', '#48e0ff', '#ffd166', '#b38bff'];
  d.sky('#120c2b', '#2a1a52', '#5b2d74', '#a3486f');
  const street = height * 0.76;
  // Builds a house upwards from the street, with windows on a grid of 6 by 7 units. The loop
  // limits keep a margin: a house 17 units wide gets columns at 2.5 and 8.5, and the next, at
  // 14.5, is past the limit of 13. The markup is returned, not added, so the caller decides on the
  // layer.
  const house = (x: number, wide: number, tall: number, color: string) => {
    const windows = [];
    for (let top = u * 4; top < tall - u * 8; top += u * 7) {
      for (let left = u * 2.5; left < wide - u * 4; left += u * 6) {
        // Rolled once per window and kept, because both colour and opacity depend on it. About 45
        // percent of the windows are lit, and a dark one skips the second roll for its colour.
        const isLit = d.random() < 0.45;
        windows.push(
          `<rect x="${x + left}" y="${street - tall + top}" width="${u * 3.4}" height="${u * 4.4}" fill="${isLit ? ['#ffdf9a', '#ffb36b', '#9fe8ff'][Math.floor(d.random() * 3)] : '#0c0820'}" opacity="${isLit ? 0.95 : 0.6}"/>`,
        );
      }
    }
    return `<rect x="${x}" y="${street - tall}" width="${wide}" height="${tall}" fill="${color}"/>${windows.join('')}`;
  };
  // Layers go from back to front, darker and lower each time. The factor is 1.2, 1 and 0.8, so the
  // back row stands 0.36 to 0.6 of the height tall and the front row 0.24 to 0.4, which leaves the
  // rear roofs visible.
  for (const [layer, color] of ['#3b2260', '#27174a', '#1a1036'].entries()) {
    // There is no step in the loop header: `x` moves on by the width just rolled. It starts 10
    // units outside the frame so that the row has no gap at the left edge. The front row alone
    // leaves 6 to 26 units between houses, through which the rows behind show.
    for (let x = -u * 10; x < width;) {
      const wide = u * d.between(17, 30);
      d.add(house(x, wide, height * d.between(0.3, 0.5) * (1.2 - layer * 0.2), color));
      x += wide + u * (layer === 2 ? d.between(6, 26) : 0);
    }
  }
  // Shape and colour use the same remainder, so a given sign keeps its colour, and with six signs
  // the last two repeat the first two shapes. Each outline is drawn twice, broad in colour and
  // then thin in white, for the look of a lit tube.
  d.repeat(moment ? 6 : 4, (index) => {
    const x = width * (0.08 + index * (moment ? 0.16 : 0.25));
    const y = street - u * d.between(18, 34);
    const color = neon[index % 4]!;
    d.glow(x, y, u * 17, color, 0.5);
    const sign = [
      'M-6-6H6V6H-6ZM-3-2H3M-3 2H3',
      'M0-7C5-7 7-3 7 0S4 7 0 7-7 4-7 0-5-7 0-7ZM-3 0H3',
      'M-7 5 0-7 7 5ZM0-2V2',
      'M-6-5H4V3C4 6-6 6-6 3ZM4-3C8-3 8 2 4 2M-3-9V-7M1-9V-7',
    ][index % 4];
    return `<g transform="translate(${x} ${y}) scale(${u * 0.75})" fill="none" stroke="${color}" stroke-width="1.4" stroke-linejoin="round"><path d="${sign}"/><path d="${sign}" stroke="#fff" stroke-width=".5"/></g>`;
  });
  // Has to follow the houses and signs and precede the reflections, which would otherwise
  // disappear under the road.
  d.add(
    `<rect y="${street}" width="${width}" height="${height}" fill="${d.blend(['#3a1f57', '#160d30', '#0a0619'])}"/>`,
  );
  d.repeat(60, (index) => {
    const y = street + (height - street) * d.random();
    const long = u * d.between(3, 15);
    return `<path d="M${d.random() * width} ${y}h${long}" stroke="${neon[index % 4]}" stroke-width="${u * d.between(0.3, 0.9)}" stroke-linecap="round" opacity="${d.between(0.2, 0.6)}"/>`;
  });
  // `x` and `y` are the point between the feet, so a walker can be placed directly on the road.
  // The umbrella's tip is 52 higher, which makes the cover's figure about 55 units tall at size
  // 1.05. `color` affects just the umbrella.
  const walker = (x: number, y: number, size: number, color: string) =>
    `<g transform="translate(${x} ${y}) scale(${size})">
      <ellipse cy="1" rx="13" ry="1.8" fill="#000" opacity=".45"/>
      <path d="M-4 0V-9H-1L0-3 1-9H4V0Z" fill="#0a0618"/><path d="M-7-8C-8-22-5-26 0-26S8-22 7-8Z" fill="#1d1238"/>
      <path d="M5-22 8-33" stroke="#0a0618" stroke-width="2"/><circle cy="-30" r="4.6" fill="#2c1b4d"/>
      <path d="M9-52V-24" stroke="#d8c7ff" stroke-width="1"/>
      <path d="M-13-39C-9-52 27-52 31-39 27-42 24-42 20-39 16-42 12-42 9-39 5-42 1-42-2-39-6-42-10-42-13-39Z" fill="${color}"/>
      <path d="M9-49C4-47 0-44-2-39M9-49C14-47 18-44 20-39" stroke="#fff" stroke-width=".6" fill="none" opacity=".6"/>
    </g>`;
  // With a `moment` outside 0 to 3 nothing throws here: the missing entry turns `x` into NaN,
  // which then ends up in the markup.
  const me = { x: width * [0.4, 0.3, 0.52, 0.62][moment]!, y: height * (moment ? 0.9 : 0.88) };
  d.glow(me.x + u * 8, me.y - u * 30, u * 40, '#ff5fa8', 0.25);
  d.add(walker(me.x, me.y, u * (moment ? 0.8 : 1.05), '#ff5fa8'));
  // Standing 3 units higher and drawn at 0.66 instead of 0.8, the second walker seems farther down
  // the street.
  if (moment) d.add(walker(me.x + u * 42, me.y - u * 3, u * 0.66, '#48c9e8'));
  // Drops lean to the left as they fall, so they start as far as 1.1 of the width; without that,
  // the right edge would get less rain. They come after the walkers and before the text.
  d.repeat(170, () => {
    const x = d.random() * width * 1.1;
    return `<path d="M${x} ${d.random() * height}l${-u * 1.2} ${u * d.between(4, 9)}" stroke="#d9d4ff" stroke-width="${u * 0.16}" opacity="${d.between(0.15, 0.5)}"/>`;
  });
  if (moment) {
    // One line per scene, with an empty entry for the cover, which never reads it.
    const said = ['', 'YOU FORGOT YOUR LETTER', 'IT WAS NEVER FOR ME', 'THE LAST TRAM IS LATE'][
      moment
    ]!;
    d.add(
      `<rect x="${width * 0.12}" y="${height * 0.08}" width="${width * 0.76}" height="${u * 17}" rx="${u * 3}" fill="#0c0820dd" stroke="#ff5fa8" stroke-width="${u * 0.4}"/>`,
    );
    // Reuses the title lettering for speech, as a single thin line. The inset of 0.17 keeps it
    // inside the panel, which starts at 0.12 of the width, so the two numbers belong together.
    d.title(
      [said],
      { top: 0.135, height: 0.07, inset: 0.17 },
      { strokes: [{ color: '#f3e9ff', width: 1.2 }] },
    );
  } else {
    d.title(
      ['Rain on', 'Vela Street'],
      { top: 0.05, height: 0.19, inset: 0.09 },
      {
        strokes: [
          { color: '#ff5fa844', width: 3.8 },
          { color: '#ff5fa8', width: 1.7 },
          { color: '#ffeaf4', width: 0.7 },
        ],
      },
    );
  }
}

/**
 * The prologue's keys are Spanish like its text. "contar" has a single choice, so it leads
 * straight to "puerta", while "ocho" splits into the endings "carta" and "quien".
 */
const game: SampleGame = {
  title: 'Rain on Vela Street',
  developer: 'marta',
  shortDescription:
    'Una carta sin dirección, una calle sin salida y una noche que no escampa. Una novela visual para leer despacio.',
  description: `<p>Eres cartera en una ciudad donde ya nadie escribe. Esta noche te queda una sola carta.</p><ul><li>Nueve vecinos, cuatro finales, ningún paraguas que aguante</li><li>Cada decisión cambia una ventana de la calle</li><li>Textos en español y en inglés</li></ul><p><em>A letter without an address, and one night to find where it belongs. In Spanish and English.</em></p>`,
  genres: ['Visual Novel', 'RPG'],
  engine: 'RPG Maker',
  technologies: ['Javascript', 'Procreate'],
  teamSize: 1,
  storage: '420 MB',
  age: 205,
  downloads: 4388,
  votes: [517, 14],
  comments: [
    {
      by: 'lucia',
      text: 'Lloré con la señora del tercero. Diez de diez.',
      answer: 'Existe de verdad. Me ha pedido un autógrafo.',
    },
    { by: 'player', text: 'Cuatro finales y los cuatro me han roto un poco.' },
  ],
  prologue: {
    start: [
      'Llueve. La última carta de la noche no lleva nombre, solo un número: el 9. La calle Vela termina en el 8.',
      { 'Llamar al 8': 'ocho', 'Contar los portales otra vez': 'contar' },
    ],
    ocho: [
      'Abre una mujer con el pelo mojado, como si también viniera de la calle. "El 9 lo tiraron en invierno", dice. "Pase."',
      { 'Enseñarle la carta': 'carta', 'Preguntar quién vivía allí': 'quien' },
    ],
    contar: [
      'Siete, ocho... y entre dos farolas, una puerta que antes no estaba encendida.',
      { Llamar: 'puerta' },
    ],
    carta: ['La mira sin tocarla. "Es mi letra", dice. "Pero todavía no la he escrito."'],
    quien: ['"Usted", contesta, y pone agua a calentar para dos.'],
    puerta: ['Nadie abre. La carta, en tu mano, ya no pesa. Por debajo de la puerta sale luz.'],
  },
  draw,
};

export default game;
