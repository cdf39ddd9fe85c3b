/** Samples a second of everything that is made here. */
export const RATE = 44_100;

export type Wave = (phase: number) => number;

export const sine: Wave = (phase) => Math.sin(phase * 2 * Math.PI);
export const triangle: Wave = (phase) => 1 - 4 * Math.abs((phase % 1) - 0.5);
/** Rounder than a square wave, which is hard on the ears. */
export const reed: Wave = (phase) =>
  Math.tanh(3 * Math.sin(phase * 2 * Math.PI) + Math.sin(phase * 4 * Math.PI));
export const saw: Wave = (phase) => {
  let sum = 0;
  for (let harmonic = 1; harmonic <= 7; harmonic++) {
    sum += Math.sin(phase * 2 * Math.PI * harmonic) / harmonic;
  }
  return sum * 0.6;
};

interface Shape {
  readonly seconds: number;
  readonly volume?: number;
  /** Seconds until it is at its loudest. */
  readonly attack?: number;
  /** How fast it dies away; 0 for one that holds until its end. */
  readonly decay?: number;
}

interface Tone extends Shape {
  readonly wave?: Wave;
  readonly from: number;
  /** Where its pitch slides to. */
  readonly to?: number;
  readonly vibrato?: number;
}

interface Noise extends Shape {
  /** How bright it is at its start and its end, from 0 to 1. */
  readonly from: number;
  readonly to?: number;
}

const RELEASE = 0.012;

function loudness(time: number, { seconds, volume = 1, attack = 0.003, decay = 5 }: Shape): number {
  const rise = Math.min(time / attack, 1);
  const end = Math.min((seconds - time) / RELEASE, 1);
  return volume * rise * end * Math.exp((-decay * time) / seconds);
}

export function tone(setup: Tone): Float32Array {
  const { seconds, from, to = from, wave = triangle, vibrato = 0 } = setup;
  const samples = new Float32Array(Math.round(seconds * RATE));
  let phase = 0;
  for (let index = 0; index < samples.length; index++) {
    const time = index / RATE;
    const pitch = from * (to / from) ** (time / seconds);
    phase += (pitch * (1 + vibrato * Math.sin(time * 36))) / RATE;
    samples[index] = wave(phase) * loudness(time, setup);
  }
  return samples;
}

/** The same noise at every run, so that the files stay as they are. */
function randomNumbers(seed: number): () => number {
  let state = seed;
  return () => {
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) >>> 0;
    return state / 0x8000_0000 - 1;
  };
}

export function noise(setup: Noise): Float32Array {
  const { seconds, from, to = from } = setup;
  const samples = new Float32Array(Math.round(seconds * RATE));
  const random = randomNumbers(samples.length);
  let smooth = 0;
  for (let index = 0; index < samples.length; index++) {
    const time = index / RATE;
    const bright = from + (to - from) * (time / seconds);
    smooth += (random() - smooth) * bright;
    samples[index] = smooth * loudness(time, setup);
  }
  return samples;
}

/** Adds a sound to a longer one from a moment on. */
export function lay(into: Float32Array, sound: Float32Array, at: number, volume = 1): void {
  const start = Math.round(at * RATE);
  const end = Math.min(sound.length, into.length - start);
  for (let index = 0; index < end; index++) into[start + index]! += sound[index]! * volume;
}

/** Several sounds at once, each from its own moment on. */
export function mix(...sounds: readonly (readonly [at: number, sound: Float32Array])[]) {
  const seconds = Math.max(...sounds.map(([at, sound]) => at + sound.length / RATE));
  const all = new Float32Array(Math.ceil(seconds * RATE) + 1);
  for (const [at, sound] of sounds) lay(all, sound, at);
  return all;
}

/** A sound as a WAVE file, at the given loudest level. */
export function toWave(channels: readonly Float32Array[], level: number): Buffer {
  const length = channels[0]!.length;
  let loudest = 0;
  for (const channel of channels) {
    for (const sample of channel) loudest = Math.max(loudest, Math.abs(sample));
  }
  const data = Buffer.alloc(44 + length * channels.length * 2);
  data.write('RIFF', 0);
  data.writeUInt32LE(data.length - 8, 4);
  data.write('WAVEfmt ', 8);
  data.writeUInt32LE(16, 16);
  data.writeUInt16LE(1, 20);
  data.writeUInt16LE(channels.length, 22);
  data.writeUInt32LE(RATE, 24);
  data.writeUInt32LE(RATE * channels.length * 2, 28);
  data.writeUInt16LE(channels.length * 2, 32);
  data.writeUInt16LE(16, 34);
  data.write('data', 36);
  data.writeUInt32LE(data.length - 44, 40);
  let place = 44;
  for (let index = 0; index < length; index++) {
    for (const channel of channels) {
      data.writeInt16LE(Math.round((channel[index]! / loudest) * level * 32_767), place);
      place += 2;
    }
  }
  return data;
}
