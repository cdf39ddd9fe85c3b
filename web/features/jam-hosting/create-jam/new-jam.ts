import type { CreateJamUseCase } from '@backend/jams/save-jam.use-cases';
import { toKebabCase } from '@kernel/forms/to-kebab-case';
import type { JamField } from '@kernel/jams/jam-fields';
import { type JamForms, NO_EDITION, usableFile } from '../fields/jam-forms';
import { timeZone } from '../fields/time-zone';

export type NewJam = Parameters<CreateJamUseCase['execute']>[0];

/** The jam as the forms describe it. */
export function newJam(forms: JamForms): NewJam {
  const { editionOf, startDate, endDate, ...basics } = forms.basicInformationForm.getRawValue();
  const { url, tags, ...advanced } = forms.advancedInformationForm.getRawValue();
  const voting = forms.votingsForm.getRawValue();
  return {
    ...basics,
    ...advanced,
    ...forms.technicalInformationForm.getRawValue(),
    url: toKebabCase(url),
    tags: [...tags],
    // Steps 1 to 3 have been left only with both in place.
    icon: usableFile(forms.pictures.icon)!,
    banner: usableFile(forms.pictures.banner)!,
    winnerTrophyImage: usableFile(forms.pictures.winnerTrophyImage),
    votingType: voting.votingType,
    votingScope: voting.votingScope,
    hiddenVotes: voting.hiddenVotes,
    votingCategories: [...voting.votingCategories],
    // A jam without a vote may have been left with an odd number.
    maxWinners: forms.votingsForm.controls.maxWinners.valid ? Number(voting.maxWinners) : 1,
    startDate: startDate?.toISOString(),
    endDate: endDate?.toISOString(),
    votingStart: voting.votingStart?.toISOString(),
    votingEnd: voting.votingEnd?.toISOString(),
    timeZone: timeZone(),
    editionOf: editionOf === NO_EDITION ? undefined : editionOf,
    customFields: forms.customFields,
  } satisfies Record<JamField, unknown>;
}
