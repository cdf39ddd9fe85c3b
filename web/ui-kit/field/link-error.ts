import type { AbstractControl } from '@angular/forms';

/** What is wrong with a link, also with one that was stored before anybody checked it. */
export const linkError = (control: AbstractControl): string | undefined =>
  control.hasError('link') ? $localize`:@@ui-kit.field.noLink:This is not a link` : undefined;
