import type { Fight } from '../rules/fight.ts';
import { FRAME_TIME } from '../rules/geometry.ts';
import { runListMenu, type ListMenu, type Tap } from '../rules/list-menu.ts';
import type { VPad } from '../rules/pad.ts';
import type { Pictures } from '../runtime/pictures.ts';
import { BLACK, RED, SKY, SOFT } from './colours.ts';
import { FightScene } from './fight-scene.ts';
import type { GameData } from './game-data.ts';
import { MainMenuScene, paintList } from './main-menu-scene.ts';
import type { Scene } from './scene.ts';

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
  readonly #fight: Fight;
  readonly #tries: number;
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

  constructor(data: GameData, fight: Fight, tries: number) {
    this.#data = data;
    this.#fight = fight;
    this.#tries = tries;
    const { x, y } = fight.heart;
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
    if (before < SPLITS_AT && this.#time >= SPLITS_AT) sounds.push('heartsplit');
    if (before < SHATTERS_AT && this.#time >= SHATTERS_AT) sounds.push('heartshatter');
    if (this.#time > SHATTERS_AT) {
      for (const shard of this.#shards) {
        shard.x += shard.dx * FRAME_TIME;
        shard.y += shard.dy * FRAME_TIME;
        shard.dy += GRAVITY * FRAME_TIME;
      }
    }
    if (this.#time < MENU_AT) return this;
    const chosen = runListMenu(this.#menu, pad, tap, sounds);
    if (chosen === 0) return FightScene.again(this.#data, this.#fight, this.#tries + 1);
    return chosen === 1 ? new MainMenuScene(this.#data) : this;
  }

  paint(pictures: Pictures): void {
    pictures.box(0, 0, 640, 480, BLACK);
    const { x, y } = this.#fight.heart;
    if (this.#time < SHATTERS_AT) {
      const look = this.#time < SPLITS_AT ? 'Default' : 'Split';
      pictures.sprite('PlayerHeart', look, 0, x, y, 1, RED);
    } else {
      for (const shard of this.#shards) {
        if (shard.y < 500) {
          pictures.sprite('HeartShard', 'Default', this.#time, shard.x, shard.y, 1, RED);
        }
      }
    }
    if (this.#time < MENU_AT) return;
    pictures.sprite('BossHead', 'ClosedEyes', 0, 320, 150, 2);
    const line = 'That is enough for tonight.';
    const width = pictures.textWidth('DefaultFont', line, 2);
    pictures.text('DefaultFont', line, 320 - width / 2, 192, 2, SKY);
    const hint = 'The door is open. So is the book.';
    const hintWidth = pictures.textWidth('DefaultFont', hint, 2);
    pictures.text('DefaultFont', hint, 320 - hintWidth / 2, 232, 2, SOFT);
    paintList(pictures, this.#menu);
  }
}
