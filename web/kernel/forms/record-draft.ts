import { type WritableSignal, signal } from '@angular/core';
import { changedFields, othersChanges } from './changed-fields';

/** What is written about a stored record in a form of signals, as `RecordForm` is for other forms. */
export class RecordDraft<Fields extends object> {
  readonly value: WritableSignal<Fields>;
  readonly stored: WritableSignal<Fields>;

  constructor(stored: Fields, value = stored) {
    this.stored = signal(stored);
    this.value = signal(value);
  }

  /** Shows the record as it is stored now. What the user has changed stays. */
  follow(stored: Fields): void {
    const changes = this.changes();
    this.stored.set(stored);
    this.value.set({ ...stored, ...changes });
  }

  /** What was sent is stored now; what has been typed since is another change. */
  settle(sent: Partial<Fields>): void {
    this.stored.update((stored) => ({ ...stored, ...sent }));
  }

  patchValue(changes: Partial<Fields>): void {
    this.value.update((value) => ({ ...value, ...changes }));
  }

  /** What the user has changed. */
  changes(): Partial<Fields> {
    return changedFields(this.value(), this.stored());
  }

  othersChanges(stored: Fields): unknown[] {
    return othersChanges(this.changes(), this.stored(), stored);
  }
}
