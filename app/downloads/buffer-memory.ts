import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';

const INTERVAL = 16 * 1024 * 1024;

setFlagsFromString('--expose-gc');
const collect = runInNewContext('gc') as (options: { type: 'minor' }) => void;
let used = 0;

/**
 * To be told of every buffer that the network brings. Buffers lie outside the heap that the collector
 * watches: left to itself it lets about 80 MB of used ones pile up, and each new one then comes from
 * memory that the processor has long forgotten, which makes a download cost half as much again.
 * Collecting the young ones takes a millisecond.
 */
export function countBuffer({ length }: Uint8Array): void {
  used += length;
  if (used < INTERVAL) return;
  used = 0;
  collect({ type: 'minor' });
}
