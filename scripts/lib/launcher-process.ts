/*
 * Measures time and memory of the launcher's work in a fresh process. The module plays both parts:
 * `measureTask` forks this same module with a variable set, and the block at the end runs only
 * where that variable is present. The task's name and arguments go over as one message, and its
 * cost comes back as another.
 */
import { fork } from 'node:child_process';
import { once } from 'node:events';
import { ArchiveDownload } from '../../app/downloads/archive-download.ts';
import { unpack } from '../../app/downloads/unpack.ts';

const IS_CHILD = 'QUORVEL_LAUNCHER_PROCESS';
const PART = 10 * 1024 * 1024;

const tasks = {
  async download(source: string, file: string, size: number): Promise<void> {
    // Both ends are inclusive: 25 MiB give 0 to 10485759, 10485760 to 20971519 and 20971520 to
    // 26214399.
    const ranges = Array.from({ length: Math.ceil(size / PART) }, (_, index) => ({
      start: index * PART,
      end: Math.min((index + 1) * PART, size) - 1,
    }));
    const { signal } = new AbortController();
    const ignore = () => undefined;
    const hooks = { onProgress: ignore, onVersion: ignore, onWaiting: ignore };
    await new ArchiveDownload({ source, file, position: 0, ranges, signal, ...hooks }).run();
  },
  unpack,
};

type Tasks = typeof tasks;
type Name = keyof Tasks;

export interface Cost {
  readonly milliseconds: number;
  /** Bytes that the process needed on top of what it had before. */
  readonly memory: number;
}

/** Does what the launcher does, in a process that has done nothing else. */
export async function measureTask<Task extends Name>(
  name: Task,
  ...args: Parameters<Tasks[Task]>
): Promise<Cost> {
  const child = fork(import.meta.filename, { env: { ...process.env, [IS_CHILD]: 'true' } });
  child.send([name, args]);
  const [cost] = (await Promise.race([once(child, 'message'), once(child, 'exit')])) as [Cost];
  if (typeof cost !== 'object') throw new Error(`The launcher's part "${name}" has failed`);
  return cost;
}

if (process.env[IS_CHILD]) {
  const [[name, args]] = (await once(process, 'message')) as [[Name, unknown[]]];
  const before = process.memoryUsage.rss();
  let peak = before;
  // Memory is sampled every 10 ms, so a shorter peak between two samples does not show.
  const watch = setInterval(() => (peak = Math.max(peak, process.memoryUsage.rss())), 10);
  const start = performance.now();
  await (tasks[name] as (...args: unknown[]) => Promise<void>)(...args);
  const milliseconds = performance.now() - start;
  clearInterval(watch);
  process.send!({ milliseconds, memory: peak - before } satisfies Cost);
  process.disconnect();
}
