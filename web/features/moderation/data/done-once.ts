/**
 * For steps that end in notifying somebody: what has worked isn't done again for the same `key` when
 * a later step fails and all is tried once more.
 */
export function doneOnce(): (key: string, step: () => Promise<void>) => Promise<void> {
  const done = new Set<string>();
  return async (key, step) => {
    if (done.has(key)) return;
    await step();
    done.add(key);
  };
}
