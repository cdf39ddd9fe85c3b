/*
 * Holds what a host enters: four groups of controls, a list of questions and the chosen pictures.
 * `controls` puts the same control instances under one flat set of names, through which JamDraft
 * reads and restores values without knowing the groups. Questions stay apart, as their number
 * varies, and pass in and out as plain records. The types at the end compare the names of the
 * fields with JamField while compiling.
 */
import { Injectable, inject } from '@angular/core';
import {
  type AbstractControl,
  type FormControl,
  NonNullableFormBuilder,
  Validators,
} from '@angular/forms';
import {
  addressValidator,
  naturalNumberValidator,
  notBlankValidator,
} from '@kernel/forms/control-validators';
import { requiredIfFirstValueValidator } from '@kernel/forms/group-validators';
import type { JamField } from '@kernel/jams/jam-fields';
import type { Jam } from '@kernel/records/jam';
import type { JamCustomField } from '@kernel/records/jam-custom-field';
import { PictureChoice } from '@ui-kit/forms/picture-choice';

/** The choice of no earlier jam that this one continues. */
export const NO_EDITION = 'no';

const MAX_PICTURE_SIZE = 4 * 1024 * 1024 - 1;

/** Drawings may be of any size. */
class TrophyChoice extends PictureChoice {
  override take(file: File): void {
    super.take(file);
    // Has to follow super.take, so that it overrules whatever the base class has set for an SVG;
    // files of other types keep that result.
    if (file.type === 'image/svg+xml') this.isInvalid.set(false);
  }
}

/** The chosen file, unless it is too large. */
export const usableFile = ({ file, isInvalid }: PictureChoice): File | undefined =>
  isInvalid() ? undefined : file();

/** All that a host decides about a jam. It lives as long as the page, while parts of it come and go. */
@Injectable()
export class JamForms {
  /**
   * Must stay above the fields below, whose initialisers use it, directly or through date(). Its
   * controls go back to their first value on reset, not to null.
   */
  private readonly forms = inject(NonNullableFormBuilder);

  readonly pictures = {
    banner: new PictureChoice(MAX_PICTURE_SIZE),
    icon: new PictureChoice(MAX_PICTURE_SIZE),
    winnerTrophyImage: new TrophyChoice(MAX_PICTURE_SIZE),
  };

  /**
   * Names must be unique across the four groups: `controls` spreads them into one object, where a
   * later control would replace an earlier one of the same name.
   */
  readonly basicInformationForm = this.forms.group({
    name: ['', [Validators.required, notBlankValidator, Validators.maxLength(120)]],
    description: ['', [Validators.required, notBlankValidator, Validators.maxLength(200)]],
    startDate: this.date(),
    endDate: this.date(),
    editionOf: this.forms.control<number | typeof NO_EDITION>(NO_EDITION),
  });

  readonly advancedInformationForm = this.forms.group({
    url: ['', [Validators.required, addressValidator]],
    text: ['', Validators.required],
    primaryColor: ['#0d0d0f', Validators.required],
    secondaryColor: ['#0d6a97', Validators.required],
    tags: this.forms.control<readonly string[]>([]),
  });

  /** The questions that each submission answers. */
  readonly customFieldsForm = this.forms.array<ReturnType<typeof this.formOf>>([]);

  /**
   * The rule about categories involves two controls, so it sits on the group. The pattern for
   * maxWinners lets '12' pass but not '1.5' or '-2'.
   */
  readonly votingsForm = this.forms.group(
    {
      votingType: this.forms.control<Jam['votingType']>('rating'),
      votingScope: this.forms.control<Jam['votingScope']>('participants'),
      votingStart: this.date(),
      votingEnd: this.date(),
      votingCategories: this.forms.control<readonly string[]>(['Art', 'Gameplay', 'Sound']),
      hiddenVotes: true,
      maxWinners: this.forms.control<number | string>(1, [
        Validators.required,
        naturalNumberValidator,
        Validators.pattern(/^\d+$/),
      ]),
    },
    { validators: requiredIfFirstValueValidator('votingType', 'votingCategories', 'rating') },
  );

  readonly technicalInformationForm = this.forms.group({
    isPrivate: false,
    automaticFinish: true,
    invitationCode: '',
  });

  /** All fields but the questions, by the name of what they hold. */
  readonly controls: Readonly<Record<string, AbstractControl>> = {
    ...this.basicInformationForm.controls,
    ...this.advancedInformationForm.controls,
    ...this.votingsForm.controls,
    ...this.technicalInformationForm.controls,
  };

  /**
   * Values set by code don't count unless they are also marked as dirty. The questions are added
   * here because `controls` leaves them out.
   */
  get isTouchedByHand(): boolean {
    return [this.customFieldsForm, ...Object.values(this.controls)].some(({ dirty }) => dirty);
  }

  /**
   * getRawValue hands out the very arrays that the controls hold, so the options are copied to let
   * callers change the result freely.
   */
  get customFields(): JamCustomField[] {
    return this.customFieldsForm
      .getRawValue()
      .map((question) => ({ ...question, options: [...question.options] }));
  }

  addCustomField(question: JamCustomField = { name: '', type: 'input', options: [] }): void {
    this.customFieldsForm.push(this.formOf(question));
    // push doesn't mark the list, so a question that nobody has typed in yet would otherwise go
    // unnoticed by isTouchedByHand and the draft.
    this.customFieldsForm.markAsDirty();
  }

  deleteCustomField(index: number): void {
    this.customFieldsForm.removeAt(index);
    // A removed group can't report the change itself; without this, deleting a question from an
    // untouched list would leave it pristine.
    this.customFieldsForm.markAsDirty();
  }

  private formOf({ name, type, options }: JamCustomField) {
    // The options need a control of their own: group() would read a bare array as a value followed
    // by its validators.
    return this.forms.group({
      name,
      type: this.forms.control(type),
      options: this.forms.control<readonly string[]>(options),
    });
  }

  /**
   * A bare null would give a control that is typed for null alone.
   */
  private date(): FormControl<Date | null> {
    return this.forms.control<Date | null>(null);
  }
}

/**
 * The keys of an intersection are those of all its parts, so this is every control name of the
 * four groups.
 */
type Control = keyof (JamForms['basicInformationForm']['controls'] &
  JamForms['advancedInformationForm']['controls'] &
  JamForms['votingsForm']['controls'] &
  JamForms['technicalInformationForm']['controls']);
/** Fields that hosts can't fill in, and controls whose values nobody would save. */
type Forgotten =
  | Exclude<JamField, Control | keyof JamForms['pictures'] | 'customFields' | 'timeZone'>
  | Exclude<Control, JamField | 'invitationCode'>;
// Has no effect at run time. With nothing forgotten, the expected type is true; were JamField to
// gain a name without a control, Forgotten would be that name and this line wouldn't compile.
true satisfies [Forgotten] extends [never] ? true : Forgotten;
