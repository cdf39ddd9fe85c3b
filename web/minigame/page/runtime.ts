/*
 * Keeps one game for the page: `start` ends the old one for a new canvas, `suspended` reaches
 * whichever runs.
 */
import { Game } from '../runtime/game.ts';
import { parts, type Runtime } from './parts.ts';

class GameRuntime implements Runtime {
  #game: Game | null = null;
  #isSuspended = false;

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

// A runtime already there stays, together with its running game.
parts().runtime ??= new GameRuntime();
