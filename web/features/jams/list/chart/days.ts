/** The part of the calendar that falls into one month. */
export interface MonthSpan {
  readonly name: string;
  /** The column of its first day, counted from 1. */
  readonly startIndex: number;
  readonly daysCount: number;
}

export const midnightOf = (date: Date | string): Date => {
  const day = new Date(date);
  day.setHours(0, 0, 0, 0);
  return day;
};

/** The beginnings of all days from one date to another, both included. */
export function generateDateRange(start: Date, end: Date): Date[] {
  const days: Date[] = [];
  // By the calendar and not by hours: not every day has 24 of them.
  for (let day = midnightOf(start); day <= end;) {
    days.push(day);
    const next = new Date(day);
    next.setDate(next.getDate() + 1);
    // Where clocks change at midnight, one day begins an hour later than the others.
    day = midnightOf(next);
  }
  return days;
}

export function generateMonthNames(days: readonly Date[], locale: string): MonthSpan[] {
  const format = new Intl.DateTimeFormat(locale, { month: 'long' });
  const starts = days.flatMap((day, index) => (index === 0 || day.getDate() === 1 ? index : []));
  return starts.map((start, month) => ({
    name: format.format(days[start]),
    startIndex: start + 1,
    daysCount: (starts[month + 1] ?? days.length) - start,
  }));
}
