/*
 * Plays whole games through the scenes without painting anything. Player stands in for the frame
 * loop: it runs the current scene, keeps whichever scene comes back and remembers the buttons
 * after each frame. The tests press or touch, let time pass and check the class name of the scene
 * or the sounds that were heard.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { newPad, rememberButtons, type Button } from '../rules/pad.ts';
import { parseScript } from '../rules/script.ts';
import type { GameData } from './game-data.ts';
import { MainMenuScene } from './main-menu-scene.ts';
import type { Scene } from './scene.ts';

/** Plays a game whose fight has these scripts; the buttons are pressed one after the other. */
class Player {
  readonly #pad = newPad();
  readonly #data: GameData;
  scene: Scene;

  constructor(...scripts: readonly string[]) {
    this.#data = {
      scripts: scripts.map((text) => parseScript('test.csv', text)),
      device: 'keyboard',
      // The arrow function reads #data only when it is called, and by then the constructor has
      // assigned it.
      openMainMenu: () => new MainMenuScene(this.#data),
      chooseScript: async () => parseScript('own.csv', '9,EndAttack'),
    };
    this.scene = this.#data.openMainMenu();
  }

  wait(seconds: number): string {
    // A part of a frame counts as a whole one, so 1 / 60 runs one frame and 0.01 does too.
    for (let frame = 0; frame < seconds * 60; frame++) {
      this.scene = this.scene.run(this.#pad, null, []);
      // Has to follow every frame, or a button held down would look newly pressed in the next one.
      rememberButtons(this.#pad);
    }
    return this.scene.constructor.name;
  }

  /** Touches the picture; answers with what is heard. */
  tap(x: number, y: number): readonly string[] {
    const sounds: string[] = [];
    this.scene = this.scene.run(this.#pad, { x, y }, sounds);
    rememberButtons(this.#pad);
    return sounds;
  }

  press(button: Button): string {
    // One frame down and one frame up, so that two presses in a row count as two.
    this.#pad.now[button] = 1;
    this.wait(1 / 60);
    this.#pad.now[button] = 0;
    return this.wait(1 / 60);
  }
}

/**
 * The attack would end only at 99, far beyond the 20 seconds the test waits, so the heart is lost
 * first.
 */
const DEADLY = '0,HeartTeleport,320,320\n0,BoneV,315,251,140,0,0\n99,EndAttack';

test('a lost attack comes again, or the main menu does', () => {
  const player = new Player(DEADLY);
  assert.equal(player.press('confirm'), 'FightScene');
  assert.equal(player.wait(20), 'GameOverScene');
  assert.equal(player.press('confirm'), 'FightScene');
  // Long enough for the second loss and for the menu to open; before that, the presses below would
  // be ignored.
  player.wait(20);
  player.press('down');
  assert.equal(player.press('confirm'), 'MainMenuScene');
});

test('the fight is won with its last attack', () => {
  const player = new Player('0.1,EndAttack');
  player.press('confirm');
  assert.equal(player.wait(2), 'VictoryScene');
  // The fight took part of the 2 seconds, so the victory scene hasn't reached its 2.1 yet and this
  // press must do nothing.
  assert.equal(player.press('confirm'), 'VictoryScene', 'before all of it can be read');
  player.wait(0.5);
  assert.equal(player.press('confirm'), 'MainMenuScene');
});

test("a single attack, also one of the player's own, is left with cancel", async () => {
  const player = new Player('0.1,EndAttack');
  player.press('down');
  player.press('confirm');
  assert.equal(player.press('confirm'), 'FightScene');
  assert.equal(player.wait(5), 'FightScene');
  assert.equal(player.press('cancel'), 'MainMenuScene');
  player.press('up');
  player.press('confirm');
  // Gives the pending chooseScript promise its turn, so that the next frame finds the new scene.
  await Promise.resolve();
  assert.equal(player.wait(0.1), 'FightScene');
  assert.equal(player.press('cancel'), 'MainMenuScene');
});

test('a finger chooses a battle button and an item, also a little above or below them', () => {
  const player = new Player('0.1,EndAttack', '9,EndAttack');
  player.press('confirm');
  player.wait(3);
  for (const [what, x, y] of [
    ['ITEM', 400, 420],
    ['the first item of the second row', 100, 328],
  ] as const) {
    assert.ok(player.tap(x, y).includes('menuselect'), what);
    player.wait(0.1);
  }
});
