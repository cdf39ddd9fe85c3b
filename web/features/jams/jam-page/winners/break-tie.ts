import type { JamSubmission, JamWinners } from '@kernel/records/jam';

const isSameGame =
  ({ id, isPendingGame = false }: JamSubmission) =>
  (other: JamSubmission) =>
    other.id === id && (other.isPendingGame ?? false) === isPendingGame;

/**
 * Gives a tied game its place for itself; the others move down, and out where the jam has no more
 * winners. Nothing when there is no such tie.
 */
export function breakTie(
  places: JamWinners,
  game: JamSubmission,
  maxWinners: number,
): JamWinners | undefined {
  const isChosen = isSameGame(game);
  const index = places.findIndex((tied) => tied.length > 1 && tied.some(isChosen));
  if (index < 0) return undefined;
  const others = places[index]!.filter((tied) => !isChosen(tied));
  return places.toSpliced(index, 1, [game], others).slice(0, Math.max(places.length, maxWinners));
}

export const areSamePlaces = (one: JamWinners, other: JamWinners): boolean =>
  one.length === other.length &&
  one.every(
    (games, place) =>
      games.length === other[place]!.length &&
      games.every((game) => other[place]!.some(isSameGame(game))),
  );
