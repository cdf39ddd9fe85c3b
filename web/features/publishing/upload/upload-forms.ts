import { Injectable, inject, linkedSignal, signal } from '@angular/core';
import { FormArray, FormControl, NonNullableFormBuilder, Validators } from '@angular/forms';
import { type AnswerControl, answerControl } from '@kernel/forms/answer-control';
import {
  addressValidator,
  notBlankValidator,
  screenResolutionValidator,
} from '@kernel/forms/control-validators';
import { RecordForm } from '@kernel/forms/record-form';
import type { MadeWith } from '@kernel/games/made-with';
import { NO_REQUIREMENTS } from '@kernel/games/no-requirements';
import { type JamAnswer, movedAnswers } from '@kernel/jams/moved-answers';
import type { JamCustomField } from '@kernel/records/jam-custom-field';
import type { TutorialEpisode } from '@kernel/records/tutorial';
import type { UserSearchResult } from '@kernel/records/user';
import { nameAttempt } from '@kernel/requests/name-attempt';
import { PictureChoice } from '@ui-kit/forms/picture-choice';
import { sizeValidator, teamSizeValidators } from '../shared/field-errors';
import { madeWithValidator } from '../shared/made-with/made-with-fields.component';
import { MAX_COVER_SIZE } from '../shared/pictures/cover-picker.component';
import { NewScreenshots } from '../shared/pictures/new-screenshots';
import { storageValidator } from '../shared/requirements/requirements-fields.component';
import { findImageError } from './advanced-step/find-image-error';
import { episodesOf, formOfEpisodes, newEpisode } from '../shared/tutorials/tutorial-forms';

/** Somebody who worked on the game, too. */
export type Collaborator = Pick<UserSearchResult, 'id' | 'avatar' | 'nick'>;

/** The choice of no jam. */
export const NO_JAM = 0;

const MAX_BUILD_SIZE = 20 * 1024 ** 3;

const file = () =>
  new FormControl<File | null>(null, ({ value }) =>
    value && value.size > MAX_BUILD_SIZE ? { tooLarge: true } : null,
  );

interface GivenAnswers {
  readonly answers?: readonly JamAnswer[];
  /** What they answer; absent in what an earlier version has kept. */
  readonly questions?: readonly JamCustomField[];
}

/** What the developer has entered, as it outlives a reload: files don't. */
export interface EnteredGame extends GivenAnswers {
  readonly basics: object;
  /** Also when the address had chosen it; absent in what an earlier version has kept. */
  readonly jam?: number;
  readonly advanced: object;
  readonly technical: object;
  /** Absent in what an earlier version has kept. */
  readonly collaborators?: readonly Collaborator[];
  readonly tutorials: readonly TutorialEpisode[];
  readonly builds: object;
  readonly attempt: string;
}

/** All that the developer enters. It lives as long as the page, while the steps' screens come and go. */
@Injectable()
export class UploadForms {
  private readonly forms = inject(NonNullableFormBuilder);

  readonly cover = new PictureChoice(MAX_COVER_SIZE);
  readonly basicInformationForm = new RecordForm(
    this.forms.group({
      title: ['', [Validators.required, notBlankValidator, Validators.maxLength(60)]],
      shortDescription: ['', [Validators.required, notBlankValidator, Validators.maxLength(320)]],
      /** Numbers of genres. */
      genres: [[] as readonly number[], Validators.required],
      jams: NO_JAM,
      eventKey: '',
    }).controls,
  );

  /** What the chosen jam asks. */
  questions: readonly JamCustomField[] = [];
  /** The answers to the jam's questions, in their order. */
  readonly customFieldsForm = signal(new FormArray<AnswerControl>([]));

  readonly images = new NewScreenshots();
  /** What is wrong with the chosen images. */
  readonly imagesError = linkedSignal(() => findImageError(this.images.files ?? []));
  readonly advancedInformationForm = new RecordForm(
    this.forms.group({
      requirements: [NO_REQUIREMENTS, storageValidator],
      description: ['', [Validators.required, sizeValidator(5_000_000)]],
      urlIdentifier: ['', addressValidator],
    }).controls,
  );

  readonly technicalInformationForm = new RecordForm(
    this.forms.group({
      madeWith: [{ engine: 'Unity', technologies: ['C#'] } as MadeWith, madeWithValidator],
      teamSize: ['', teamSizeValidators],
    }).controls,
  );

  readonly codeAndTutorialsForm = formOfEpisodes([]);

  readonly gameFileForm = new RecordForm(
    this.forms.group({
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
    }).controls,
  );

  /** Tells the server that a game was handed in before, also after a reload. */
  attempt = nameAttempt();

  /** What the developer has entered: nothing when all is as it was at first. */
  changes(collaborators: readonly Collaborator[] = []): Partial<EnteredGame> {
    const given = this.givenAnswers();
    const entered = {
      basics: this.basicInformationForm.changes(),
      jam: this.basicInformationForm.controls.jams.value,
      ...(given.answers.flat().some(Boolean) && given),
      advanced: this.advancedInformationForm.changes(),
      technical: this.technicalInformationForm.changes(),
      collaborators,
      tutorials: episodesOf(this.codeAndTutorialsForm),
      builds: this.gameFileForm.changes(),
      pictures: [this.cover.file(), ...(this.images.files ?? [])].filter(Boolean),
    };
    const hasChanges = Object.values(entered).some((part) => Object.keys(part).length > 0);
    return hasChanges ? { ...entered, attempt: this.attempt } : {};
  }

  /** Enters again what `changes` has told, but for files. */
  enter(game: EnteredGame, questionsOf: (jamId: number) => readonly JamCustomField[]): void {
    this.attempt = game.attempt;
    const { jams } = this.basicInformationForm.controls;
    jams.setValue(jams.value || (game.jam ?? NO_JAM));
    this.basicInformationForm.patchValue(game.basics);
    const questions = questionsOf(jams.value);
    this.askFor(questions, { questions, ...game });
    this.advancedInformationForm.patchValue(game.advanced);
    this.technicalInformationForm.patchValue(game.technical);
    for (const episode of game.tutorials) this.codeAndTutorialsForm.push(newEpisode(episode));
    this.gameFileForm.patchValue(game.builds);
  }

  /** Answers that were given before go to the same questions; without any, all are open. */
  askFor(questions: readonly JamCustomField[], given: GivenAnswers = {}): void {
    const answers = movedAnswers(given.answers ?? [], given.questions ?? [], questions);
    this.questions = questions;
    this.customFieldsForm.set(
      new FormArray(questions.map((question, index) => answerControl(question, answers[index]))),
    );
  }

  /** The hosts have changed what their jam asks, or may have done so. */
  askAnew(questions: readonly JamCustomField[]): void {
    this.askFor(questions, this.givenAnswers());
  }

  private givenAnswers(): Required<GivenAnswers> {
    return { questions: this.questions, answers: this.customFieldsForm().getRawValue() };
  }
}
