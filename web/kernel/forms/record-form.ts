import { type AbstractControl, FormGroup } from '@angular/forms';

type Controls = Record<string, AbstractControl>;
export type ValuesOf<C extends Controls> = { [Name in keyof C]: C[Name]['value'] };

/** Pickers know dates to the minute. */
const comparable = (value: unknown) => {
  if (value instanceof Date) return Math.floor(value.getTime() / 60_000);
  return typeof value === 'object' && !(value instanceof Blob) ? JSON.stringify(value) : value;
};

const isSame = (one: unknown, other: unknown) => comparable(one) === comparable(other);

/** Those fields that are no longer as they were. */
export const changedFields = <Fields extends object>(now: Fields, before: Fields) =>
  Object.fromEntries(
    Object.entries(now).filter(([name, value]) => !isSame(value, before[name as keyof Fields])),
  ) as Partial<Fields>;

/** What somebody else has stored since `before`, in fields that the user has changed as well. */
export function othersChanges<Fields extends object>(
  changes: Partial<Fields>,
  before: Fields,
  stored: Fields,
): unknown[] {
  const others = changedFields(stored, before);
  return Object.entries(changes)
    .map(([name, value]) => ({ name, value, other: stored[name as keyof Fields] }))
    .filter(({ name, value, other }) => name in others && !isSame(value, other))
    .map(({ other }) => other);
}

/**
 * The form of a stored record. Only what its user has changed is to be sent; the other fields follow
 * the record, which somebody else may change meanwhile.
 */
export class RecordForm<C extends Controls> extends FormGroup<C> {
  private stored = this.values;

  /** Shows the record as it is stored now. What the user has changed stays. */
  follow(stored: ValuesOf<C>): void {
    const typed = this.changes();
    for (const name of Object.keys(changedFields(stored, this.values))) {
      if (!(name in typed)) this.controls[name]!.reset(stored[name]);
    }
    this.stored = stored;
  }

  /** What was sent is stored now; what has been typed since is another change. */
  settle(sent: Partial<ValuesOf<C>>): void {
    this.stored = { ...this.stored, ...sent };
  }

  /** What the user has changed. */
  changes(): Partial<ValuesOf<C>> {
    return changedFields(this.values, this.stored);
  }

  get hasChanges(): boolean {
    return Object.keys(this.changes()).length > 0;
  }

  othersChanges(stored: ValuesOf<C>): unknown[] {
    return othersChanges(this.changes(), this.stored, stored);
  }

  private get values(): ValuesOf<C> {
    return this.getRawValue() as ValuesOf<C>;
  }
}
