/*
 * Keeps the custom questions of a jam as a form array with one group for each question. Both ways
 * of filling it with given questions empty the array and build its groups anew, so its length
 * follows the data.
 */
import { FormArray, FormControl, FormGroup } from '@angular/forms';
import type { JamCustomField } from '@kernel/records/jam-custom-field';

type Question = Partial<JamCustomField>;

const questionForm = ({ name = '', type = 'input', options = [] }: Question) =>
  new FormGroup({
    name: new FormControl(name, { nonNullable: true }),
    type: new FormControl(type, { nonNullable: true }),
    options: new FormControl(options, { nonNullable: true }),
  });

/** The questions that a jam asks of each submission. Whatever fills the list decides their number. */
export class QuestionList extends FormArray<ReturnType<typeof questionForm>> {
  declare readonly value: JamCustomField[];

  constructor() {
    super([]);
  }

  addCustomField(question: Question = {}): void {
    this.push(questionForm(question));
  }

  deleteCustomField(index: number): void {
    this.removeAt(index);
  }

  override reset(questions: readonly Question[] = []): void {
    this.clear();
    for (const question of questions) this.addCustomField(question);
  }

  /**
   * A form array's own patchValue fills the groups that exist and ignores any surplus; this one
   * replaces the whole list.
   */
  override patchValue(questions: readonly Question[]): void {
    this.reset(questions);
  }
}
