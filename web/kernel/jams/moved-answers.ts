// Imports nothing, so that the platform server reads it too.

interface Named {
  readonly name: string;
  readonly type?: string;
}

interface Question extends Named {
  readonly options: readonly string[];
}

/** The answer to a question: a text, or a flag for each option. */
export type JamAnswer = string | readonly boolean[];

/**
 * What people have answered or rated is kept by its place in a list that hosts may change. For each
 * entry of the new list, the place that it had before, or -1 when it is new.
 */
export function placesBefore(before: readonly Named[], after: readonly Named[]): number[] {
  const free = new Set(before.keys());
  const take = (place: number) => (free.delete(place) ? place : -1);
  const isSame =
    ({ name, type }: Named) =>
    (other: Named, place: number) =>
      free.has(place) && other.name === name && other.type === type;
  const places = after.map((entry) => take(before.findIndex(isSame(entry))));
  // What is still where it was has only got other words.
  return places.map((place, index) =>
    place < 0 && before[index]?.type === after[index]!.type ? take(index) : place,
  );
}

/**
 * The answers to a jam's questions, each where its question went when hosts have changed them, and
 * ticks where their options went; null for a new question.
 */
export function movedAnswers(
  answers: readonly (JamAnswer | null)[],
  before: readonly Question[],
  after: readonly Question[],
): (JamAnswer | null)[] {
  const places = placesBefore(before, after);
  return after.map(({ options }, index) => {
    const place = places[index]!;
    const answer = answers[place] ?? null;
    if (answer === null || typeof answer === 'string') return answer;
    const optionsBefore = before[place]!.options;
    return options.map((option, tick) => {
      const tickBefore = optionsBefore.indexOf(option);
      // An option that has only got other words keeps its tick too.
      const isReworded = tickBefore < 0 && !options.includes(optionsBefore[tick] ?? option);
      return answer[isReworded ? tick : tickBefore] === true;
    });
  });
}
