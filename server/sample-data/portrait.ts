/*
 * Draws an SVG face by picking its parts from short lists with remainders of the number, so
 * nothing has to be stored to get the same parts again.
 */
import { Drawing } from '../drawing/drawing.ts';

const FURS = ['#ff9d6b', '#7fd1ae', '#8fa8ff', '#ffd166', '#f28fb1', '#b48be8', '#8fd3ff'];
const EARS = [
  'M-26-14-30-40-8-28ZM26-14 30-40 8-28Z',
  'M-14-24Q-26-62-12-60-4-58-6-26ZM14-24Q26-62 12-60 4-58 6-26Z',
  'M-30-22A11 11 0 1 1-12-32ZM30-22A11 11 0 1 0 12-32Z',
  'M-2-30V-46H2V-30ZM0-54A6 6 0 1 1-.1-54Z',
];
/**
 * Chosen by half the number, so that mouths do not move in step with the four pairs of ears:
 * numbers 0 and 4 share ears but get mouths 0 and 2.
 */
const MOUTHS = [
  'M-8 12Q0 20 8 12',
  'M-6 14H6',
  'M-8 11Q-4 17 0 11 4 17 8 11',
  'M-5 12A5 5 0 1 0 5 12Z',
];

/** A face for a user, always the same one for the same number. */
export function portrait(number: number): Buffer {
  const d = new Drawing(100, 100, number * 977);
  // Needs a whole number from 0 up, or the lookup finds nothing. Number 9 gets fur 2, backdrop 5,
  // ears 1 and mouth 0.
  const fur = FURS[number % FURS.length]!;
  // Three steps on in a list of seven is always another colour, so the face stands out.
  const backdrop = FURS[(number + 3) % FURS.length]!;
  d.sky(backdrop, '#2b2150').add(`<g transform="translate(50 60) scale(.92)">
    <path d="${EARS[number % EARS.length]}" fill="${fur}" stroke="#2b1a3d" stroke-width="3" stroke-linejoin="round"/>
    <path d="M-32 0C-32-44 32-44 32 0 32 36-32 36-32 0Z" fill="${fur}" stroke="#2b1a3d" stroke-width="3"/>
    <path d="M-20 12C-20-4 20-4 20 12 20 30-20 30-20 12Z" fill="#fff" opacity=".45"/>
    <circle cx="-13" cy="-6" r="4.5" fill="#2b1a3d"/><circle cx="13" cy="-6" r="4.5" fill="#2b1a3d"/>
    <circle cx="-11.5" cy="-7.500" r="1.500" fill="#fff"/><circle cx="14.500" cy="-7.500" r="1.500" fill="#fff"/>
    <path d="M-3 3H3L0 7Z" fill="#2b1a3d"/>
    <path d="${MOUTHS[(number >> 1) % MOUTHS.length]}" fill="none" stroke="#2b1a3d" stroke-width="2.500" stroke-linecap="round"/>
  </g>`);
  return Buffer.from(d.toString());
}
