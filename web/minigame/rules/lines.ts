/** What is written in the box and said between the attacks. The attacks' own lines stand in them. */
export const LINES = {
  check: '* WARDEN - ATK 1 DEF 1\n* Keeps the library at night.\n* Has read every rule. Twice.',
  checkAgain: '* It has lost its place.\n* It hopes you did not notice.',
  lostPage: [
    'Hey! I was reading that page!',
    'Now where was I... Oh well. Next page.',
    'You made me skip a page. Rude.',
  ],
  /** Shown one after the other, once a turn; the last ones come round again. */
  hints: [
    '* The pale part of your HP\n  returns if nothing hits you.',
    '* Strike dead centre and the\n  Warden loses a page.',
    '* Hold cancel to move slowly.',
    '* A short press, a low jump.',
    '* Green rods pass over a heart\n  that stands.',
  ],
  moods: [
    '* The Warden licks a finger\n  and turns the page.',
    '* Somewhere a cartridge\n  snores.',
    '* The lamp hums. So does\n  the Warden.',
    '* It smells of dust and\n  old manuals.',
    '* The Warden straightens\n  its cap.',
    '* A high score blinks in\n  the dark.',
  ],
} as const;

export function infoText(page: number, pages: number): string {
  const turn = page - 1;
  const { hints, moods } = LINES;
  const text = turn < hints.length ? hints[turn]! : moods[(turn - hints.length) % moods.length]!;
  return `${text}\n* Page ${page} of ${pages} is done.`;
}
