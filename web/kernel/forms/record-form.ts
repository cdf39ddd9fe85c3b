import { type AbstractControl, FormGroup } from '@angular/forms';
import { changedFields, othersChanges } from './changed-fields';

type Controls = Record<string, AbstractControl>;
export type ValuesOf<C extends Controls> = { [Name in keyof C]: C[Name]['value'] };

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
