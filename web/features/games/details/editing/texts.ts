/*
 * Holds the wording for editing a game: button labels, the notice of success and the notices for
 * refused values. Each notice is a pair of title and text that GameEditor spreads into the
 * arguments of a toast. The ids after @@ tie the texts to their translations, so changing one cuts
 * that tie. The texts are evaluated as the module loads, so translations supplied at run time have
 * to be there before it.
 */
import { SUCCESS } from '@kernel/toasts/toast.service';
import type { DraftField } from './game-draft';

/**
 * Cover and icon have a form but no draft: GameEditor.toggle opens and closes them without copying
 * a stored value. A new member needs an entry in EDIT_LABELS, whereas INVALID may go without one.
 */
export type EditedField = DraftField | 'cover' | 'favicon';

/** Names of the buttons that open the forms. */
export const EDIT_LABELS: Readonly<Record<EditedField, string>> = {
  title: $localize`:@@games.edit.title:Edit the title`,
  shortDescription: $localize`:@@games.edit.shortDescription:Edit the short description`,
  description: $localize`:@@games.edit.description:Edit the description`,
  genre: $localize`:@@games.edit.genre:Edit the genres`,
  technologies: $localize`:@@games.edit.technologies:Edit engine and technologies`,
  requirements: $localize`:@@games.edit.requirements:Edit the requirements`,
  teamSize: $localize`:@@games.edit.teamSize:Edit the size of the team`,
  visibility: $localize`:@@games.edit.visibility:Edit the visibility`,
  cover: $localize`:@@games.edit.cover:Edit the cover`,
  favicon: $localize`:@@games.edit.favicon:Edit the icon`,
};

/**
 * The order matters, since the pair is spread into positional arguments.
 */
type Message = readonly [title: string, text: string];

export const UPDATED: Message = [SUCCESS, $localize`:@@games.edit.updated:Updated correctly`];

/** What is said when the server refuses the value of a field. */
export const INVALID: Readonly<Partial<Record<EditedField, Message>>> = {
  title: [
    $localize`:@@games.invalid.title:Invalid title`,
    $localize`:@@games.invalid.title.text:The title you tried to save is not valid`,
  ],
  shortDescription: [
    $localize`:@@games.invalid.shortDescription:Invalid short description`,
    $localize`:@@games.invalid.shortDescription.text:The short description you tried to save is not valid`,
  ],
  description: [
    $localize`:@@games.invalid.description:Invalid description`,
    $localize`:@@games.invalid.description.text:The description you tried to save is not valid`,
  ],
  technologies: [
    $localize`:@@games.invalid.technologies:Invalid technologies`,
    $localize`:@@games.invalid.technologies.text:Only 8 technologies are allowed!`,
  ],
  requirements: [
    $localize`:@@games.invalid.requirements:Invalid requirements`,
    $localize`:@@games.invalid.requirements.text:The requirements you are trying to save are not valid, remember that storage is required`,
  ],
  teamSize: [
    $localize`:@@games.invalid.teamSize:Invalid Team Size`,
    $localize`:@@games.invalid.teamSize.text:Value must be a natural number`,
  ],
  visibility: [
    $localize`:@@games.invalid.visibility:Invalid visibility`,
    $localize`:@@games.invalid.visibility.text:Visibility property must be 0 or 1`,
  ],
  favicon: [
    $localize`:@@games.invalid.favicon:Invalid favicon`,
    $localize`:@@games.invalid.favicon.text:Check favicon size and extension, only png, ico and jpg allowed`,
  ],
};

/**
 * Stands apart from INVALID because GameEditor.explain picks it by the class of the error, before
 * it looks at the field. Genre has no entry in either place, so its errors reach the general
 * failure toast.
 */
export const INVALID_COVER: Message = [
  $localize`:@@games.invalid.cover:Invalid cover`,
  $localize`:@@games.invalid.cover.text:The image you uploaded is not valid, check the format or the size`,
];
