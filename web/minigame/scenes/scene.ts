import type { Tap } from '../rules/list-menu.ts';
import type { VPad } from '../rules/pad.ts';
import type { Pictures } from '../runtime/pictures.ts';

/** One layout of the game: what happens in a frame, and how it looks. */
export interface Scene {
  /** Runs one frame; answers with the scene that goes on. */
  run(pad: VPad, tap: Tap, sounds: string[]): Scene;
  paint(pictures: Pictures): void;
  /** Whether the music plays now. */
  readonly hasMusic: boolean;
}
