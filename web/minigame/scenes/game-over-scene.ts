/*
 * Plays the end of the heart on a clock that moves by FRAME_TIME, then offers another try or the
 * main menu. run moves the clock and the shards and, from MENU_AT on, hands input to the menu;
 * paint picks its picture from the same clock and changes nothing. How the next fight is set up
 * stays with the caller, who passes it in as a callback.
 */
import type { PlayerHeart } from '../rules/fight.ts';
import { FRAME_TIME } from '../rules/geometry.ts';
import { runListMenu, type ListMenu, type Tap } from '../rules/list-menu.ts';
import type { VPad } from '../rules/pad.ts';
import type { Pictures } from '../runtime/pictures.ts';
import { BLACK, RED, SKY, SOFT } from './colours.ts';
import type { GameData } from './game-data.ts';
import { paintCentred, paintList } from './paint-list.ts';
import type { Scene } from './scene.ts';

/**
 * These are points on the #time clock and have to rise: whole heart before 0.6, split heart until
 * 1.5, flying shards after that, and the menu from 2.4.
 */
const SPLITS_AT = 0.6;
const SHATTERS_AT = 1.5;
const MENU_AT = 2.4;
const GRAVITY = 420;

interface Shard {
  x: number;
  y: number;
  dx: number;
  dy: number;
}

/** The heart breaks, and the player may try the same attack again. */
export class GameOverScene implements Scene {
  readonly hasMusic = false;
  readonly #data: GameData;
  readonly #heart: PlayerHeart;
  readonly #startAgain: () => Scene;
  readonly #shards: Shard[];
  #time = 0;
  readonly #menu: ListMenu = {
    rows: 2,
    cursor: 0,
    items: [
      { text: 'Try this page again', x: 200, y: 320, width: 300 },
      { text: 'Main menu', x: 200, y: 356, width: 300 },
    ],
  };

  constructor(data: GameData, heart: PlayerHeart, startAgain: () => Scene) {
    this.#data = data;
    this.#heart = heart;
    this.#startAgain = startAgain;
    const { x, y } = heart;
    // All shards start at the heart and differ only in speed. Negative dy is upwards, and index %
    // 3 gives -150, -195 and -240, then the same three again.
    this.#shards = [-130, -75, -25, 30, 80, 125].map((dx, index) => ({
      x,
      y,
      dx,
      dy: -150 - (index % 3) * 45,
    }));
  }

  run(pad: VPad, tap: Tap, sounds: string[]): Scene {
    const before = this.#time;
    this.#time += FRAME_TIME;
    // Comparing the clock before and after the step lets the sound start in just one frame, though
    // the sum of many steps may never equal 0.6 exactly.
    if (before < SPLITS_AT && this.#time >= SPLITS_AT) sounds.push('heartsplit');
    if (before < SHATTERS_AT && this.#time >= SHATTERS_AT) sounds.push('heartshatter');
    if (this.#time > SHATTERS_AT) {
      for (const shard of this.#shards) {
        shard.x += shard.dx * FRAME_TIME;
        shard.y += shard.dy * FRAME_TIME;
        // Gravity slowly turns the rise into a fall: a shard that starts at -150 stops rising
        // after about 150 / 420 = 0.36 on the clock.
        shard.dy += GRAVITY * FRAME_TIME;
      }
    }
    // Until then input doesn't reach the menu, so a key pressed for the fight chooses nothing
    // here.
    if (this.#time < MENU_AT) return this;
    const chosen = runListMenu(this.#menu, pad, tap, sounds);
    if (chosen === 0) return this.#startAgain();
    return chosen === 1 ? this.#data.openMainMenu() : this;
  }

  paint(pictures: Pictures): void {
    pictures.box(0, 0, 640, 480, BLACK);
    const { x, y } = this.#heart;
    if (this.#time < SHATTERS_AT) {
      const look = this.#time < SPLITS_AT ? 'Default' : 'Split';
      pictures.sprite('PlayerHeart', look, 0, x, y, 1, RED);
    } else {
      for (const shard of this.#shards) {
        // The picture is 480 high; the 20 beyond it let a shard slide out of sight before it is
        // dropped.
        if (shard.y < 500) {
          pictures.sprite('HeartShard', 'Default', this.#time, shard.x, shard.y, 1, RED);
        }
      }
    }
    if (this.#time < MENU_AT) return;
    pictures.sprite('BossHead', 'ClosedEyes', 0, 320, 150, 2);
    paintCentred(pictures, 'That is enough for tonight.', 192, SKY);
    paintCentred(pictures, 'The door is open. So is the book.', 232, SOFT);
    paintList(pictures, this.#menu);
  }
}
