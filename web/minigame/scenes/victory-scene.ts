/*
 * Shows the result of a won fight line by line, then a menu with the main menu as its single
 * entry. The constructor turns time, hits and tries into finished texts, so the fight isn't needed
 * afterwards. run moves the clock and opens the menu to input at MENU_AT, and paint uses the same
 * clock to decide which lines are there.
 */
import type { Fight } from '../rules/fight.ts';
import { FRAME_TIME } from '../rules/geometry.ts';
import { runListMenu, type ListMenu, type Tap } from '../rules/list-menu.ts';
import type { VPad } from '../rules/pad.ts';
import type { Pictures } from '../runtime/pictures.ts';
import { AMBER, BLACK, SKY, SOFT } from './colours.ts';
import type { GameData } from './game-data.ts';
import { paintCentred, paintList } from './paint-list.ts';
import type { Scene } from './scene.ts';

/** When the last of the lines is there: a key pressed for the fight must not take them away. */
const MENU_AT = 2.1;

/**
 * 125.9 seconds become 2:05. Hours aren't split off, so 3600 seconds read 60:00.
 */
function minutes(seconds: number): string {
  const whole = Math.floor(seconds);
  return `${Math.floor(whole / 60)}:${String(whole % 60).padStart(2, '0')}`;
}

/**
 * The steps are 0, 1 to 14, 15 to 49, and 50 or more.
 */
function praise(hits: number): string {
  if (hits === 0) return 'Not a scratch. Who are you?';
  if (hits < 15) return 'The Warden salutes you.';
  return hits < 50 ? 'A fine night shift.' : 'You simply would not leave.';
}

/** The book is closed: how the night went, and the way back to the main menu. */
export class VictoryScene implements Scene {
  readonly hasMusic = false;
  readonly #data: GameData;
  readonly #lines: readonly (readonly [text: string, colour: string])[];
  #time = 0;
  readonly #menu: ListMenu = {
    rows: 1,
    cursor: 0,
    items: [{ text: 'Main menu', x: 250, y: 424, width: 180 }],
  };

  constructor(data: GameData, { time, hits }: Fight, tries: number) {
    this.#data = data;
    this.#lines = [
      ['The last page is read.', AMBER],
      ['The Warden lends you the game.', ''],
      [
        `${minutes(time)} minutes, ${hits} hits, ${tries === 1 ? 'one try' : `${tries} tries`}`,
        SKY,
      ],
      [praise(hits), SOFT],
    ];
  }

  run(pad: VPad, tap: Tap, sounds: string[]): Scene {
    // The clock is 0 only in the first frame, so the sound is pushed once; the check has to stay
    // ahead of the step below.
    if (this.#time === 0) sounds.push('playerheal');
    this.#time += FRAME_TIME;
    if (this.#time < MENU_AT) return this;
    const chosen = runListMenu(this.#menu, pad, tap, sounds);
    return chosen === 0 ? this.#data.openMainMenu() : this;
  }

  paint(pictures: Pictures): void {
    pictures.box(0, 0, 640, 480, BLACK);
    pictures.sprite('Shelves', 'Default', 0, 0, 0);
    pictures.sprite('BossLegs', 'Sitting', 0, 320, 224, 2);
    pictures.sprite('BossTorso', 'Default', 0, 320, 200, 2);
    pictures.sprite('BossHead', 'ClosedEyes', 0, 320, 166, 2);
    this.#lines.forEach(([text, colour], index) => {
      // The four lines come at 0.6, 1.1, 1.6 and 2.1, the last together with the menu. A fifth
      // would come at 2.6, so MENU_AT would have to grow with it.
      if (this.#time < 0.6 + index * 0.5) return;
      paintCentred(pictures, text, 256 + index * 38, colour);
    });
    if (this.#time >= MENU_AT) paintList(pictures, this.#menu);
  }
}
