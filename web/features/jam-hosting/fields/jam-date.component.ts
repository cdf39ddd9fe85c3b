/*
 * Shows one date of a jam as a picker or, once isOpen says that it can't be changed any more, as a
 * line of text with the stored value. The phase comes from the stored jam, while the picker writes
 * to the control. A date that follows another passes that one to the picker as its limit, and
 * shows a hint as long as it is missing.
 */
import { DatePipe } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { DatePickerComponent } from '@ui-kit/date-picker/date-picker.component';
import { ExplainedFieldComponent } from '@ui-kit/field/explained-field.component';
import { type JamDate, type StoredJam, isOpen } from './fixed-dates';

/**
 * As a Record over JamDate, this doesn't compile if a date lacks its text.
 */
const PASSED: Readonly<Record<JamDate, string>> = {
  startDate: $localize`:@@jam-hosting.date.started:This jam already started:`,
  endDate: $localize`:@@jam-hosting.date.ended:This jam already ended:`,
  votingStart: $localize`:@@jam-hosting.date.votingStarted:votings already started:`,
  votingEnd: $localize`:@@jam-hosting.date.votingEnded:votings already ended:`,
};

/** One of a jam's dates, as long as it can be changed; later on, what it was. */
@Component({
  selector: 'app-jam-date',
  imports: [DatePickerComponent, DatePipe, ExplainedFieldComponent, ReactiveFormsModule],
  styles: `
    p {
      margin: 0;
      padding: var(--space-3) 0;
      color: var(--color-text-soft);
    }
  `,
  template: `
    <qg-explained-field [for]="name()" [label]="label()" [info]="info()" [error]="error()">
      @if (!isOpen()) {
        <p [id]="name()">{{ passed[name()] }} {{ jam()![name()] | date: 'medium' }}</p>
      } @else if (first() === undefined) {
        <qg-date-picker
          placeholder="Select date"
          i18n-placeholder="@@jam-hosting.date.select"
          inputBackground="var(--color-page)"
          bordersColor="var(--color-line)"
          dateBackground="var(--color-raised)"
          selectedBackground="var(--color-brand)"
          [customId]="name()"
          [formControl]="control()"
        />
      } @else {
        <qg-date-picker
          placeholder="Select date"
          i18n-placeholder="@@jam-hosting.date.select"
          inputBackground="var(--color-page)"
          bordersColor="var(--color-line)"
          dateBackground="var(--color-raised)"
          selectedBackground="var(--color-brand)"
          [customId]="name()"
          [formControl]="control()"
          [limitTimestamp]="first()"
        />
        @if (!first()) {
          <span class="field-hint">{{ firstMissing() }}</span>
        }
      }
    </qg-explained-field>
  `,
})
export class JamDateComponent {
  /**
   * Chooses the text and the stored value, and is also the id of the paragraph or picker, so each
   * date may appear only once on a page.
   */
  readonly name = input.required<JamDate>();
  readonly label = input.required<string>();
  readonly info = input.required<string>();
  readonly error = input<string>();
  /**
   * Unused once the date is closed: the paragraph shows what is stored, not what the control
   * holds.
   */
  readonly control = input.required<FormControl<Date | null>>();
  /** The date that this one follows: null as long as it is missing, nothing when there is none. */
  readonly first = input<Date | null>();
  /** Says that the date before this one is missing. */
  readonly firstMissing = input<string>();
  /**
   * Without a jam isOpen returns true, so the template gets to `jam()!` only when there is one.
   */
  readonly jam = input<StoredJam>();

  protected readonly passed = PASSED;
  /**
   * The call reaches the imported function, not this field. For 'endDate' in 'pre-votings' it
   * compares phase 2 with a last phase of 1, so the date is closed.
   */
  protected readonly isOpen = computed(() => isOpen(this.name(), this.jam()));
}
