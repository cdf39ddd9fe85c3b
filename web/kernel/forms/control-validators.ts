import type { ValidatorFn } from '@angular/forms';
import type { ValidationError } from '@angular/forms/signals';
import { EMAIL } from '@kernel/domain/email';
import { toKebabCase } from './to-kebab-case';
import { toSite } from './to-site';

const KEBAB_CASE = /^[a-z0-9]+(-[a-z0-9]+)*$/;
const RESOLUTION = /^\d{2,4}x\d{2,4}$/;

/** A control's rule that gives the error `key`; a control without a value passes. */
function rule(key: string, isValid: (value: unknown) => boolean): ValidatorFn {
  return ({ value }) => (value == null || value === '' || isValid(value) ? null : { [key]: true });
}

/** Refuses what the back end refuses as an address for mails. */
export const emailValidator = rule('email', (value) => EMAIL.test(String(value).trim()));

/** A text of blanks is none; for signal forms, as a `pattern`. */
export const NOT_BLANK = /\S/;

export const notBlankValidator: ValidatorFn = ({ value }) =>
  value && !NOT_BLANK.test(String(value)) ? { required: true } : null;

export const kebabCaseValidator = rule('kebabCase', (value) => KEBAB_CASE.test(String(value)));

/** For an address that is sent in kebab case: blanks and capitals in it are no fault. */
export const addressValidator = rule('kebabCase', (value) =>
  KEBAB_CASE.test(toKebabCase(String(value))),
);

export const linkValidator = rule('link', (value) => toSite(String(value)) !== undefined);

export const naturalNumberValidator = rule('naturalNumberError', (value) => Number(value) >= 1);

/** Width, "x" and height, as in 1920x1080. */
export const screenResolutionValidator = rule('screenResolutionError', (value) =>
  RESOLUTION.test(String(value)),
);

export function maxChipsValidator(count: number): ValidatorFn {
  return rule('maxChips', (chips) => (chips as readonly unknown[]).length <= count);
}

/** The rule of `kebabCaseValidator` for a field of a signal form. */
export function kebabCaseSchemaValidator(value: string): ValidationError | undefined {
  if (value === '' || KEBAB_CASE.test(value)) return undefined;
  return {
    kind: 'kebab-case',
    message: $localize`:@@kernel.forms.kebabCase:Value is not kebab-case`,
  };
}
