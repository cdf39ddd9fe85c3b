/*
 * Turns the state of form controls into lists of tasks, each a pair of a condition and the text
 * that says what to do. Nothing is validated here: a function reads errors that validators have
 * already put on its control, or just `invalid` where one text covers each way to fail. Conditions
 * are worked out at the moment of the call, so a list has to be built again once the control has
 * changed.
 */
import type { AbstractControl } from '@angular/forms';
import type { Tasks } from '@ui-kit/wizard/tasks';

/**
 * Matches the key a validator uses for its error. A key that no validator sets gives false without
 * a warning, and the task stays away.
 */
const has = (control: AbstractControl, error: string) => control.hasError(error);

/**
 * Evaluated when the module loads, unlike the texts inside `TASKS`, which are looked up at each
 * call.
 */
export const CHOOSE_SMALLER_COVER = $localize`:@@publishing.upload.todo.largeCover:Select a cover under 4MB`;
export const CHOOSE_ADDRESS = $localize`:@@publishing.upload.todo.usedAddress:Choose another custom URL`;

/** What is to be done about the controls that a new game and an approved one both have. */
export const TASKS = {
  // The 60 is only wording; the limit itself comes from the control's validator, so change both
  // together.
  title: (title) => [
    [has(title, 'required'), $localize`:@@publishing.upload.todo.title:Write the title`],
    [
      has(title, 'maxlength'),
      $localize`:@@publishing.upload.todo.longTitle:Shorten the title to 60 characters`,
    ],
  ],
  shortDescription: (text) => [
    [has(text, 'required'), $localize`:@@publishing.upload.todo.short:Write the short description`],
    [
      has(text, 'maxlength'),
      $localize`:@@publishing.upload.todo.longShort:Shorten the short description to 320 characters`,
    ],
  ],
  // A disabled control is not `invalid` in Angular, so it yields no task here.
  genres: (genres) => [[genres.invalid, $localize`:@@publishing.upload.todo.genre:Pick a genre`]],
  requirements: (requirements) => [
    [
      requirements.invalid,
      $localize`:@@publishing.upload.todo.storage:Say how much storage the game needs`,
    ],
  ],
  description: (text) => [
    [
      has(text, 'required'),
      $localize`:@@publishing.upload.todo.description:Write the full description`,
    ],
    [
      has(text, 'tooLarge'),
      $localize`:@@publishing.upload.todo.largeDescription:Use fewer or smaller pictures in the full description`,
    ],
  ],
  urlIdentifier: (address) => [
    [
      has(address, 'kebabCase'),
      $localize`:@@publishing.upload.todo.address:Use only letters without accents, digits and hyphens in the custom URL`,
    ],
  ],
  // Reads the keys of `madeWithValidator`, where `required` is about the technologies alone. With
  // no engine and no technology the first two tasks apply at once.
  madeWith: (madeWith) => [
    [has(madeWith, 'engine'), $localize`:@@publishing.upload.todo.engine:Name the engine`],
    [has(madeWith, 'required'), $localize`:@@publishing.upload.todo.technology:Name a technology`],
    [
      has(madeWith, 'maxChips'),
      $localize`:@@publishing.upload.todo.technologies:Keep 8 technologies at most`,
    ],
  ],
  teamSize: (teamSize) => [
    [
      teamSize.invalid,
      $localize`:@@publishing.upload.todo.team:Give the team size as a whole number up to 10000, or leave it empty`,
    ],
  ],
  htmlResolution: (resolution) => [
    [
      resolution.invalid,
      $localize`:@@publishing.upload.todo.resolution:Write the resolution as in 1200x400`,
    ],
  ],
} satisfies Record<string, (control: AbstractControl) => Tasks>;
