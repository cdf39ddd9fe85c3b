/*
 * Ties the canvas, input, sounds and scenes together. Loading ends with the main menu; from then
 * on each animation frame asks the clock how many steps are due, runs them and paints once. A
 * scene's step answers with the scene to go on with, often itself. Suspending the game and hiding
 * the page both lead to one method, which stops the loop and starts it again if the game may run.
 * A fight stopped in this way stays paused until something is pressed.
 */
import type { Dom, Files } from '../page/parts.ts';
import type { Project } from '../project/project.ts';
import { rememberButtons } from '../rules/pad.ts';
import { parseScript, type Script } from '../rules/script.ts';
import { AMBER, BLACK } from '../scenes/colours.ts';
import { FightScene } from '../scenes/fight-scene.ts';
import type { GameData } from '../scenes/game-data.ts';
import { MainMenuScene } from '../scenes/main-menu-scene.ts';
import { paintCentred } from '../scenes/paint-list.ts';
import type { Scene } from '../scenes/scene.ts';
import { loadAssets, openImage } from './assets.ts';
import { FrameClock } from './frame-clock.ts';
import { Input } from './input.ts';
import type { Pictures } from './pictures.ts';
import { Screen, VIEW_WIDTH, type Place } from './screen.ts';
import { Sounds } from './sounds.ts';

/** Bytes of a player's own attack; the longest of ours has a hundredth of it. */
const LARGEST_SCRIPT = 1_000_000;

/** The game on one canvas: it loads, then runs 60 frames a second until it ends. */
export class Game {
  readonly canvas: HTMLCanvasElement;
  readonly #dom: Dom;
  readonly #files: Files;
  /**
   * Its signal takes off the listeners and the observer when the game ends.
   */
  readonly #ending = new AbortController();
  readonly #screen: Screen;
  readonly #input: Input;
  #sounds: Sounds | null = null;
  readonly #heard: string[] = [];
  #project: Project | null = null;
  #pictures: Pictures | null = null;
  #scene: Scene | null = null;
  #isSuspended = false;
  /** Whether a fight waits for its player, who was called away or has lost the gamepad. */
  #isPaused = false;
  /** Whether something was pressed since that pause began. */
  #isWanted = false;
  /**
   * The animation frame that is asked for; 0 means that the loop stands still, and waking the
   * sounds relies on that.
   */
  #request = 0;
  readonly #clock = new FrameClock();

  constructor(canvas: HTMLCanvasElement, dom: Dom, files: Files) {
    this.canvas = canvas;
    this.#dom = dom;
    this.#files = files;
    this.#screen = new Screen(canvas);
    const { signal } = this.#ending;
    const fit = (): void => this.#fit();
    this.#input = new Input(this.#screen, signal, () => this.#goOn(), fit);
    window.addEventListener('resize', fit, { signal });
    // A notice at the window's end makes the page longer while it is there.
    const page = new ResizeObserver(fit);
    page.observe(document.body);
    signal.addEventListener('abort', () => page.disconnect());
    document.addEventListener('visibilitychange', () => this.#update(), { signal });
    const loseGamepad = (): void => {
      if (this.#input.device === 'gamepad') this.#pause();
    };
    window.addEventListener('gamepaddisconnected', loseGamepad, { signal });
    this.#fit();
    this.#load().catch((error: unknown) => this.#showFailure(error));
  }

  setSuspended(on: boolean): void {
    this.#isSuspended = on;
    this.#update();
  }

  end(): void {
    // The game stays suspended, so a load that finishes after the end cannot start the loop.
    this.setSuspended(true);
    this.#ending.abort();
    this.#sounds?.close();
  }

  async #load(): Promise<void> {
    // Not waited for: without a logo the load simply goes on, and one that arrives after the menu
    // is not drawn.
    openImage(this.#dom, this.#files, 'loading-logo.png').then(
      (logo) => this.#showLogo(logo),
      () => undefined,
    );
    const { project, pictures, scripts } = await loadAssets(this.#dom, this.#files);
    this.#project = project;
    this.#pictures = pictures;
    this.#scene = this.#gameData(scripts).openMainMenu();
    this.#update();
  }

  #pause(): void {
    // Only a fight is paused; a menu loses nothing by going on. Presses from before the pause are
    // forgotten, or they would lift it at once.
    this.#isPaused = this.#scene instanceof FightScene;
    this.#isWanted = false;
  }

  #goOn(): void {
    this.#isWanted = true;
    this.#wakeSounds();
  }

  /** Browsers play nothing before the first key or touch, so nothing is fetched before it either. */
  #wakeSounds(): void {
    const project = this.#project;
    // Keys go on being heard after the page was left; its sounds must not.
    if (!project || this.#request === 0) return;
    if (this.#sounds) this.#sounds.wake();
    else {
      this.#sounds = new Sounds();
      void this.#sounds.load(project, (path) => this.#files.open(path));
    }
  }

  #showLogo(logo: HTMLImageElement): void {
    if (this.#scene) return;
    const { context, canvas, scale, left } = this.#screen;
    const size = logo.width * scale;
    const middle = left + (canvas.width - 2 * left) / 2;
    // This is drawn in the canvas's own pixels, so the scale is worked into the numbers.
    context.setTransform(1, 0, 0, 1, 0, 0);
    context.drawImage(logo, middle - size / 2, 180 * scale, size, size);
  }

  #gameData(scripts: readonly Script[]): GameData {
    const input = this.#input;
    return {
      scripts,
      // A method rather than an arrow, because the scene needs this very object and not the game.
      // The device is a getter, so that scenes see a change of it.
      openMainMenu() {
        return new MainMenuScene(this);
      },
      chooseScript: () => this.#chooseScript(),
      get device() {
        return input.device;
      },
    };
  }

  async #chooseScript(): Promise<Script | null> {
    this.#input.release();
    // No browser opens files for a gamepad.
    if (this.#input.device === 'gamepad' && navigator.userActivation?.isActive === false) {
      throw new Error('Use a key, the mouse or a finger here.');
    }
    const file = await this.#dom.chooseFile('.csv');
    if (!file) return null;
    // The size is known before the text is read, so a huge file is turned away unread.
    if (file.size > LARGEST_SCRIPT) throw new Error('That file is too large.');
    const script = parseScript(file.name, await file.text());
    // Blank lines at the end are dropped in parsing, so a file of nothing else has no rows.
    if (script.rows.length === 0) throw new Error('There is nothing in that file.');
    return script;
  }

  #showFailure(error: unknown): void {
    console.error(error);
    const { context, canvas } = this.#screen;
    context.setTransform(1, 0, 0, 1, 0, 0);
    context.fillStyle = '#ffffff';
    context.font = `${Math.round(canvas.width / 32)}px monospace`;
    context.textAlign = 'center';
    context.fillText(
      'The game did not load. Please try again.',
      canvas.width / 2,
      canvas.height / 2,
    );
  }

  /** Runs exactly while the game is there, wanted and seen. */
  #update(): void {
    const runs = this.#scene !== null && !this.#isSuspended && !document.hidden;
    // The old request goes first, whatever follows, so two loops never run side by side.
    cancelAnimationFrame(this.#request);
    this.#request = 0;
    this.#input.release();
    if (runs) {
      // A paused fight stays silent on return; the press that goes on wakes the sounds.
      if (!this.#isPaused) this.#sounds?.wake();
      // Time spent away must not count as frames that are due.
      this.#clock.start(performance.now());
      this.#request = requestAnimationFrame((now) => this.#frame(now));
    } else {
      this.#pause();
      this.#sounds?.sleep();
    }
  }

  #frame(now: number): void {
    // Asked for before the steps run, so that a step which leads to #update cancels this request
    // and the loop really stops.
    this.#request = requestAnimationFrame((next) => this.#frame(next));
    const frames = this.#clock.framesUntil(now);
    for (let frame = 0; frame < frames; frame++) this.#run();
    // At 144 Hz more than half of the calls have no step due, and the picture stays as it is.
    if (frames > 0) this.#paint();
  }

  #run(): void {
    const before = this.#scene!;
    const tap = this.#input.read();
    const { pad } = this.#input;
    // Input is read during a pause too, or the release that ends it would go unseen.
    const scene = this.#isPaused ? before : before.run(pad, tap, this.#heard);
    // What is pressed to go on chooses and leaves nothing: the fight waits until it is let go.
    if (this.#isWanted && !pad.now.confirm && !pad.now.cancel) this.#isPaused = false;
    // This has to follow the scene's step. Otherwise a held button would count as newly pressed in
    // each step.
    rememberButtons(pad);
    for (const sound of this.#heard) this.#sounds?.play(sound);
    // Emptied in place, since the scenes are handed this same array in every step.
    this.#heard.length = 0;
    if (scene !== before) {
      this.#scene = scene;
      if (scene.hasMusic) this.#sounds?.restartMusic();
    }
    this.#sounds?.setMusic(scene.hasMusic);
  }

  #fit(): void {
    // A game that was left stays in the document's memory, and has no picture to fit.
    if (!this.canvas.isConnected) return;
    this.#screen.fit(this.#input.usesTouch);
    // The scene is set after the pictures, so where there is a scene, painting can rely on them.
    // The loop may be standing still, so the new fit is painted here.
    if (this.#scene) this.#paint();
  }

  #paint(): void {
    const { context, scale, left, top, canvas } = this.#screen;
    const pictures = this.#pictures!;
    pictures.context = context;
    pictures.scale = scale;
    // Scenes paint in a picture of 640 by 480, whatever the size of the canvas. The clip keeps
    // them inside it, and is lifted again before the touch controls are drawn.
    context.setTransform(scale, 0, 0, scale, left, top);
    context.save();
    context.beginPath();
    context.rect(0, 0, 640, 480);
    context.clip();
    this.#scene!.paint(pictures);
    if (this.#isPaused) {
      pictures.box(0, 196, VIEW_WIDTH, 40, BLACK);
      paintCentred(pictures, 'Press any button to go on', 204, AMBER);
    }
    context.restore();
    if (!this.#input.usesTouch) return;

    // The controls' places are in canvas pixels, so the transform and the pictures' scale both go
    // back to 1.
    context.setTransform(1, 0, 0, 1, 0, 0);
    context.clearRect(0, 0, left, canvas.height);
    pictures.scale = 1;
    const { dpad, buttonA, buttonB } = this.#screen;
    this.#control('TouchDPad', 'Default', dpad);
    this.#control('TouchA', this.#input.isHeld('confirm') ? 'Pressed' : 'Default', buttonA);
    this.#control('TouchB', this.#input.isHeld('cancel') ? 'Pressed' : 'Default', buttonB);
  }

  #control(kind: string, look: string, { x, y, size }: Place): void {
    // A place of size 96 is drawn at scale 2.
    this.#pictures!.sprite(kind, look, 0, x, y, size / 48);
  }
}
