/** What a game is made with. */
export interface MadeWith {
  /** Empty until the developer has named it. */
  readonly engine: string;
  readonly technologies: readonly string[];
}

export const NOTHING_NAMED: MadeWith = { engine: '', technologies: [] };
