import { type AbstractControl, FormGroup } from '@angular/forms';
import { changedFields, fieldsIn, othersChanges } from './changed-fields';

type Controls = Record<string, AbstractControl>;
export type ValuesOf<C extends Controls> = { [Name in keyof C]: C[Name]['value'] };

/**
 * The form of a stored record. Only what its user has changed is to be sent; the other fields follow
 * the record, which somebody else may change meanwhile.
 */
export class RecordForm<C extends Controls> extends FormGroup<C> {
  private stored = this.values;
  /** What was sent last. Until an answer comes, it may be stored or not. */
  private unheard: Partial<ValuesOf<C>> = {};

  /** Shows the record as it is stored now. What the user has changed stays. */
  follow(stored: ValuesOf<C>): void {
    const typed = this.changes();
    for (const name of Object.keys(changedFields(stored, this.values))) {
      if (!(name in typed)) this.controls[name]!.reset(stored[name]);
    }
    this.stored = stored;
    this.unheard = {};
  }

  /** What goes out now may be stored even if nobody hears of it. */
  send(sent: Partial<ValuesOf<C>>): void {
    this.unheard = sent;
  }

  /** What was sent is stored now; what has been typed since is another change. */
  settle(sent: Partial<ValuesOf<C>>): void {
    this.stored = { ...this.stored, ...sent };
    this.unheard = changedFields(this.unheard, this.stored);
  }

  /** What the user has changed. */
  changes(): Partial<ValuesOf<C>> {
    const { values, unheard } = this;
    return {
      ...changedFields(values, this.stored),
      ...changedFields(fieldsIn(values, unheard), unheard),
    };
  }

  /** What was stored where the user has changed something. */
  before(): Partial<ValuesOf<C>> {
    return fieldsIn(this.stored, this.changes());
  }

  get hasChanges(): boolean {
    return Object.keys(this.changes()).length > 0;
  }

  othersChanges(stored: ValuesOf<C>): unknown[] {
    return othersChanges(this.changes(), this.stored, this.unheard, stored);
  }

  private get values(): ValuesOf<C> {
    return this.getRawValue() as ValuesOf<C>;
  }
}
