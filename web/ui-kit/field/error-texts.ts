import type { AbstractControl } from '@angular/forms';

/**
 * Makes a page's way to say what is wrong with one of its controls, in a text for each kind of
 * error. A control that the user has not edited yet has nothing wrong.
 */
export function errorTexts(
  texts: Readonly<Record<string, string>>,
): (control: AbstractControl) => string | undefined {
  return ({ dirty, errors }) => {
    const [kind] = Object.keys(errors ?? {});
    return dirty && kind ? texts[kind] : undefined;
  };
}
