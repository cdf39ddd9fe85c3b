/** Marks a branch that a closed set of cases never reaches. */
export function assertNever(value: never): never {
  throw new Error(`Didn't expect to get here, but it did: ${JSON.stringify(value)}`);
}
