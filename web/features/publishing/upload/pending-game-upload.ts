import type { GameSubmission } from '@backend/pending-games/create-pending-game.use-case';
import { toKebabCase } from '@kernel/forms/to-kebab-case';
import type { EachOf, NewGameField } from '@kernel/games/game-fields';
import type { BuildPlatform } from '@kernel/ports/build-upload';
import { episodesOf } from '../shared/tutorials/tutorial-forms';
import { NO_JAM, type UploadForms } from './upload-forms';

/** A new game as the wizard hands it to its store, which names the archives. */
export type PendingGameUpload = Omit<
  GameSubmission,
  `${BuildPlatform}Filename` | `${BuildPlatform}FileSize` | 'gameCollaborators'
>;

interface Origin {
  /** Number of the signed-in user. */
  readonly developer: number;
  /** From a jam's invitation to hand in a game after its end. */
  readonly lateSubmissionCode: string | null;
}

function tutorials({ codeAndTutorialsForm }: UploadForms): string | undefined {
  const episodes = episodesOf(codeAndTutorialsForm);
  return episodes.length > 0 ? JSON.stringify(episodes) : undefined;
}

/** Empty texts, 0 and no file stand for what the developer left out. */
export function pendingGameUpload(forms: UploadForms, origin: Origin): PendingGameUpload {
  const { jams, genres, ...basics } = forms.basicInformationForm.getRawValue();
  const { description, urlIdentifier, requirements } = forms.advancedInformationForm.getRawValue();
  const { madeWith, teamSize } = forms.technicalInformationForm.getRawValue();
  const builds = forms.gameFileForm.getRawValue();
  return {
    ...basics,
    attempt: forms.attempt,
    developer: origin.developer,
    description,
    cover: forms.cover.file()!,
    images: forms.images.files!,
    genres: [...genres],
    requirements: JSON.stringify(requirements),
    engine: madeWith.engine,
    technologies: [...madeWith.technologies],
    jamId: jams,
    lateSubmissionCode: origin.lateSubmissionCode,
    customJamFields: forms.customFieldsForm().getRawValue(),
    customFields: forms.questions,
    codeAndTutorials: tutorials(forms),
    urlIdentifier: toKebabCase(urlIdentifier),
    teamSize: Number(teamSize),
    ...builds,
    // Games of a jam are always published once they are approved.
    immediatePublish: jams !== NO_JAM || builds.immediatePublish,
  } satisfies EachOf<NewGameField>;
}
