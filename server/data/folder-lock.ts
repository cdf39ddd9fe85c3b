import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';

/**
 * Keeps other servers out of the data folder: at its start, one would clear away what people are
 * sending to this one. The system lifts the lock when the process ends, however it does.
 */
export function lockFolder(folder: string): { close(): void } {
  const lock = new DatabaseSync(join(folder, 'running.lock'));
  try {
    lock.exec('PRAGMA journal_mode = MEMORY; BEGIN EXCLUSIVE');
  } catch (error) {
    lock.close();
    const isTaken = error instanceof Error && error.message === 'database is locked';
    throw isTaken ? new Error(`A server is running already on the data folder ${folder}`) : error;
  }
  return lock;
}
