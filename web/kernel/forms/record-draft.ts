import { type WritableSignal, signal } from '@angular/core';
import { changedFields, fieldsIn, othersChanges } from './changed-fields';

/** What is written about a stored record in a form of signals, as `RecordForm` is for other forms. */
export class RecordDraft<Fields extends object> {
  readonly value: WritableSignal<Fields>;
  readonly stored: WritableSignal<Fields>;
  /** What was sent last. Until an answer comes, it may be stored or not. */
  readonly unheard = signal<Partial<Fields>>({});

  constructor(stored: Fields, value = stored) {
    this.stored = signal(stored);
    this.value = signal(value);
  }

  /** Shows the record as it is stored now. What the user has changed stays. */
  follow(stored: Fields): void {
    const changes = this.changes();
    this.stored.set(stored);
    this.value.set({ ...stored, ...changes });
    this.unheard.set({});
  }

  /** What goes out now may be stored even if nobody hears of it. */
  send(sent: Partial<Fields>): void {
    this.unheard.set(sent);
  }

  /** What was sent is stored now; what has been typed since is another change. */
  settle(sent: Partial<Fields>): void {
    this.stored.update((stored) => ({ ...stored, ...sent }));
    this.unheard.update((unheard) => changedFields(unheard, this.stored()));
  }

  patchValue(changes: Partial<Fields>): void {
    this.value.update((value) => ({ ...value, ...changes }));
  }

  /** What the user has changed. */
  changes(): Partial<Fields> {
    const [value, unheard] = [this.value(), this.unheard()];
    return {
      ...changedFields(value, this.stored()),
      ...changedFields(fieldsIn(value, unheard), unheard),
    };
  }

  /** What was stored where the user has changed something. */
  before(): Partial<Fields> {
    return fieldsIn(this.stored(), this.changes());
  }

  othersChanges(stored: Fields): unknown[] {
    return othersChanges(this.changes(), this.stored(), this.unheard(), stored);
  }
}
