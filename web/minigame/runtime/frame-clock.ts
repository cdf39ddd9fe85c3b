import { FRAME_TIME } from '../rules/geometry.ts';

/** A screen that falls behind drops frames rather than running after them for long. */
const MOST_FRAMES_AT_ONCE = 4;
/** Screens of 60 a second tell times that waver: a frame may come so much early. */
const WAVERING = 0.003;

/** Says how many frames are due, so that the game is as fast on every screen. */
export class FrameClock {
  #last = 0;
  /** Seconds that the screen is ahead of the rules. */
  #behind = 0;

  start(now: number): void {
    this.#last = now;
  }

  /** Those since the last call; `now` in milliseconds. */
  framesUntil(now: number): number {
    this.#behind += Math.max(0, (now - this.#last) / 1000);
    this.#behind = Math.min(this.#behind, MOST_FRAMES_AT_ONCE * FRAME_TIME);
    this.#last = now;
    const frames = Math.max(0, Math.floor((this.#behind + WAVERING) / FRAME_TIME));
    this.#behind -= frames * FRAME_TIME;
    return frames;
  }
}
