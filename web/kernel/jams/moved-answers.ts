// Imports nothing, so that the platform server reads it too.

interface Question {
  readonly name: string;
  readonly type: string;
  readonly options: readonly string[];
}

/** The answer to a question: a text, or a flag for each option. */
export type JamAnswer = string | readonly boolean[];

/** A text stays one, whether it has a single line or several. */
const kindOf = ({ type }: Question) => (type === 'textarea' ? 'input' : type);

/** What tells that hosts have only changed a question, the surest sign first: names may repeat. */
const SIGNS: readonly ((one: Question, other: Question, isInPlace: boolean) => boolean)[] = [
  (one, other) => one.name === other.name && one.type === other.type,
  (one, other) => one.name === other.name,
  (one, other, isInPlace) => isInPlace && kindOf(one) === kindOf(other),
];

/** For each question of the new list, the place that it had before, or -1 when it is new. */
function placesBefore(before: readonly Question[], after: readonly Question[]): number[] {
  const free = new Set(before.keys());
  const places = after.map(() => -1);
  for (const isSame of SIGNS) {
    for (const [index, question] of after.entries()) {
      if (places[index]! >= 0) continue;
      places[index] = before.findIndex(
        (other, place) => free.has(place) && isSame(question, other, place === index),
      );
      free.delete(places[index]);
    }
  }
  return places;
}

/**
 * The answers to a jam's questions, each where its question went when hosts have changed them, and
 * ticks where their options went; null for a new question. A text stays whatever the question asks
 * for now, and ticks become one.
 */
export function movedAnswers(
  answers: readonly (JamAnswer | null)[],
  before: readonly Question[],
  after: readonly Question[],
): (JamAnswer | null)[] {
  const places = placesBefore(before, after);
  return after.map(({ options, type }, index) => {
    const place = places[index]!;
    const answer = answers[place] ?? null;
    if (answer === null || typeof answer === 'string') return answer;
    const optionsBefore = before[place]!.options;
    if (type !== 'check') return optionsBefore.filter((_, tick) => answer[tick]).join(', ');
    return options.map((option, tick) => {
      const tickBefore = optionsBefore.indexOf(option);
      // An option that has only got other words keeps its tick too.
      const isReworded = tickBefore < 0 && !options.includes(optionsBefore[tick] ?? option);
      return answer[isReworded ? tick : tickBefore] === true;
    });
  });
}
