import type { AbstractControl } from '@angular/forms';
import type { UpdateJamUseCase } from '@backend/jams/save-jam.use-cases';
import { toKebabCase } from '@kernel/forms/to-kebab-case';
import { fixedFields } from '@kernel/jams/fixed-fields';
import type { Jam } from '@kernel/records/jam';
import { JAM_DATES, type StoredJam, isOpen } from '../fields/fixed-dates';
import { type JamForm, type JamValues, NO_EDITION } from '../fields/jam-form';
import { timeZone } from '../fields/time-zone';

export type JamChanges = Parameters<UpdateJamUseCase['execute']>[0]['props'];

const toDate = (text: string | null | undefined) => (text ? new Date(text) : null);

/** A stored jam, field by field. */
export const valuesOf = (jam: Jam): JamValues => ({
  name: jam.name,
  description: jam.description,
  startDate: toDate(jam.startDate),
  endDate: toDate(jam.endDate),
  editionOf: (typeof jam.editionOf === 'object' ? jam.editionOf?.id : jam.editionOf) || NO_EDITION,
  url: jam.url,
  text: jam.text,
  primaryColor: jam.primaryColor,
  secondaryColor: jam.secondaryColor,
  tags: jam.tags,
  customFields: jam.customFields.map(({ name, type, options }) => ({ name, type, options })),
  votingType: jam.votingType,
  votingScope: jam.votingScope,
  votingStart: toDate(jam.votingStart),
  votingEnd: toDate(jam.votingEnd),
  votingCategories: jam.votingCategories,
  hiddenVotes: jam.hiddenVotes,
  maxWinners: jam.maxWinners,
  isPrivate: jam.isPrivate,
  automaticFinish: jam.automaticFinish,
  invitationCode: jam.invitationCode ?? '',
});

/** Nothing while the date is as it was; null once it has been taken away. */
const toText = (date: Date | null | undefined) => date && date.toISOString();

/** What the host has changed, in the form in which it travels. */
export function changesOf(form: JamForm): JamChanges {
  const { startDate, endDate, votingStart, votingEnd, ...changes } = form.changes();
  const { url, editionOf, maxWinners, ...others } = changes;
  const dates = [startDate, endDate, votingStart, votingEnd];
  return {
    ...others,
    startDate: toText(startDate),
    endDate: toText(endDate),
    votingStart: toText(votingStart),
    votingEnd: toText(votingEnd),
    timeZone: dates.some((date) => date !== undefined) ? timeZone() : undefined,
    url: url && toKebabCase(url),
    editionOf: editionOf === NO_EDITION ? null : editionOf,
    // A jam without a vote may have been left with an odd number.
    maxWinners: maxWinners && form.controls.maxWinners.valid ? Number(maxWinners) : undefined,
  };
}

/** Shows what hosts can no longer change as it is stored: it would keep back the rest for good. */
export function lockFixed(form: JamForm, jam: Jam): void {
  const stored = valuesOf(jam);
  for (const name of fixedFields(jam)) {
    const control: AbstractControl = form.controls[name];
    control.reset(stored[name]);
    control.disable();
  }
}

/** Brings back what was typed, but for dates that have passed since: the page offers no way to them. */
export function restoreChanges(form: JamForm, changes: Partial<JamValues>, jam: StoredJam): void {
  form.patchValue(changes);
  const stored = valuesOf(jam);
  for (const date of JAM_DATES) {
    if (!isOpen(date, jam)) form.controls[date].reset(stored[date]);
  }
  lockFixed(form, jam);
}

const isSame = (one: unknown) => (other: unknown) => JSON.stringify(one) === JSON.stringify(other);

/** Questions that another host has added since then stand beside those that this one is changing. */
export function joinQuestions(form: JamForm, before: Jam, now: Jam): void {
  const [known, stored] = [valuesOf(before).customFields, valuesOf(now).customFields];
  const added = stored.slice(known.length);
  const areOnlyAdded = added.length > 0 && isSame(known)(stored.slice(0, known.length));
  if (!form.changes().customFields || !areOnlyAdded) return;
  const questions = form.controls.customFields;
  const own = questions.getRawValue();
  for (const question of added) {
    if (!own.some(isSame(question))) questions.addCustomField(question);
  }
  form.settle({ customFields: stored });
}
