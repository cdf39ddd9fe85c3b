/*
 * Turns the present state of the forms into the texts that tell a developer what is still to be
 * done. Each step has a function that pairs a condition with a text, and `openTasks` picks the
 * function by the step's number, counted from 1, and leaves the filtering to `openOnes`. Nothing
 * is remembered between calls, so the list has to be asked for again after a change.
 */
import { type Tasks, openOnes } from '@ui-kit/wizard/tasks';
import { BUILDS } from '../shared/builds';
import { CHOOSE_ADDRESS, CHOOSE_SMALLER_COVER, TASKS } from '../shared/game-tasks';
import type { UploadForms } from './upload-forms';

/**
 * `customFieldsForm` is a signal and is read anew on each call, because `askFor` replaces the
 * whole array. Without questions the array is empty and therefore valid, so no task appears.
 */
const basics = ({ cover, basicInformationForm, customFieldsForm }: UploadForms): Tasks => {
  const { title, shortDescription, genres } = basicInformationForm.controls;
  return [
    [!cover.file(), $localize`:@@publishing.upload.todo.cover:Select a cover`],
    [cover.isInvalid(), CHOOSE_SMALLER_COVER],
    ...TASKS.title(title),
    ...TASKS.shortDescription(shortDescription),
    ...TASKS.genres(genres),
    [
      customFieldsForm().invalid,
      $localize`:@@publishing.upload.todo.questions:Answer the jam's questions`,
    ],
  ];
};

/**
 * The two tasks about images exclude each other: without files only the first can hold, with files
 * only the second. `isUrlInUse` comes from outside, as the form's own validators can't know it.
 */
const advanced = (forms: UploadForms, isUrlInUse: boolean): Tasks => {
  const { requirements, description, urlIdentifier } = forms.advancedInformationForm.controls;
  return [
    [!forms.images.files, $localize`:@@publishing.upload.todo.images:Select an image`],
    [
      !!forms.images.files && !!forms.imagesError(),
      $localize`:@@publishing.upload.todo.badImage:Remove the image that can't be used`,
    ],
    ...TASKS.requirements(requirements),
    ...TASKS.description(description),
    ...TASKS.urlIdentifier(urlIdentifier),
    [isUrlInUse, CHOOSE_ADDRESS],
  ];
};

const technical = ({ technicalInformationForm }: UploadForms): Tasks => {
  const { madeWith, teamSize } = technicalInformationForm.controls;
  return [...TASKS.madeWith(madeWith), ...TASKS.teamSize(teamSize)];
};

/**
 * One text covers all episodes. An empty list is valid, so this step can be left without any
 * tutorial.
 */
const tutorials = ({ codeAndTutorialsForm }: UploadForms): Tasks => [
  [
    codeAndTutorialsForm.invalid,
    $localize`:@@publishing.upload.todo.tutorials:Correct what is marked in the tutorials`,
  ],
];

/**
 * A single build is enough. What else is asked depends on the platforms chosen: a Linux file alone
 * leads to two tasks, its version and its executable name.
 */
const files = ({ gameFileForm: { controls } }: UploadForms): Tasks => {
  return [
    [
      !BUILDS.some(({ file }) => controls[file].value),
      $localize`:@@publishing.upload.todo.file:Select a game file`,
    ],
    ...BUILDS.flatMap(({ name, file, version, executable }): Tasks => {
      const isChosen = !!controls[file].value;
      // The control accepts null and files up to 20 * 1024 ** 3 bytes, so a platform without a
      // file raises none of these tasks.
      return [
        [
          controls[file].invalid,
          $localize`:@@publishing.upload.todo.largeFile:Select a ${name}:platform: file under 20 GB`,
        ],
        [
          isChosen && !controls[version.control].value,
          $localize`:@@publishing.upload.todo.version:Enter the version of the ${name}:platform: game`,
        ],
        [
          isChosen && !!executable && !controls[executable.control].value,
          $localize`:@@publishing.upload.todo.executable:Enter the executable name of the ${name}:platform: game`,
        ],
      ];
    }),
    ...TASKS.htmlResolution(controls.htmlResolution),
  ];
};

/** What the developer has to do before a step can be left: nothing when the list is empty. */
export const openTasks = (step: number, forms: UploadForms, isUrlInUse: boolean): string[] =>
  openOnes([basics, advanced, technical, tutorials, files][step - 1]!(forms, isUrlInUse));
