/*
 * Builds the form control for one custom field, filled with an earlier answer where that still
 * fits.
 */
import { FormArray, FormControl, Validators } from '@angular/forms';
import type { JamAnswer } from '@kernel/jams/moved-answers';
import type { JamCustomField } from '@kernel/records/jam-custom-field';

export type AnswerControl = FormControl<string> | FormArray<FormControl<boolean>>;

/** What is not among the options any more is no answer. */
export function answerControl(
  { type, options }: JamCustomField,
  answer?: JamAnswer | null,
): AnswerControl {
  // Boxes go by position: three options with the answer [true, false] give true, false, false.
  if (type === 'check') {
    return new FormArray(
      options.map((_, index) => new FormControl(answer?.[index] === true, { nonNullable: true })),
    );
  }
  // With the options A and B, a radio answer C becomes '', which the required validator rejects
  // until something is chosen. Other types keep any text.
  const isPossible = typeof answer === 'string' && (type !== 'radio' || options.includes(answer));
  return new FormControl(isPossible ? answer : '', {
    nonNullable: true,
    validators: [Validators.required],
  });
}
