import type { AbstractControl } from '@angular/forms';

/** What an error says about itself, such as the length that a text may have. */
type Details = Readonly<Record<string, unknown>>;

/**
 * Makes a page's way to say what is wrong with one of its controls, in a text for each kind of
 * error. A control that the user has not edited yet has nothing wrong.
 */
export function errorTexts(
  texts: Readonly<Record<string, string | ((details: Details) => string)>>,
): (control: AbstractControl) => string | undefined {
  return ({ dirty, errors }) => {
    const [kind] = Object.keys(errors ?? {});
    const text = dirty && kind ? texts[kind] : undefined;
    return typeof text === 'function' ? text(errors![kind!]) : text;
  };
}
