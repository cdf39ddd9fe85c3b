/**
 * `true satisfies NoneLeft<Forgotten>` compiles as long as nothing is forgotten; else the error names
 * what is.
 */
export type NoneLeft<Forgotten extends string> = [Forgotten] extends [never]
  ? true
  : `${Forgotten} is forgotten`;
