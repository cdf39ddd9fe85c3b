/*
 * Runs one fight a frame at a time and names the scene that follows once its outcome is no longer
 * 'running'. In each frame the input is copied into the fight's own pad, a touch becomes a menu
 * choice or a confirm, the rules advance, and the sounds they gathered are passed on. The Fight
 * object holds all state that changes, and painting reads the same object. A loss doesn't rewind
 * that object: a new fight takes over the progress of the old one and gets a scene of its own.
 */
import { currentLevel } from '../rules/battle-menu.ts';
import { runFrame } from '../rules/battle.ts';
import { call } from '../rules/entry-points.ts';
import { HEARTMODE_BLUE, MODE_NORMAL, MODE_SINGLE, newFight, type Fight } from '../rules/fight.ts';
import { awayKey } from '../rules/heart.ts';
import { ITEM_TABLE, STARTING_INVENTORY } from '../rules/items.ts';
import { itemAt, type Tap } from '../rules/list-menu.ts';
import type { VPad } from '../rules/pad.ts';
import type { Script } from '../rules/script.ts';
import type { Pictures } from '../runtime/pictures.ts';
import type { GameData } from './game-data.ts';
import { GameOverScene } from './game-over-scene.ts';
import { paintFight } from './paint-fight.ts';
import type { Scene } from './scene.ts';
import { VictoryScene } from './victory-scene.ts';

/** The layout "BattleScreen". */
export class FightScene implements Scene {
  readonly #data: GameData;
  readonly #fight: Fight;
  readonly #tries: number;

  private constructor(data: GameData, fight: Fight, tries: number) {
    this.#data = data;
    this.#fight = fight;
    this.#tries = tries;
    // This starts the attack that fight.attack leads to, so attack, hits and time have to be set
    // before the scene is built, as #startAgain does.
    call(fight, 'StartAttack');
  }

  static start(data: GameData): FightScene {
    const fight = newFight({
      scripts: data.scripts,
      mode: MODE_NORMAL,
      seed: Date.now(),
      items: ITEM_TABLE,
      inventory: STARTING_INVENTORY,
    });
    return new FightScene(data, fight, 1);
  }

  /** One attack over and over. */
  static practise(data: GameData, script: Script): FightScene {
    const fight = newFight({ scripts: [script], mode: MODE_SINGLE, seed: Date.now() });
    return new FightScene(data, fight, 1);
  }

  get hasMusic(): boolean {
    return this.#fight.musicOn;
  }

  run(pad: VPad, tap: Tap, sounds: string[]): Scene {
    const fight = this.#fight;
    // The values are copied, so the presses added below for a jump or a touch change the fight's
    // pad and leave the caller's alone.
    Object.assign(fight.pad.now, pad.now);
    if (fight.MenuState === 0 && fight.heart.mode === HEARTMODE_BLUE && pad.now.confirm) {
      // Two thumbs jump better than one.
      fight.pad.now[awayKey(fight.heart)] = 1;
    }
    if (tap) this.#tap(tap);
    runFrame(fight);
    sounds.push(...fight.sounds);
    // Emptied after the hand-over, or the next frame would push the same sounds again.
    fight.sounds.length = 0;
    switch (fight.outcome) {
      case 'running':
        return this;
      case 'left':
        return this.#data.openMainMenu();
      case 'lost':
        return new GameOverScene(this.#data, fight.heart, () => this.#startAgain());
      case 'won':
        return new VictoryScene(this.#data, fight, this.#tries);
    }
  }

  paint(pictures: Pictures): void {
    paintFight(pictures, this.#fight);
  }

  /** The attack that was lost comes once more, with all HP back. */
  #startAgain(): FightScene {
    const lost = this.#fight;
    const fight = newFight({
      scripts: lost.scripts,
      mode: lost.FightMode,
      seed: Date.now(),
      items: lost.ItemTable,
      inventory: lost.Inventory,
    });
    // One less than the lost attack, because StartAttack runs in the constructor and moves on from
    // here: a loss at 3 stores 2.
    fight.attack = lost.attack - 1;
    fight.hits = lost.hits;
    fight.time = lost.time;
    fight.boss.counter = lost.boss.counter;
    return new FightScene(this.#data, fight, this.#tries + 1);
  }

  /** A touched entry is chosen; a touch anywhere else is the confirm that texts wait for. */
  #tap(tap: NonNullable<Tap>): void {
    const fight = this.#fight;
    const areas = fight.entries.map(({ x, y, isButton }) =>
      isButton ? { x, y, width: 110, height: 42 } : { x, y, width: 220 },
    );
    const entry = fight.entries[itemAt(areas, tap)];
    // The cursor takes the entry's own index, which need not be its place in the entries list.
    // While entries are shown, a touch beside them does nothing; without entries it falls through
    // to the confirm.
    if (entry) currentLevel(fight).cursor = entry.index;
    else if (fight.entries.length > 0) return;
    // With before cleared and now set, the rules see a fresh press even if confirm was already
    // down in the last frame.
    fight.pad.before.confirm = 0;
    fight.pad.now.confirm = 1;
  }
}
