import type { Device } from '../runtime/input.ts';
import type { Script } from '../rules/script.ts';
import type { Scene } from './scene.ts';

/** What the scenes need from outside. */
export interface GameData {
  /** The shipped attacks, in the order of a fight. */
  readonly scripts: readonly Script[];
  /** Lets the player pick a script of their own; nothing when none was picked. */
  chooseScript(): Promise<Script | null>;
  /** Where every game ends. */
  openMainMenu(): Scene;
  /** What the player steers with at the moment, for the hints on the screen. */
  readonly device: Device;
}
