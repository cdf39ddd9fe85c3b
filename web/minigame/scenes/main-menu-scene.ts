/*
 * Runs the main menu and turns its choice into the next scene. A shipped fight or attack starts in
 * the same frame, while a script of the player's own arrives later: the waiting method leaves a
 * scene in #next, and a following run hands it over. If reading fails, the error text goes into
 * the menu's message, which paint shows on the home page.
 */
import type { Tap } from '../rules/list-menu.ts';
import { newMainMenu, runMainMenu } from '../rules/main-menu.ts';
import type { VPad } from '../rules/pad.ts';
import type { Pictures } from '../runtime/pictures.ts';
import { BLACK, RED, SKY, SOFT } from './colours.ts';
import { FightScene } from './fight-scene.ts';
import type { GameData } from './game-data.ts';
import { paintCentred, paintList } from './paint-list.ts';
import type { Scene } from './scene.ts';

const KEYS_HELP = 'Arrows: move   Z or Enter: yes, jump   X or Shift: back, slow';
const PAD_HELP = 'Pad: move  A: yes, jump  B: back, slow';

/** The layout "MainMenu". */
export class MainMenuScene implements Scene {
  readonly hasMusic = false;
  readonly #data: GameData;
  readonly #menu = newMainMenu();
  #time = 0;
  /**
   * The only link between the promise and the frame loop; null means that the menu goes on.
   */
  #next: Scene | null = null;

  constructor(data: GameData) {
    this.#data = data;
  }

  run(pad: VPad, tap: Tap, sounds: string[]): Scene {
    this.#time += 1 / 60;
    const choice = runMainMenu(this.#menu, pad, tap, sounds);
    if (choice?.does === 'fight') return FightScene.start(this.#data);
    if (choice?.does === 'practise') {
      // The assertion relies on the menu offering no attack number beyond the end of scripts.
      return FightScene.practise(this.#data, this.#data.scripts[choice.attack]!);
    }
    // Any choice other than the two above means an own script. It isn't awaited, since run has to
    // answer with a scene at once; failures are caught inside the method.
    if (choice) void this.#playOwnScript();
    return this.#next ?? this;
  }

  async #playOwnScript(): Promise<void> {
    try {
      const script = await this.#data.chooseScript();
      // When the player picks nothing, #next stays as it was and the menu simply carries on.
      if (script) this.#next = FightScene.practise(this.#data, script);
    } catch (error) {
      this.#menu.message = error instanceof Error ? error.message : 'That file cannot be read.';
    }
  }

  paint(pictures: Pictures): void {
    pictures.box(0, 0, 640, 480, BLACK);
    const { page, practice } = this.#menu;
    if (page !== null) {
      pictures.text('DefaultFont', 'Try one attack', 56, 24, 2, SKY);
      paintList(pictures, practice[page]!);
      return;
    }
    pictures.sprite('Shelves', 'Default', 0, 0, 0);
    pictures.sprite('Title', 'Default', 0, 62, 24, 2);
    this.#paintWarden(pictures);
    paintList(pictures, this.#menu.home);
    const { message } = this.#menu;
    if (message) pictures.text('DefaultFont', message, 88, 376, 1, RED);
    // On a phone the whole picture is small, so its help is written larger.
    if (this.#data.device === 'keyboard') paintCentred(pictures, KEYS_HELP, 448, SOFT, 1);
    else paintCentred(pictures, PAD_HELP, 446, SOFT, 2);
  }

  #paintWarden(pictures: Pictures): void {
    // The rounding yields only -1, 0 or 1, so breath is -2, 0 or 2: a sine of 0.5 gives 0.45 and
    // so 0, one of 0.6 gives 0.54 and so 2. The torso moves by half of it, the head by all of it.
    const breath = Math.round(Math.sin(this.#time * 2.5) * 0.9) * 2;
    // The eyes are closed for the first 0.15 of every 5 seconds, which includes the moment the
    // menu opens.
    const face = this.#time % 5 < 0.15 ? 'ClosedEyes' : 'Default';
    pictures.sprite('BossLegs', 'Standing', 0, 520, 424, 3);
    pictures.sprite('BossTorso', 'Default', 0, 520, 361 + breath / 2, 3);
    pictures.sprite('BossHead', face, 0, 520, 310 + breath, 3);
  }
}
