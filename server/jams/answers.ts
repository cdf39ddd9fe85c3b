import { movedAnswers } from '../../web/kernel/jams/moved-answers.ts';
import type { Database } from '../data/database.ts';
import type { CustomField } from './jam.ts';

/** When hosts change the questions, each answer goes where its question went. Part of a transaction. */
export function moveAnswers(
  database: Database,
  jamId: number,
  before: readonly CustomField[],
  after: readonly CustomField[],
): void {
  const submissions = database.all<{ id: number; answers: string }>(
    'SELECT id, answers FROM jamSubmissions WHERE jamId = ?',
    jamId,
  );
  for (const { id, answers } of submissions) {
    const moved = JSON.stringify(movedAnswers(JSON.parse(answers), before, after));
    if (moved !== answers) {
      database.run('UPDATE jamSubmissions SET answers = ? WHERE id = ?', moved, id);
    }
  }
}
