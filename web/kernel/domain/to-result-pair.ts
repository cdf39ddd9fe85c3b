export type ResultPair<T> =
  readonly [result: T, error: undefined] | readonly [result: undefined, error: Error];

/** Waits for an outcome and never fails itself, so that a failure can be looked at first. */
export async function toResultPair<T>(outcome: Promise<T>): Promise<ResultPair<T>> {
  try {
    return [await outcome, undefined];
  } catch (error) {
    return [undefined, error as Error];
  }
}
