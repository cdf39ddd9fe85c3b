import type { AbstractControl } from '@angular/forms';
import { BUILDS } from '../shared/builds';
import type { UploadForms } from './upload-forms';

/** Each task with whether it is still to be done. */
type Tasks = readonly (readonly [isOpen: boolean, task: string])[];

const has = (control: AbstractControl, error: string) => control.hasError(error);

const basics = ({ cover, basicInformationForm, customFieldsForm }: UploadForms): Tasks => {
  const { title, shortDescription, genres } = basicInformationForm.controls;
  return [
    [!cover.file(), $localize`:@@publishing.upload.todo.cover:Select a cover`],
    [has(title, 'required'), $localize`:@@publishing.upload.todo.title:Write the title`],
    [
      has(title, 'maxlength'),
      $localize`:@@publishing.upload.todo.longTitle:Shorten the title to 60 characters`,
    ],
    [
      has(shortDescription, 'required'),
      $localize`:@@publishing.upload.todo.short:Write the short description`,
    ],
    [
      has(shortDescription, 'maxlength'),
      $localize`:@@publishing.upload.todo.longShort:Shorten the short description to 320 characters`,
    ],
    [genres.invalid, $localize`:@@publishing.upload.todo.genre:Pick a genre`],
    [
      customFieldsForm().invalid,
      $localize`:@@publishing.upload.todo.questions:Answer the jam's questions`,
    ],
  ];
};

const advanced = (forms: UploadForms, isUrlInUse: boolean): Tasks => {
  const { requirements, description, urlIdentifier } = forms.advancedInformationForm.controls;
  return [
    [!forms.images.files, $localize`:@@publishing.upload.todo.images:Select an image`],
    [
      !!forms.images.files && !!forms.imagesError(),
      $localize`:@@publishing.upload.todo.badImage:Remove the image that can't be used`,
    ],
    [
      requirements.invalid,
      $localize`:@@publishing.upload.todo.storage:Say how much storage the game needs`,
    ],
    [
      description.invalid,
      $localize`:@@publishing.upload.todo.description:Write the full description`,
    ],
    [
      urlIdentifier.invalid,
      $localize`:@@publishing.upload.todo.address:Use only letters without accents, digits and hyphens in the custom URL`,
    ],
    [isUrlInUse, $localize`:@@publishing.upload.todo.usedAddress:Choose another custom URL`],
  ];
};

const technical = ({ technicalInformationForm }: UploadForms): Tasks => {
  const { madeWith, teamSize } = technicalInformationForm.controls;
  return [
    [has(madeWith, 'engine'), $localize`:@@publishing.upload.todo.engine:Name the engine`],
    [has(madeWith, 'required'), $localize`:@@publishing.upload.todo.technology:Name a technology`],
    [
      has(madeWith, 'maxChips'),
      $localize`:@@publishing.upload.todo.technologies:Keep 8 technologies at most`,
    ],
    [
      teamSize.invalid,
      $localize`:@@publishing.upload.todo.team:Give the team size as a whole number, or leave it empty`,
    ],
  ];
};

const files = ({ gameFileForm: { controls } }: UploadForms): Tasks => {
  return [
    [
      !BUILDS.some(({ file }) => controls[file].value),
      $localize`:@@publishing.upload.todo.file:Select a game file`,
    ],
    ...BUILDS.flatMap(({ name, file, version, executable }): Tasks => {
      const isChosen = !!controls[file].value;
      return [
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
    [
      controls.htmlResolution.invalid,
      $localize`:@@publishing.upload.todo.resolution:Write the resolution as in 1200x400`,
    ],
  ];
};

/** What the developer has to do before a step can be left: nothing when the list is empty. */
export function openTasks(step: number, forms: UploadForms, isUrlInUse: boolean): string[] {
  const tasks = [basics, advanced, technical, () => [], files][step - 1]!(forms, isUrlInUse);
  return tasks.filter(([isOpen]) => isOpen).map(([, task]) => task);
}
