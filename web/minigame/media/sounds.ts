/*
 * Composes the sound effects from tones and noises, computed once when the module loads. `mix`
 * layers parts that each have a start in seconds, and the helpers cover shapes used with different
 * pitches. The keys of SOUNDS become the file names in `make-sounds.ts`, and the build takes the
 * names from those files, so a renamed key needs its file made anew.
 */
import { mix, noise, reed, saw, sine, tone, triangle } from './synthesis.ts';

/**
 * `toWave` scales the samples to their own peak before it applies `level`. A `volume` inside a mix
 * therefore only balances its parts against each other; to make the whole sound louder, raise
 * `level`.
 */
interface Sound {
  readonly samples: Float32Array;
  /** Its loudest level beside the others, from 0 to 1. */
  readonly level: number;
}

/**
 * Partials slightly off whole multiples give the metallic ring. Higher ones are quieter and
 * shorter: for 1.1 seconds they last about 1.1, 0.73, 0.55 and 0.44, at volumes 1, 1/2, 1/3 and
 * 1/4. All start at 0, as pairs to be spread into `mix`.
 */
const bell = (pitch: number, seconds: number): [number, Float32Array][] =>
  [1, 2.01, 2.99, 4.17].map((partial, index) => [
    0,
    tone({
      from: pitch * partial,
      seconds: seconds / (1 + index * 0.5),
      wave: sine,
      volume: 1 / (index + 1),
      decay: 6,
    }),
  ]);

/**
 * Notes begin `step` seconds apart and overlap when `seconds` is longer. The four of `playerheal`
 * start at 0, 0.07, 0.14 and 0.21, so the whole lasts 0.66 seconds.
 */
const chime = (pitches: readonly number[], step: number, seconds: number) =>
  mix(
    ...pitches.map(
      (from, index) => [index * step, tone({ from, seconds, wave: sine, decay: 5 })] as const,
    ),
  );

/**
 * A falling buzz, a hiss that grows duller and a low thump share one length. The buzz drops to 0.4
 * of its pitch, from 520 to 208 for `skullblast`, while the thump is the same at every pitch.
 */
const blast = (pitch: number, seconds: number) =>
  mix(
    [0, tone({ from: pitch, to: pitch * 0.4, seconds, wave: saw, decay: 3, vibrato: 0.03 })],
    [0, noise({ from: 0.5, to: 0.05, seconds, decay: 3.5, volume: 1.6 })],
    [0, tone({ from: 90, to: 45, seconds, wave: sine, decay: 3 })],
  );

/** Every sound of the game, by the name under which it is played. */
export const SOUNDS: Readonly<Record<string, Sound>> = {
  battletext: { samples: tone({ from: 620, seconds: 0.03, decay: 3 }), level: 0.22 },
  bossspeak: {
    samples: tone({ from: 250, to: 300, seconds: 0.055, wave: reed, decay: 3 }),
    level: 0.3,
  },
  menucursor: { samples: tone({ from: 540, to: 600, seconds: 0.05, decay: 4 }), level: 0.4 },
  menuselect: { samples: chime([659, 988], 0.05, 0.14), level: 0.45 },
  playerheal: { samples: chime([523, 659, 784, 1047], 0.07, 0.45), level: 0.6 },
  playerfight: {
    samples: mix(
      [0, noise({ from: 0.05, to: 0.8, seconds: 0.22, attack: 0.12, decay: 1 })],
      [0.1, tone({ from: 1400, to: 500, seconds: 0.25, wave: sine, decay: 5, volume: 0.5 })],
    ),
    level: 0.6,
  },
  playerdamaged: {
    samples: mix(
      [0, tone({ from: 380, to: 130, seconds: 0.2, wave: reed, decay: 4 })],
      [0, noise({ from: 0.4, to: 0.1, seconds: 0.12, decay: 5, volume: 0.8 })],
    ),
    level: 0.55,
  },
  slam: {
    samples: mix(
      [0, tone({ from: 150, to: 42, seconds: 0.3, wave: sine, decay: 4 })],
      [0, noise({ from: 0.25, to: 0.03, seconds: 0.16, decay: 5 })],
    ),
    level: 0.8,
  },
  ding: { samples: mix(...bell(1175, 1.1)), level: 0.5 },
  flash: {
    samples: mix(
      [0, noise({ from: 0.9, to: 0.3, seconds: 0.05, decay: 4, volume: 0.6 })],
      [0, tone({ from: 1500, to: 900, seconds: 0.08, decay: 4 })],
    ),
    level: 0.35,
  },
  skullblaster: {
    samples: mix(
      [0, tone({ from: 160, to: 420, seconds: 0.42, attack: 0.2, wave: reed, decay: 1 })],
      [0, tone({ from: 322, to: 846, seconds: 0.42, attack: 0.3, wave: sine, decay: 0.5 })],
    ),
    level: 0.4,
  },
  skullblast: { samples: blast(520, 0.4), level: 0.5 },
  skullblast2: { samples: blast(340, 0.7), level: 0.7 },
  bonestab: {
    samples: mix(
      [0, noise({ from: 0.95, to: 0.4, seconds: 0.1, decay: 4 })],
      [0, tone({ from: 320, to: 980, seconds: 0.11, decay: 3 })],
    ),
    level: 0.5,
  },
  warning: {
    samples: mix(
      [0, tone({ from: 784, seconds: 0.06, decay: 2 })],
      [0.09, tone({ from: 784, seconds: 0.06, decay: 2 })],
    ),
    level: 0.35,
  },
  heartsplit: {
    samples: mix(
      [0, noise({ from: 0.9, to: 0.2, seconds: 0.07, decay: 5 })],
      [0.02, tone({ from: 700, to: 240, seconds: 0.25, wave: triangle, decay: 4 })],
    ),
    level: 0.6,
  },
  heartshatter: {
    samples: mix(
      [0, noise({ from: 0.95, to: 0.3, seconds: 0.3, decay: 6 })],
      ...[2093, 2637, 1760, 3136, 2349, 1568].map(
        (from, index) =>
          [index * 0.055, tone({ from, seconds: 0.4, wave: sine, decay: 6, volume: 0.5 })] as const,
      ),
    ),
    level: 0.6,
  },
};
