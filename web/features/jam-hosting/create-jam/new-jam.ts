import type { CreateJamUseCase } from '@backend/jams/save-jam.use-cases';
import { toKebabCase } from '@kernel/forms/to-kebab-case';
import type { JamField } from '@kernel/jams/jam-fields';
import { type JamForm, NO_EDITION } from '../fields/jam-form';
import { timeZone } from '../fields/time-zone';

export type NewJam = Parameters<CreateJamUseCase['execute']>[0];

/** The jam as the form describes it. */
export function newJam(form: JamForm): NewJam {
  const { url, editionOf, maxWinners, startDate, endDate, votingStart, votingEnd, ...fields } =
    form.getRawValue();
  const { icon, banner, winnerTrophyImage } = form.chosenPictures();
  return {
    ...fields,
    url: toKebabCase(url),
    // Steps 1 to 3 have been left only with both in place.
    icon: icon!,
    banner: banner!,
    winnerTrophyImage,
    // A jam without a vote may have been left with an odd number.
    maxWinners: form.controls.maxWinners.valid ? Number(maxWinners) : 1,
    startDate: startDate?.toISOString(),
    endDate: endDate?.toISOString(),
    votingStart: votingStart?.toISOString(),
    votingEnd: votingEnd?.toISOString(),
    timeZone: timeZone(),
    editionOf: editionOf === NO_EDITION ? undefined : editionOf,
  } satisfies Record<JamField, unknown>;
}
