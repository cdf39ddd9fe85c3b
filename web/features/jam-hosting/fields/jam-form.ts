import { Injectable } from '@angular/core';
import { type AbstractControl, FormControl, type ValidatorFn, Validators } from '@angular/forms';
import {
  addressValidator,
  maxChipsValidator,
  naturalNumberValidator,
  notBlankValidator,
} from '@kernel/forms/control-validators';
import { requiredIfFirstValueValidator } from '@kernel/forms/group-validators';
import { RecordForm, type ValuesOf } from '@kernel/forms/record-form';
import type { JamField } from '@kernel/jams/jam-fields';
import type { Jam } from '@kernel/records/jam';
import { PictureChoice } from '@ui-kit/forms/picture-choice';
import { QuestionList } from './question-list';

/** The choice of no earlier jam that this one continues. */
export const NO_EDITION = 'no';

const MAX_PICTURE_SIZE = 4 * 1024 * 1024 - 1;
const MAX_CHIPS = 30;

const field = <Value>(value: Value, ...validators: ValidatorFn[]) =>
  new FormControl(value, { nonNullable: true, validators });

/** Pictures are no controls, and the time zone is that of the browser. */
type Control = Exclude<JamField, keyof JamPictures | 'timeZone'> | 'invitationCode';

const controls = () =>
  ({
    name: field('', Validators.required, notBlankValidator, Validators.maxLength(120)),
    description: field('', Validators.required, notBlankValidator, Validators.maxLength(200)),
    startDate: field<Date | null>(null),
    endDate: field<Date | null>(null),
    editionOf: field<number | typeof NO_EDITION>(NO_EDITION),

    url: field('', Validators.required, addressValidator),
    text: field('', Validators.required),
    primaryColor: field('#0d0d0f', Validators.required),
    secondaryColor: field('#0d6a97', Validators.required),
    tags: field<string[]>([], maxChipsValidator(MAX_CHIPS)),
    customFields: new QuestionList(),

    votingType: field<Jam['votingType']>('rating'),
    votingScope: field<Jam['votingScope']>('participants'),
    votingStart: field<Date | null>(null),
    votingEnd: field<Date | null>(null),
    votingCategories: field(['Art', 'Gameplay', 'Sound'], maxChipsValidator(MAX_CHIPS)),
    hiddenVotes: field(true),
    maxWinners: field<number | string>(
      1,
      Validators.required,
      naturalNumberValidator,
      Validators.pattern(/^\d+$/),
      Validators.max(100),
    ),

    isPrivate: field(false),
    automaticFinish: field(true),
    invitationCode: field(''),
  }) satisfies Record<Control, AbstractControl>;

export type JamValues = ValuesOf<ReturnType<typeof controls>>;

export type JamPictures = Partial<Record<'banner' | 'icon' | 'winnerTrophyImage', File>>;

/** All that a host decides about a jam. It lives as long as the page, while parts of it come and go. */
@Injectable()
export class JamForm extends RecordForm<ReturnType<typeof controls>> {
  readonly pictures = {
    banner: new PictureChoice(MAX_PICTURE_SIZE),
    icon: new PictureChoice(MAX_PICTURE_SIZE),
    winnerTrophyImage: new PictureChoice(MAX_PICTURE_SIZE),
  };

  constructor() {
    super(controls(), requiredIfFirstValueValidator('votingType', 'votingCategories', 'rating'));
  }

  /** The chosen files, without those that are too large. */
  chosenPictures(): JamPictures {
    const chosen = Object.entries(this.pictures).filter(
      ([, { file, isInvalid }]) => file() && !isInvalid(),
    );
    return Object.fromEntries(chosen.map(([name, { file }]) => [name, file()!]));
  }

  /** Files that have been sent are stored now; others may have been chosen since. */
  settlePictures(sent: JamPictures): void {
    for (const [name, { file }] of Object.entries(this.pictures)) {
      if (file() === sent[name as keyof JamPictures]) file.set(undefined);
    }
  }
}
