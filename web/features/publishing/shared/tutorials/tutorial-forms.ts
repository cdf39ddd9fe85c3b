import { FormArray, FormControl, FormGroup, type ValidatorFn } from '@angular/forms';
import type { TutorialEpisode, TutorialPart } from '@kernel/records/tutorial';
import { sizeValidator, videoValidator } from '../field-errors';

const BLANK: TutorialPart = {
  title: '',
  type: 'video',
  content: '',
  language: 'js',
  description: '',
};

const control = <Value>(value: Value) => new FormControl(value, { nonNullable: true });

/** Parts may stay empty until there is something to show. */
const contentValidator: ValidatorFn = (part) =>
  part.value.type === 'video' ? videoValidator(part.get('value')!) : null;

export function newPart({ title, type, content, language, description } = BLANK) {
  return new FormGroup(
    {
      title: control(title),
      type: control(type),
      value: control(content),
      language: control(language),
      description: control(description),
    },
    contentValidator,
  );
}

export function newEpisode({ title, parts }: TutorialEpisode = { title: '', parts: [BLANK] }) {
  return new FormGroup({
    title: control(title),
    parts: new FormArray(parts.map((part) => newPart(part))),
  });
}

/** A little below what the server takes: the parts travel under longer names. */
const MAX_SIZE = 4_990_000;

const courseValidator: ValidatorFn = ({ value }) =>
  sizeValidator(MAX_SIZE)(new FormControl(JSON.stringify(value)));

export type EpisodePart = ReturnType<typeof newPart>;
type Episode = ReturnType<typeof newEpisode>;
export type CodeAndTutorialsForm = FormArray<Episode>;

/** The form of a course that is already there; only code keeps a language and a description. */
export const formOfEpisodes = (episodes: readonly TutorialEpisode[]): CodeAndTutorialsForm =>
  new FormArray(
    episodes.map(({ title, parts }) =>
      newEpisode({
        title,
        parts: parts.map((part) =>
          part.type === 'code' ? part : { ...part, language: null, description: null },
        ),
      }),
    ),
    courseValidator,
  );

/** What has been written. Episodes without parts have nothing to tell. */
export const episodesOf = (form: CodeAndTutorialsForm): TutorialEpisode[] =>
  form
    .getRawValue()
    .filter(({ parts }) => parts.length > 0)
    .map(({ title, parts }) => ({
      title,
      parts: parts.map(({ title, type, value, language, description }) => ({
        title,
        type,
        content: value,
        language,
        description,
      })),
    }));
