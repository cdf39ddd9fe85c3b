/*
 * Supplies validators for the forms of a game and the texts for the errors they raise. The two
 * meet in the error's key: sizeValidator(5) answers a text of six characters with tooLarge, and
 * errorOf holds the message under that key. A validator with a new key therefore needs an entry
 * there too.
 */
import { type ValidatorFn, Validators } from '@angular/forms';
import { naturalNumberValidator } from '@kernel/forms/control-validators';
import { videoOf } from '@kernel/games/video-link';
import { errorTexts } from '@ui-kit/field/error-texts';

/** What is wrong with a control of a game, told beside it: the server would refuse it. */
export const errorOf = errorTexts({
  required: $localize`:@@publishing.error.required:This can't be empty`,
  // The limit comes from the error itself, so one entry serves controls of different lengths.
  maxlength: ({ requiredLength }) =>
    $localize`:@@publishing.error.long:At most ${requiredLength}:count: characters`,
  kebabCase: $localize`:@@publishing.error.address:Use only letters without accents, digits and hyphens`,
  naturalNumberError: $localize`:@@publishing.error.team:Enter a whole number from 1 to 10000`,
  pattern: $localize`:@@publishing.error.team:Enter a whole number from 1 to 10000`,
  max: $localize`:@@publishing.error.team:Enter a whole number from 1 to 10000`,
  screenResolutionError: $localize`:@@publishing.error.resolution:Write it as in 1200x400`,
  tooLarge: $localize`:@@publishing.error.large:This is too large: use fewer or smaller pictures`,
  noVideo: $localize`:@@publishing.error.video:This is no link to a YouTube video`,
});

/**
 * 12a fails the pattern and 10001 the maximum, and both get the same message. These two checks let
 * an empty value pass.
 */
export const teamSizeValidators = [
  naturalNumberValidator,
  Validators.pattern(/^\d*$/),
  Validators.max(10_000),
];

/** For HTML, in which pictures count by the thousand. */
export const sizeValidator =
  (max: number): ValidatorFn =>
  ({ value }) =>
    String(value ?? '').length > max ? { tooLarge: true } : null;

/**
 * An empty value passes, so the link stays optional unless the control is also required.
 */
export const videoValidator: ValidatorFn = ({ value }) =>
  !value || videoOf(String(value)) ? null : { noVideo: true };
