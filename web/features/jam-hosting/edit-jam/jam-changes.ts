import type { UpdateJamUseCase } from '@backend/jams/save-jam.use-cases';
import { toKebabCase } from '@kernel/forms/to-kebab-case';
import type { Jam } from '@kernel/records/jam';
import type { JamDate } from '../fields/fixed-dates';
import { type JamForms, NO_EDITION, usableFile } from '../fields/jam-forms';
import { timeZone } from '../fields/time-zone';

export type JamChanges = Parameters<UpdateJamUseCase['execute']>[0]['props'];

const MINUTE = 60_000;

const toDate = (text: string | null | undefined) => (text ? new Date(text) : null);

const editionOf = ({ editionOf: earlier }: Jam): number | typeof NO_EDITION =>
  (typeof earlier === 'object' ? earlier?.id : earlier) || NO_EDITION;

/** Shows the jam as it is stored. */
export function fillForms(forms: JamForms, jam: Jam): void {
  forms.basicInformationForm.reset({
    name: jam.name,
    description: jam.description,
    startDate: toDate(jam.startDate),
    endDate: toDate(jam.endDate),
    editionOf: editionOf(jam),
  });
  forms.advancedInformationForm.reset(jam);
  forms.votingsForm.reset({
    ...jam,
    votingStart: toDate(jam.votingStart),
    votingEnd: toDate(jam.votingEnd),
  });
  forms.technicalInformationForm.reset({ ...jam, invitationCode: jam.invitationCode ?? '' });
  forms.customFieldsForm.clear();
  for (const question of jam.customFields) forms.addCustomField(question);
  forms.customFieldsForm.markAsPristine();
}

/** To the minute, which is what the pickers know. */
const isSameMinute = (date: Date | null, stored: string | null | undefined) => {
  const minute = (time: number | undefined) => time && Math.floor(time / MINUTE);
  return minute(date?.getTime()) === minute(toDate(stored)?.getTime());
};

const DATES: readonly string[] = ['startDate', 'endDate', 'votingStart', 'votingEnd'];

/** The controls that the host has changed. */
const changedControls = (forms: JamForms, jam: Jam) =>
  Object.fromEntries(
    Object.entries(forms.controls).filter(([name, control]) =>
      // Pickers report the date that they are given as a change of their own.
      DATES.includes(name) ? !isSameMinute(control.value, jam[name as JamDate]) : control.dirty,
    ),
  );

const changedFiles = ({ pictures }: JamForms) =>
  Object.entries(pictures).flatMap(([name, picture]) => {
    const file = usableFile(picture);
    return file ? [{ name, picture, file }] : [];
  });

export const hasChanges = (forms: JamForms, jam: Jam): boolean =>
  forms.customFieldsForm.dirty ||
  changedFiles(forms).length > 0 ||
  Object.keys(changedControls(forms, jam)).length > 0;

/** What of the forms is to be saved, and how they are told that it has been. */
export function takeChanges(forms: JamForms, jam: Jam): { props: JamChanges; settle: () => void } {
  const controls = changedControls(forms, jam);
  const files = changedFiles(forms);
  const customFields = forms.customFields;
  const values = Object.fromEntries(
    Object.entries(controls).map(([name, { value }]) => [name, value]),
  );

  return {
    props: {
      ...Object.fromEntries(
        Object.entries(values).map(([name, value]) => [
          name,
          value instanceof Date ? value.toISOString() : value,
        ]),
      ),
      ...('url' in values && { url: toKebabCase(values['url']) }),
      ...('editionOf' in values && {
        editionOf: values['editionOf'] === NO_EDITION ? null : values['editionOf'],
      }),
      // A jam without a vote may have been left with an odd number.
      maxWinners: controls['maxWinners']?.valid ? Number(values['maxWinners']) : undefined,
      ...Object.fromEntries(files.map(({ name, file }) => [name, file])),
      customFields,
      timeZone: timeZone(),
    },
    // What has been edited meanwhile is still to be saved.
    settle() {
      for (const [name, control] of Object.entries(controls)) {
        if (control.value === values[name]) control.markAsPristine();
      }
      for (const { picture, file } of files) {
        if (picture.file() === file) picture.file.set(undefined);
      }
      if (JSON.stringify(forms.customFields) === JSON.stringify(customFields)) {
        forms.customFieldsForm.markAsPristine();
      }
    },
  };
}
