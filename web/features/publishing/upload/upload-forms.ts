import { Injectable, inject, signal } from '@angular/core';
import {
  FormArray,
  FormControl,
  NonNullableFormBuilder,
  type ValidatorFn,
  Validators,
} from '@angular/forms';
import {
  kebabCaseValidator,
  maxChipsValidator,
  naturalNumberValidator,
  screenResolutionValidator,
} from '@kernel/forms/control-validators';
import {
  atLeastOneRequiredValidator,
  requiredIfFirstExistsValidator,
} from '@kernel/forms/group-validators';
import { toKebabCase } from '@kernel/forms/to-kebab-case';
import type { JamCustomField } from '@kernel/records/jam';
import { NO_JAM } from './upload.store';

/** Blanks and capitals are no fault: the address is sent in kebab case. */
const addressValidator: ValidatorFn = ({ value }) =>
  kebabCaseValidator(new FormControl(toKebabCase(value)));

const file = () => new FormControl<File | null>(null);

/** All that the developer enters. It lives as long as the page, while the steps' screens come and go. */
@Injectable()
export class UploadForms {
  private readonly forms = inject(NonNullableFormBuilder);

  readonly basicInformationForm = this.forms.group({
    cover: new FormControl<File | null>(null, Validators.required),
    title: ['', [Validators.required, Validators.maxLength(60)]],
    shortDescription: ['', [Validators.required, Validators.maxLength(320)]],
    /** Numbers of genres. */
    genres: [[] as readonly number[], Validators.required],
    jams: NO_JAM,
    eventKey: '',
  });

  /** The answers to the jam's questions, in their order; of a check question, one for each option. */
  readonly customFieldsForm = signal(this.formFor([]));

  readonly advancedInformationForm = this.forms.group({
    images: [[] as readonly File[], Validators.required],
    os: '',
    cpu: '',
    gpu: '',
    ram: '',
    storage: ['', Validators.required],
    other: '',
    description: ['', Validators.required],
    urlIdentifier: ['', addressValidator],
  });
  /** What is wrong with the chosen images. */
  readonly imagesError = signal<string | undefined>(undefined);

  readonly technicalInformationForm = this.forms.group({
    engine: 'Unity',
    technologies: [['C#'] as readonly string[], [Validators.required, maxChipsValidator(8)]],
    teamSize: ['', [naturalNumberValidator, Validators.pattern(/^\d*$/)]],
  });
  /** Names the engine when it is none of those on offer. */
  readonly gameEngineOther = this.forms.control('', Validators.required);

  readonly codeAndTutorialsForm = new FormArray<Episode>([]);

  readonly gameFileForm = this.forms.group(
    {
      windowsFile: file(),
      windowsVersion: ['', Validators.maxLength(60)],
      windowsExecutableName: ['', Validators.maxLength(160)],
      linuxFile: file(),
      linuxVersion: ['', Validators.maxLength(60)],
      linuxExecutableName: ['', Validators.maxLength(160)],
      macFile: file(),
      macVersion: ['', Validators.maxLength(60)],
      macExecutableName: ['', Validators.maxLength(160)],
      htmlFile: file(),
      htmlVersion: ['', Validators.maxLength(60)],
      htmlResolution: ['', screenResolutionValidator],
      htmlDownloadable: true,
      immediatePublish: false,
    },
    {
      validators: [
        atLeastOneRequiredValidator(['windowsFile', 'linuxFile', 'macFile', 'htmlFile']),
        requiredIfFirstExistsValidator('windowsFile', 'windowsVersion'),
        requiredIfFirstExistsValidator('windowsFile', 'windowsExecutableName'),
        requiredIfFirstExistsValidator('linuxFile', 'linuxVersion'),
        requiredIfFirstExistsValidator('linuxFile', 'linuxExecutableName'),
        requiredIfFirstExistsValidator('macFile', 'macVersion'),
        requiredIfFirstExistsValidator('macFile', 'macExecutableName'),
        requiredIfFirstExistsValidator('htmlFile', 'htmlVersion'),
      ],
    },
  );

  /** Whether anything would be lost. */
  get isTouchedByHand(): boolean {
    return [
      this.basicInformationForm,
      this.advancedInformationForm,
      this.technicalInformationForm,
      this.codeAndTutorialsForm,
      this.gameFileForm,
    ].some(({ dirty }) => dirty);
  }

  /** Sets what a picker or a button has brought, as if it had been typed. */
  enter<Value>(control: FormControl<Value>, value: Value): void {
    control.setValue(value);
    control.markAsDirty();
  }

  /** Answers to an earlier jam's questions are dropped. */
  askFor(questions: readonly JamCustomField[]): void {
    this.customFieldsForm.set(this.formFor(questions));
  }

  newPart() {
    return this.forms.group({
      type: 'video' as 'video' | 'code' | 'text',
      title: '',
      value: '',
      language: 'js',
      description: '',
    });
  }

  newEpisode() {
    return this.forms.group({ title: '', parts: this.forms.array([this.newPart()]) });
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

export type Episode = ReturnType<UploadForms['newEpisode']>;
export type EpisodePart = ReturnType<UploadForms['newPart']>;
