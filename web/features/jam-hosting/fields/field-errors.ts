import { errorTexts } from '@ui-kit/field/error-texts';

/** What is wrong with a field of a jam. */
export const errorOf = errorTexts({
  required: $localize`:@@jam-hosting.error.required:This can't be empty`,
  maxlength: $localize`:@@jam-hosting.error.long:This is too long`,
  maxChips: $localize`:@@jam-hosting.error.chips:At most 30`,
  kebabCase: $localize`:@@jam-hosting.error.url:Use only letters without accents, digits and hyphens`,
  naturalNumberError: $localize`:@@jam-hosting.error.number:Enter a whole number from 1 to 100`,
  pattern: $localize`:@@jam-hosting.error.number:Enter a whole number from 1 to 100`,
  max: $localize`:@@jam-hosting.error.number:Enter a whole number from 1 to 100`,
});
