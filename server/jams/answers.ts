import type { Database } from '../data/database.ts';
import type { CustomField } from './jam.ts';

type Answer = string | boolean[] | null;

/** For each question, the place that it had before, or -1 when it is new. */
function placesBefore(before: readonly CustomField[], after: readonly CustomField[]): number[] {
  const free = new Set(before.keys());
  const take = (place: number) => (free.delete(place) ? place : -1);
  const isSame =
    ({ name, type }: CustomField) =>
    (other: CustomField, place: number) =>
      free.has(place) && other.name === name && other.type === type;
  const places = after.map((question) => take(before.findIndex(isSame(question))));
  // What is still where it was has only got other words.
  return places.map((place, index) =>
    place < 0 && before[index]?.type === after[index]!.type ? take(index) : place,
  );
}

/**
 * Answers are kept by the place of their question, and ticks by that of their option: when hosts
 * change the questions, each answer goes where its question went. Part of a transaction.
 */
export function moveAnswers(
  database: Database,
  jamId: number,
  before: readonly CustomField[],
  after: readonly CustomField[],
): void {
  const places = placesBefore(before, after);
  const move = (answers: readonly Answer[]) =>
    after.map(({ options }, index): Answer => {
      const place = places[index]!;
      const answer = answers[place] ?? null;
      if (!Array.isArray(answer)) return answer;
      const optionsBefore = before[place]!.options;
      return options.map((option, tick) => {
        const tickBefore = optionsBefore.indexOf(option);
        // An option that has only got other words keeps its tick too.
        const isReworded = tickBefore < 0 && !options.includes(optionsBefore[tick] ?? option);
        return answer[isReworded ? tick : tickBefore] === true;
      });
    });
  const submissions = database.all<{ id: number; answers: string }>(
    'SELECT id, answers FROM jamSubmissions WHERE jamId = ?',
    jamId,
  );
  for (const { id, answers } of submissions) {
    const moved = JSON.stringify(move(JSON.parse(answers) as Answer[]));
    if (moved !== answers) {
      database.run('UPDATE jamSubmissions SET answers = ? WHERE id = ?', moved, id);
    }
  }
}
