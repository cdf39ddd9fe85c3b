// Makes the sound files beside it anew: `node web/minigame/media/make-sounds.ts`. It needs
// `oggenc` (Debian's vorbis-tools).
import { execFileSync } from 'node:child_process';
import { join } from 'node:path';
import { composeMusic } from './music.ts';
import { SOUNDS } from './sounds.ts';
import { toWave } from './synthesis.ts';

/**
 * The wave goes in through standard input, which the final dash stands for. The fixed serial keeps
 * a rerun from changing the file; a failing `oggenc` throws and ends the run.
 */
function encode(name: string, wave: Buffer, quality: number): void {
  const file = join(import.meta.dirname, `${name}.ogg`);
  const options = ['--quiet', '--serial', '1', '--quality', `${quality}`, '--output', file, '-'];
  execFileSync('oggenc', options, { input: wave });
}

for (const [name, { samples, level }] of Object.entries(SOUNDS)) {
  encode(name, toWave([samples], level), 3);
}
// The `battle_` prefix makes the build list it as music.
encode('battle_night-shift', toWave(composeMusic(), 0.8), 1);
