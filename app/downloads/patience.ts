import { setTimeout as wait } from 'node:timers/promises';
import { failureOf } from './failure.ts';

const FIRST_PAUSE = 500;
const LONGEST_PAUSE = 5000;

export interface PatienceOptions {
  /** Ends the waiting. */
  readonly signal: AbortSignal;
  /** Called whenever the line turns out to be still broken. */
  onWaiting(): void;
}

/** Tries again whenever the line breaks, for as long as it takes until it is back. */
export async function untilConnected<Result>(
  attempt: () => Promise<Result>,
  { signal, onWaiting }: PatienceOptions,
): Promise<Result> {
  for (let pause = FIRST_PAUSE; ; pause = Math.min(pause * 2, LONGEST_PAUSE)) {
    const start = performance.now();
    try {
      return await attempt();
    } catch (error) {
      if (signal.aborted || failureOf(error) !== 'connection') throw error;
      if (performance.now() - start > LONGEST_PAUSE) pause = FIRST_PAUSE;
      if (pause === FIRST_PAUSE) console.error('The line is broken, trying again:', error);
      else onWaiting();
      await wait(pause, undefined, { signal });
    }
  }
}
