/*
 * Draws the wide banner as SVG text: sky, stars, glow and two ridges, then the floating pieces,
 * and the lettering last, so that it lies on top. The same arguments give the same picture,
 * because the seed is fixed.
 */
import { Drawing } from './drawing.ts';

/** A game piece that floats in the sky: a pad, a heart, a coin or a key of the keyboard. */
const PIECES = [
  '<rect x="-34" y="-18" width="68" height="38" rx="19" fill="#38b6f1"/><path d="M-24 1H-8M-16-7V9" stroke="#0b2233" stroke-width="6"/><circle cx="12" cy="5" r="5" fill="#0b2233"/><circle cx="23" cy="-4" r="5" fill="#0b2233"/>',
  '<path d="M0 26C-40-2-26-26-10-24-4-23 0-16 0-16S4-23 10-24C26-26 40-2 0 26Z" fill="#ff6b6b"/><path d="M-17-9C-17-14-13-16-10-16" stroke="#ffd3d3" stroke-width="5" fill="none" stroke-linecap="round"/>',
  '<circle r="24" fill="#ffb347"/><circle r="16" fill="none" stroke="#ffe0b0" stroke-width="4"/><path d="M0-8V8" stroke="#ffe0b0" stroke-width="6" stroke-linecap="round"/>',
  '<rect x="-23" y="-19" width="46" height="44" rx="10" fill="#0a4767"/><rect x="-23" y="-25" width="46" height="42" rx="10" fill="#e9f6fd"/><path d="M0 5V-14M-8-7 0-15 8-7" stroke="#08679a" stroke-width="5" fill="none" stroke-linecap="round" stroke-linejoin="round"/>',
];

/**
 * Points are in the banner's own 1908 by 376 units, turns in degrees clockwise. The lettering
 * takes x from about 591 to 1317 (an inset of 0.31 on both sides), so the pieces keep to the left
 * and right of it.
 */
const PLACES: readonly (readonly [x: number, y: number, piece: number, turn: number])[] = [
  [150, 96, 0, -14],
  [330, 214, 2, 8],
  [468, 84, 1, -10],
  [1436, 92, 3, 10],
  [1590, 222, 1, 14],
  [1764, 110, 0, 12],
];

/** The picture above the home page, with the platform's promise in it. */
export function drawHomeBanner(name: string, lines: readonly string[]): string {
  // Stars and hills draw from one run of random numbers, in the order of the calls: another number
  // of stars also reshapes both ridges.
  const drawing = new Drawing(1908, 376, 21);
  drawing
    .sky('#0b1424', '#0e2c47', '#0d5c86')
    .stars(170, 0.8)
    .glow(954, 400, 620, '#38b6f1', 0.4)
    .hills({ top: 0.84, rise: 0.09, color: '#0b4666', peaks: 9 })
    .hills({ top: 0.93, rise: 0.07, color: '#08263a', peaks: 7 })
    .add(
      ...PLACES.map(
        ([x, y, piece, turn]) =>
          `<g transform="translate(${x} ${y}) rotate(${turn})">${PIECES[piece]}</g>`,
      ),
    )
    .title(
      lines,
      { top: 0.12, height: 0.42, inset: 0.31 },
      {
        strokes: [
          { color: '#06131f', width: 3.2, shift: 0.5 },
          { color: '#ffffff', width: 1.7 },
        ],
      },
    );
  // Only the first match is replaced, which puts the title ahead of all shapes, as the name of the
  // whole picture.
  return drawing.toString().replace('<defs>', `<title>${name}</title><defs>`);
}
