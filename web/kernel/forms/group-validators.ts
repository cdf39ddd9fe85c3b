import type { ValidatorFn } from '@angular/forms';

/** A group's rule over the values of the named controls, which gives the error `key`. */
function rule(
  key: string,
  names: readonly string[],
  isValid: (...values: readonly unknown[]) => boolean,
): ValidatorFn {
  return (group) =>
    isValid(...names.map((name) => group.get(name)?.value)) ? null : { [key]: true };
}

export function passwordMatchValidator(first: string, second: string): ValidatorFn {
  return rule('passwordMatch', [first, second], (a, b) => a === b);
}

export function mustBeDifferentValidator(first: string, second: string): ValidatorFn {
  return rule('mustBeDifferent', [first, second], (a, b) => a !== b);
}

/** Of two dates, either of which may be missing. */
export function endAfterStartValidator(start: string, end: string): ValidatorFn {
  return rule('endAfterStart', [start, end], (a, b) => !a || !b || (a as Date) < (b as Date));
}

export function atLeastOneRequiredValidator(names: readonly string[]): ValidatorFn {
  return rule('atLeastOneRequired', names, (...values) => values.some(Boolean));
}

export function requiredIfFirstExistsValidator(first: string, second: string): ValidatorFn {
  return rule('requiredIfFirstExists', [first, second], (a, b) => !a || !!b);
}

/** While the first control holds `value`, the second must hold a text or a list with content. */
export function requiredIfFirstValueValidator(
  first: string,
  second: string,
  value: unknown,
): ValidatorFn {
  return rule(
    'requiredIfFirstValue',
    [first, second],
    (a, b) => a !== value || !!(b as { length?: number } | null | undefined)?.length,
  );
}
