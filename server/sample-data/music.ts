const RATE = 44_100;
const CHANNELS = 2;
const CHORD_SECONDS = 2;

interface Piece {
  /** Chords as notes, in half tones from the A below middle C. */
  readonly chords: readonly (readonly number[])[];
  /** How much of the sound comes from bells, and how much from dust and wind. */
  readonly bells: number;
  readonly noise: number;
}

/** The station's records, by the names of their files. */
export const RECORDS = {
  embers: {
    chords: [
      [-12, 3, 7, 10],
      [-16, 0, 3, 8],
      [-9, -2, 3, 7],
      [-14, -2, 2, 5],
    ],
    bells: 0.2,
    noise: 0.03,
  },
  aurora: {
    chords: [
      [-12, 4, 7, 14],
      [-8, 4, 11, 16],
      [-5, 2, 7, 11],
      [-10, 2, 6, 9],
    ],
    bells: 0.9,
    noise: 0.01,
  },
  static: {
    chords: [
      [-24, -11, 1],
      [-23, -12, 6],
      [-24, -6, 0],
      [-25, -13, 5],
    ],
    bells: 0.35,
    noise: 0.12,
  },
} satisfies Record<string, Piece>;

const pitch = (note: number) => (2 * Math.PI * 220 * 2 ** (note / 12)) / RATE;

/** Plays the chords once, in samples from -1 to 1 for the left and the right ear in turn. */
function play({ chords, bells, noise }: Piece): Float32Array {
  const length = CHORD_SECONDS * RATE;
  const sound = new Float32Array(chords.length * length * CHANNELS);
  let wind = 0;
  for (const [index, notes] of chords.entries()) {
    for (let step = 0; step < length; step++) {
      const swell = Math.sin((Math.PI * step) / length);
      const at = (index * length + step) * CHANNELS;
      wind += (Math.random() * 2 - 1 - wind) * 0.08;
      let left = wind * noise * 3;
      let right = left;
      for (const [voice, note] of notes.entries()) {
        const turn = pitch(note) * step;
        const ringing = (step + voice * 9_000) % 22_050;
        const bell = Math.sin(turn * 4) * Math.exp(-ringing / 5_000) * bells;
        left += (Math.sin(turn) * swell + bell * swell) * 0.14;
        right += (Math.sin(turn * 1.003) * swell + bell * swell) * 0.14;
      }
      sound[at] = left;
      sound[at + 1] = right;
    }
  }
  return sound;
}

/** A WAV file that repeats the piece. */
export function press(piece: Piece, times: number): Buffer {
  const sound = play(piece);
  const round = Buffer.alloc(sound.length * 2);
  const samples = new Int16Array(round.buffer, round.byteOffset, sound.length);
  for (let index = 0; index < sound.length; index++) {
    samples[index] = Math.max(-1, Math.min(1, sound[index]!)) * 32_000;
  }
  const size = round.length * times;
  const header = Buffer.alloc(44);
  header.write('RIFF', 0);
  header.writeUInt32LE(36 + size, 4);
  header.write('WAVEfmt ', 8);
  header.writeUInt32LE(16, 16);
  header.writeUInt16LE(1, 20);
  header.writeUInt16LE(CHANNELS, 22);
  header.writeUInt32LE(RATE, 24);
  header.writeUInt32LE(RATE * CHANNELS * 2, 28);
  header.writeUInt16LE(CHANNELS * 2, 32);
  header.writeUInt16LE(16, 34);
  header.write('data', 36);
  header.writeUInt32LE(size, 40);
  return Buffer.concat([header, ...Array<Buffer>(times).fill(round)]);
}
