import { Injectable, inject, signal } from '@angular/core';
import { FormControl, NonNullableFormBuilder, Validators } from '@angular/forms';
import {
  addressValidator,
  notBlankValidator,
  screenResolutionValidator,
} from '@kernel/forms/control-validators';
import type { MadeWith } from '@kernel/games/made-with';
import { NO_REQUIREMENTS } from '@kernel/games/no-requirements';
import type { JamCustomField } from '@kernel/records/jam-custom-field';
import { sizeValidator, teamSizeValidators } from '../shared/field-errors';
import { madeWithValidator } from '../shared/made-with/made-with-fields.component';
import { MAX_COVER_SIZE } from '../shared/pictures/cover-picker.component';
import { NewScreenshots } from '../shared/pictures/new-screenshots';
import { PickedPicture } from '../shared/pictures/picked-picture';
import { storageValidator } from '../shared/requirements/requirements-fields.component';
import { formOfEpisodes } from '../shared/tutorials/tutorial-forms';

/** The choice of no jam. */
export const NO_JAM = 0;

const MAX_BUILD_SIZE = 20 * 1024 ** 3;

const file = () =>
  new FormControl<File | null>(null, ({ value }) =>
    value && value.size > MAX_BUILD_SIZE ? { tooLarge: true } : null,
  );

/** All that the developer enters. It lives as long as the page, while the steps' screens come and go. */
@Injectable()
export class UploadForms {
  private readonly forms = inject(NonNullableFormBuilder);

  readonly cover = new PickedPicture(MAX_COVER_SIZE);
  readonly basicInformationForm = this.forms.group({
    title: ['', [Validators.required, notBlankValidator, Validators.maxLength(60)]],
    shortDescription: ['', [Validators.required, notBlankValidator, Validators.maxLength(320)]],
    /** Numbers of genres. */
    genres: [[] as readonly number[], Validators.required],
    jams: NO_JAM,
    eventKey: '',
  });

  /** The answers to the jam's questions, in their order; of a check question, one for each option. */
  readonly customFieldsForm = signal(this.formFor([]));

  readonly images = new NewScreenshots();
  /** What is wrong with the chosen images. */
  readonly imagesError = signal<string | undefined>(undefined);
  readonly advancedInformationForm = this.forms.group({
    requirements: [NO_REQUIREMENTS, storageValidator],
    description: ['', [Validators.required, sizeValidator(5_000_000)]],
    urlIdentifier: ['', addressValidator],
  });

  readonly technicalInformationForm = this.forms.group({
    madeWith: [{ engine: 'Unity', technologies: ['C#'] } as MadeWith, madeWithValidator],
    teamSize: ['', teamSizeValidators],
  });

  readonly codeAndTutorialsForm = formOfEpisodes([]);

  readonly gameFileForm = this.forms.group({
    windowsFile: file(),
    windowsVersion: '',
    windowsExecutableName: '',
    linuxFile: file(),
    linuxVersion: '',
    linuxExecutableName: '',
    macFile: file(),
    macVersion: '',
    macExecutableName: '',
    htmlFile: file(),
    htmlVersion: '',
    htmlResolution: ['', screenResolutionValidator],
    htmlDownloadable: true,
    immediatePublish: false,
  });

  /** Whether the developer has entered anything yet. */
  get isTouchedByHand(): boolean {
    return [
      this.basicInformationForm,
      this.customFieldsForm(),
      this.advancedInformationForm,
      this.technicalInformationForm,
      this.codeAndTutorialsForm,
      this.gameFileForm,
    ].some(({ dirty }) => dirty);
  }

  /** Answers to an earlier jam's questions are dropped. */
  askFor(questions: readonly JamCustomField[]): void {
    this.customFieldsForm.set(this.formFor(questions));
  }

  private formFor(questions: readonly JamCustomField[]) {
    return this.forms.array(
      questions.map(({ type, options }) =>
        type === 'check'
          ? this.forms.array(options.map(() => this.forms.control(false)))
          : this.forms.control('', Validators.required),
      ),
    );
  }
}
