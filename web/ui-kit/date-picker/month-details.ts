const WEEK = 7;
/** Six weeks hold every month, wherever in the week it starts. */
const CELLS = 6 * WEEK;

/** One cell of a month's grid. */
export interface DayDetails {
  readonly date: number;
  /** 0 for Monday to 6 for Sunday. */
  readonly day: number;
  /** -1 for a day of the month before, 0 for the shown month, 1 for the month after. */
  readonly month: -1 | 0 | 1;
  /** Midnight of this day number in the shown month. */
  readonly timestamp: number;
}

export function getMonthDetails(year: number, month: number): DayDetails[] {
  const firstDay = (new Date(year, month, 1).getDay() + 6) % WEEK;
  return Array.from({ length: CELLS }, (_, index) => getDayDetails(year, month, index, firstDay));
}

function getDayDetails(year: number, month: number, index: number, firstDay: number): DayDetails {
  const days = getNumberOfDays(year, month);
  const number = index - firstDay + 1;
  const day = index % WEEK;
  const cell = (date: number, of: DayDetails['month']) => ({
    date,
    day,
    month: of,
    timestamp: new Date(year, month, date).getTime(),
  });

  if (number < 1) return cell(getNumberOfDays(year, month - 1) + number, -1);
  return number <= days ? cell(number, 0) : cell(number - days, 1);
}

function getNumberOfDays(year: number, month: number): number {
  return new Date(year, month + 1, 0).getDate();
}
