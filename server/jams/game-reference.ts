/** How pages name a game: the numbers of published games and of those in waiting overlap. */
export interface GameReference {
  readonly gameId: number;
  readonly isPendingGame: boolean;
}

/** The column of `jamSubmissions` that holds the game's number. */
export const referenceColumn = ({ isPendingGame }: GameReference) =>
  isPendingGame ? 'pendingGameId' : 'gameId';
