import type { Database } from '../data/database.ts';
import type { CustomField } from './jam.ts';
import { placesBefore } from './places.ts';

type Answer = string | boolean[] | null;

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
