/*
 * Lets a form pick a day from a month grid and a time of day from two fields. Clicks, typed times
 * and dates written by the form all end in setDateToInput, which joins a day with the two time
 * texts, sets the shown text and the value, and reports it; clearDate does the same for no date.
 * The time signals therefore have to be set before setDateToInput runs. The grid is derived: the
 * shown year and month feed getMonthDetails, and describe adds to each cell what depends on the
 * limit, the value and the last click.
 */
import {
  Component,
  ElementRef,
  LOCALE_ID,
  type WritableSignal,
  afterNextRender,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { LucideChevronDown, LucideChevronLeft, LucideChevronRight } from '@ui-kit/icons';
import { ClickOutsideDirective } from '@ui-kit/directives/click-outside.directive';
import { FormWidget, asFormControl } from '@ui-kit/forms/form-widget';
import { leaves } from '@ui-kit/layout/focus';
import { showPopUp } from '@ui-kit/layout/pop-up';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { type DayDetails, getMonthDetails } from './month-details';
import { normaliseTime } from './time-text';

type Limit = number | Date | string | null | undefined;

/**
 * Days to move for each arrow key. A row of the grid is a week, so up and down keep the column.
 * Other keys give undefined, on which moveFocus does nothing.
 */
const ARROW_DAYS: Readonly<Record<string, number>> = {
  ArrowLeft: -1,
  ArrowRight: 1,
  ArrowUp: -7,
  ArrowDown: 7,
};

/**
 * Local midnight as a number, so that two instants of the same day compare as equal. An invalid
 * date gives NaN.
 */
const startOfDay = (instant: number | Date) => new Date(instant).setHours(0, 0, 0, 0);

/**
 * Shared by all pickers, so that each calendar gets an id of its own.
 */
let calendars = 0;

/** Picks a day and a time of day, from a first day on. */
@Component({
  selector: 'qg-date-picker',
  imports: [
    ClickOutsideDirective,
    LucideChevronDown,
    LucideChevronLeft,
    LucideChevronRight,
    TooltipDirective,
  ],
  providers: [asFormControl(() => DatePickerComponent)],
  host: {
    '[style.--input-background]': 'inputBackground()',
    '[style.--borders]': 'bordersColor()',
    '[style.--date-background]': 'dateBackground()',
    '[style.--selected-background]': 'selectedBackground()',
    '(keydown.escape)': 'leave($event)',
    '(focusout)': 'closeBehind($event)',
  },
  templateUrl: './date-picker.component.html',
  styleUrl: './date-picker.component.css',
})
export class DatePickerComponent extends FormWidget<Date | null> {
  readonly placeholder = input('');
  readonly inputBackground = input('#323741');
  readonly bordersColor = input('var(--color-field-line)');
  readonly dateBackground = input('#3b414a');
  readonly selectedBackground = input('#1d5eff');
  /** Starts without a date, whatever the form holds. */
  readonly setEmpty = input(false);
  /** The first day that can be picked. Nothing, as long as a paired date is missing, leaves none. */
  readonly limitTimestamp = input<Limit>(Date.now());

  private readonly locale = inject(LOCALE_ID);
  // Any seven days that start with a Monday.
  protected readonly weekDays = [1, 2, 3, 4, 5, 6, 7].map((date) =>
    this.nameOf(new Date(2024, 0, date), { weekday: 'long' }),
  );
  protected readonly calendarId = `calendar-${++calendars}`;
  protected readonly isOpen = signal(false);
  protected readonly inputValue = signal('');
  /**
   * Texts rather than numbers, as the fields show them. Until they change, a picked day ends at
   * 23:59.
   */
  protected readonly hoursControl = signal('23');
  protected readonly minutesControl = signal('59');
  protected readonly headerText = computed(
    () => `${this.monthName(this.calendarMonth())} ${this.calendarYear()}`,
  );
  /**
   * Cuts the 42 cells into six rows; row 1, for example, takes cells 7 to 13.
   */
  protected readonly weeks = computed(() => {
    const cells = this.calendarMonthDetails().map((details) => this.describe(details));
    return Array.from({ length: cells.length / 7 }, (_, week) =>
      cells.slice(7 * week, 7 * (week + 1)),
    );
  });

  private readonly today = startOfDay(Date.now());
  /**
   * Starts as today, so a time typed before a day is chosen already makes a date. After clearDate
   * it is undefined, and a typed time only waits for the next day.
   */
  private readonly selectedDay = signal<number | undefined>(this.today);
  private readonly finalValue = signal<Date | null>(null);
  private readonly calendarYear = signal(new Date().getFullYear());
  private readonly calendarMonth = signal(new Date().getMonth());
  private readonly calendarMonthDetails = computed(() =>
    getMonthDetails(this.calendarYear(), this.calendarMonth()),
  );
  /** The day that the Tab key reaches; the arrow keys lead on from it. */
  protected readonly entryDay = computed(() => {
    const days = this.weeks()
      .flat()
      .filter(({ isSelectable }) => isSelectable);
    // Undefined when no day of the shown month can be picked.
    return (
      days.find(({ isSelected }) => isSelected) ?? days.find(({ isToday }) => isToday) ?? days[0]
    );
  });
  /**
   * A limit in the middle of a day counts from its midnight, so that day can still be picked.
   * Without a limit this is NaN, and as comparing with NaN is false, describe finds no day
   * selectable. Passing null on to Date would instead mean 1970 and open every later day.
   */
  private readonly limitDay = computed(() => startOfDay(new Date(this.limitTimestamp() ?? NaN)));
  /** The day chosen by a click, as opposed to one that the form wrote. */
  private readonly clickedDay = signal<number | undefined>(undefined);
  private readonly calendar = viewChild<ElementRef<HTMLElement>>('calendar');
  private readonly grid = viewChild<ElementRef<HTMLElement>>('grid');
  private readonly field = viewChild.required<ElementRef<HTMLElement>>('field');

  constructor() {
    super();
    // By now the inputs are set. A date written so far is set and reported once more; setEmpty
    // comes last, so that it wins over that date.
    afterNextRender(() => {
      const written = this.finalValue();
      if (written) this.setDateToInput(written.getTime());
      if (this.setEmpty()) this.clearDate();
    });
  }

  get value(): Date | null {
    return this.finalValue();
  }

  /** Reports the date back, without its seconds. */
  override writeValue(date: Date | null | undefined): void {
    if (!date) return this.clearDate();
    // The form hands back what it has just been told.
    if (date === this.finalValue()) return;

    this.clickedDay.set(undefined);
    this.selectedDay.set(date.getTime());
    // These two come before setDateToInput, which takes the time from them and not from the
    // instant it is given.
    this.hoursControl.set(`${date.getHours()}`);
    this.minutesControl.set(`${date.getMinutes()}`);
    this.showMonth(date);
    this.setDateToInput(date.getTime());
  }

  /**
   * Leaves the time fields and the shown month as they are, so the next day picked gets the last
   * time.
   */
  clearDate(): void {
    this.selectedDay.set(undefined);
    this.clickedDay.set(undefined);
    this.inputValue.set('');
    this.finalValue.set(null);
    this.reportChange(null);
  }

  toggleShowCalendar(): void {
    this.isOpen.update((isOpen) => !isOpen);
    // At once, for the next key may lead into the calendar already.
    this.view.detectChanges();
    // Read after the rendering above, since the query's answer may change with isOpen. Without a
    // calendar element nothing is placed.
    const calendar = this.calendar()?.nativeElement;
    if (calendar) showPopUp(calendar, this.field().nativeElement, 'left');
  }

  closeCalendar(): void {
    this.isOpen.set(false);
  }

  /** Shows the month that lies a step before or after the shown one. */
  protected updateCalendar(step: -1 | 1): void {
    // Date carries the year over: month 11 plus 1 is January of the next year. Every month has a
    // day 1, so a short month is never skipped.
    this.showMonth(new Date(this.calendarYear(), this.calendarMonth() + step, 1));
  }

  protected selectOnClick({ timestamp }: DayDetails): void {
    this.selectedDay.set(timestamp);
    // Lets describe tell a click from a date that the form wrote.
    this.clickedDay.set(timestamp);
    this.setDateToInput(timestamp);
  }

  /**
   * The text is the field's own unless the caller passes another. Above 23 it becomes 23, so 24
   * ends as 23.
   */
  protected changeHours(field: HTMLInputElement, text = field.value): void {
    this.changeTime(field, this.hoursControl, normaliseTime(text, 23));
  }

  protected changeMinutes(field: HTMLInputElement, text = field.value): void {
    this.changeTime(field, this.minutesControl, normaliseTime(text, 59));
  }

  protected moveFocus(event: KeyboardEvent, { timestamp }: DayDetails): void {
    const days = ARROW_DAYS[event.key];
    if (!days) return;

    // The key counts as handled even if the limit stops the move, so the page does not scroll.
    event.preventDefault();
    const day = new Date(timestamp);
    // Rolls over the end of a month: seven days on from 28 March is 4 April. Counting days instead
    // of milliseconds keeps midnight when the clocks change.
    day.setDate(day.getDate() + days);
    if (day.getTime() < this.limitDay()) return;

    this.showMonth(day);
    // The day may lie in another month, whose buttons have to be rendered before one can be
    // focused.
    this.view.detectChanges();
    const button = `button[data-day="${day.getDate()}"]`;
    this.grid()?.nativeElement.querySelector<HTMLElement>(button)?.focus();
  }

  protected openByKey(event: Event): void {
    // Enter would send the form.
    event.preventDefault();
    this.toggleShowCalendar();
  }

  protected leave(event: Event): void {
    // A closed picker leaves Escape to whatever is around it.
    if (!this.isOpen()) return;

    // A dialog around the picker stays open.
    event.preventDefault();
    this.closeCalendar();
    this.field().nativeElement.focus();
  }

  /** Whoever tabs on to the rest of the page leaves no open calendar behind. */
  protected closeBehind(event: FocusEvent): void {
    if (leaves(event.relatedTarget, event.currentTarget as Node)) this.closeCalendar();
  }

  private changeTime(field: HTMLInputElement, control: WritableSignal<string>, text: string): void {
    // The field shows the corrected text, so that it agrees with the value.
    field.value = text;
    control.set(text);
    const day = this.selectedDay();
    if (day !== undefined) this.setDateToInput(day);
  }

  /** Builds text and value from a day and the two time fields. */
  private setDateToInput(instant: number): void {
    const day = new Date(instant);
    // Always a new object, by which writeValue recognises its own date. The instant's time is
    // dropped: 10:20:30 with fields at 23 and 59 becomes 23:59:00.
    const value = new Date(
      day.getFullYear(),
      day.getMonth(),
      day.getDate(),
      +this.hoursControl(),
      +this.minutesControl(),
    );
    this.inputValue.set(this.getDateStringFromTimestamp(instant));
    this.finalValue.set(value);
    this.reportChange(value);
  }

  /** The time is that of the fields, as it stands there. */
  private getDateStringFromTimestamp(instant: number): string {
    const day = new Date(instant);
    const date = `${this.monthName(day.getMonth())} ${day.getDate()}, ${day.getFullYear()}`;
    return `${date} ${this.hoursControl()}:${this.minutesControl()}`;
  }

  private showMonth(day: Date): void {
    this.calendarYear.set(day.getFullYear());
    this.calendarMonth.set(day.getMonth());
  }

  private describe(details: DayDetails) {
    const { month, timestamp } = details;
    const value = this.finalValue();
    const clicked = this.clickedDay();
    // Cells of the neighbouring months only fill the grid and cannot be picked. With a limit on 10
    // March, the 9th fails and the 10th passes.
    const isSelectable = month === 0 && timestamp >= this.limitDay();
    const isToday = isSelectable && timestamp === this.today;
    // The value carries a time, so it is cut to midnight before it is compared with a cell. Today
    // turns inactive only after a click on another day; a date from the form resets that.
    return {
      ...details,
      isSelectable,
      isToday,
      isSelected: isSelectable && value !== null && startOfDay(value) === timestamp,
      isInactive: isToday && clicked !== undefined && clicked !== timestamp,
    };
  }

  private monthName(month: number): string {
    return this.nameOf(new Date(2024, month, 1), { month: 'long' });
  }

  private nameOf(date: Date, part: Intl.DateTimeFormatOptions): string {
    const name = new Intl.DateTimeFormat(this.locale, part).format(date);
    // Some languages write these names in lower case, as French does with "mars", which becomes
    // "Mars".
    return name.charAt(0).toUpperCase() + name.slice(1);
  }
}
