import { Game } from '../runtime/game.ts';
import { parts } from './parts.ts';

/** The game as the page sees it. It outlives the page in the document, suspended. */
export class Runtime {
  #game: Game | null = null;
  #isSuspended = false;

  /** Starts a game on a canvas; one that ran on an earlier canvas ends. */
  start(canvas: HTMLCanvasElement): void {
    if (this.#game?.canvas === canvas) return;
    this.#game?.end();
    this.#isSuspended = false;
    const { dom, files } = parts();
    if (dom && files) this.#game = new Game(canvas, dom, files);
  }

  get suspended(): boolean {
    return this.#isSuspended;
  }

  set suspended(on: boolean) {
    this.#isSuspended = on;
    this.#game?.setSuspended(on);
  }
}

parts().runtime ??= new Runtime();
