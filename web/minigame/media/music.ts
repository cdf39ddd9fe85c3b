import { RATE, lay, noise, saw, sine, tone, triangle, type Wave } from './synthesis.ts';

// "Night Shift": a small band that tries not to wake anybody. D minor, swung, 126 to the minute.

const BEAT = 60 / 126;
const BARS = 32;
/** The second eighth of each beat comes late. */
const SWING = 0.62;

const NOTES: Readonly<Record<string, number>> = {
  C: 0,
  'C#': 1,
  D: 2,
  E: 4,
  F: 5,
  G: 7,
  A: 9,
  Bb: 10,
};

function pitchOf(note: string): number {
  const [, name = 'A', octave = '4'] = /^([A-G][b#]?)(\d)$/.exec(note) ?? [];
  return 440 * 2 ** ((NOTES[name]! - 9) / 12 + Number(octave) - 4);
}

/** Seconds from the start to an eighth, counted from 0. */
function timeOf(eighth: number): number {
  return (Math.floor(eighth / 2) + (eighth % 2) * SWING) * BEAT;
}

/** Chords bar by bar: the bass's root and fifth, and the notes of the soft keys. */
const CHORDS: Readonly<Record<string, readonly [root: string, fifth: string, keys: string]>> = {
  Dm: ['D2', 'A2', 'F4 A4 C5'],
  Gm: ['G2', 'D3', 'F4 Bb4 D5'],
  Bb: ['Bb1', 'F2', 'D4 F4 A4'],
  A7: ['A1', 'E2', 'C#4 G4 A4'],
  F: ['F2', 'C3', 'F4 A4 C5'],
  C: ['C2', 'G2', 'E4 G4 C5'],
};
const QUIET = 'Dm Dm Gm Gm Bb A7 Dm A7';
const BRIGHT = 'F C Gm Dm Bb F Gm A7';
const HARMONY = `${QUIET} ${QUIET} ${BRIGHT} ${BRIGHT}`.split(' ');

/** Note and length in eighths; a dash is a rest. One line for each bar. */
const TUNE_QUIET = `
D5 2 - 1 F5 1 E5 1 D5 1 C5 1 A4 1
- 2 A4 1 C5 1 D5 3 - 1
D5 1 F5 1 G5 2 - 1 Bb5 1 A5 1 G5 1
F5 3 D5 3 - 2
D5 1 F5 1 A5 2 G5 1 F5 1 D5 2
C#5 3 E5 3 G5 2
F5 1 E5 1 D5 4 - 2
- 2 A4 1 C#5 1 E5 2 G4 2
`;
const TUNE_ANSWER = `
D5 2 - 1 F5 1 E5 1 D5 1 C5 1 A4 1
- 2 A4 1 C5 1 D5 3 - 1
D5 1 F5 1 G5 2 - 1 Bb5 1 A5 1 G5 1
F5 3 D5 3 - 2
F5 1 G5 1 A5 2 C6 1 A5 1 F5 2
E5 3 C#5 3 A4 2
A5 2 G5 1 F5 1 E5 2 C#5 2
D5 5 - 3
`;
const TUNE_BRIGHT = `
A5 3 F5 1 C5 4
G5 3 E5 1 C5 4
Bb5 3 G5 1 D5 2 F5 2
A5 6 - 2
D5 2 F5 2 Bb5 2 A5 2
C6 3 A5 1 F5 4
G5 2 Bb5 2 A5 2 F5 2
E5 4 G5 2 C#5 2
`;
const TUNE = [TUNE_QUIET, TUNE_ANSWER, TUNE_BRIGHT, TUNE_BRIGHT].join(' ').trim().split(/\s+/);

const vibraphone = (from: number, seconds: number): Float32Array => {
  const samples = tone({ from, seconds: seconds + 0.5, wave: sine, decay: 4, vibrato: 0.002 });
  lay(samples, tone({ from: from * 4, seconds: 0.25, wave: sine, decay: 7, volume: 0.25 }), 0);
  return samples;
};
/** A muted horn: few overtones, so that it stays in the background. */
const HORN_WAVE: Wave = (phase) =>
  sine(phase) + 0.4 * sine(phase * 2) + 0.22 * sine(phase * 3) + 0.08 * sine(phase * 4);
const horn = (from: number, seconds: number): Float32Array =>
  tone({ from, seconds, wave: HORN_WAVE, attack: 0.025, decay: 0.8, vibrato: 0.004, volume: 0.7 });
const bass = (from: number, seconds: number): Float32Array =>
  tone({ from, seconds, wave: BASS_WAVE, attack: 0.004, decay: 3 });
const BASS_WAVE: Wave = (phase) => triangle(phase) * 0.8 + saw(phase) * 0.25;
const keys = (from: number, seconds: number): Float32Array =>
  tone({ from, seconds, wave: triangle, attack: 0.01, decay: 3 });

const BRUSH = noise({ from: 0.95, seconds: 0.05, decay: 5 });
const SNAP = noise({ from: 0.55, to: 0.3, seconds: 0.09, decay: 7 });
const KICK = tone({ from: 110, to: 45, seconds: 0.16, wave: sine, decay: 4 });

/** The whole track, left and right; its end leads back to its beginning. */
export function composeMusic(): [Float32Array, Float32Array] {
  const length = Math.round(BARS * 4 * BEAT * RATE);
  const left = new Float32Array(length);
  const right = new Float32Array(length);
  /** `side` goes from -1, all left, to 1, all right. */
  const play = (sound: Float32Array, eighth: number, volume: number, side = 0): void => {
    const at = timeOf(eighth);
    lay(left, sound, at, volume * (1 - Math.max(0, side)));
    lay(right, sound, at, volume * (1 + Math.min(0, side)));
    // What rings on over the end belongs to the beginning of the next round.
    const over = Math.round(at * RATE) + sound.length - length;
    if (over > 0) {
      const rest = sound.subarray(sound.length - over);
      lay(left, rest, 0, volume * (1 - Math.max(0, side)));
      lay(right, rest, 0, volume * (1 + Math.min(0, side)));
    }
  };

  HARMONY.forEach((name, bar) => {
    const [root, fifth, chord] = CHORDS[name]!;
    const first = bar * 8;
    const isBright = bar >= 16;
    const walk = [root, root, fifth, root, root, fifth, root, fifth];
    walk.forEach((note, step) => {
      if (!isBright && step % 2 === 1 && step !== 5) return;
      play(bass(pitchOf(note), isBright ? 0.2 : 0.3), first + step, 0.5);
    });
    for (const step of isBright ? [1, 3, 4, 7] : [3, 6]) {
      for (const note of chord.split(' ')) play(keys(pitchOf(note), 0.16), first + step, 0.1, -0.5);
    }
    for (let step = 0; step < 8; step++) {
      if (isBright || step % 2 === 0 || step % 4 === 3) play(BRUSH, first + step, 0.07, 0.5);
    }
    play(SNAP, first + 2, 0.3, 0.3);
    play(SNAP, first + 6, 0.3, 0.3);
    play(KICK, first, 0.5);
    if (isBright) play(KICK, first + 4, 0.5);
  });

  let eighth = 0;
  for (let index = 0; index < TUNE.length; index += 2) {
    const note = TUNE[index]!;
    const eighths = Number(TUNE[index + 1]);
    if (note !== '-') {
      const seconds = timeOf(eighth + eighths) - timeOf(eighth);
      const pitch = pitchOf(note);
      if (eighth < 16 * 8) play(vibraphone(pitch, seconds), eighth, 0.3, 0.2);
      else {
        play(horn(pitch, seconds * 0.92), eighth, 0.22, 0.15);
        if (eighth >= 24 * 8) play(vibraphone(pitch * 2, seconds), eighth, 0.1, -0.3);
      }
    }
    eighth += eighths;
  }
  return [left, right];
}
