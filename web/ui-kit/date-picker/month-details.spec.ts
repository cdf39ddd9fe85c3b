/*
 * Checks the month grid and the correction of typed times against fixed examples. The months are
 * picked for their edges: a start on a Monday, a leap day, a change of year.
 */
import { getMonthDetails } from './month-details';
import { normaliseTime } from './time-text';

/** The grid as "first-last" of the month before, the month itself and the month after. */
function outline(year: number, month: number): string[] {
  const cells = getMonthDetails(year, month);
  expect(cells).toHaveLength(42);
  // The eighth cell is 0 again, so the weekday wraps after Sunday.
  expect(cells.map(({ day }) => day).slice(0, 8)).toEqual([0, 1, 2, 3, 4, 5, 6, 0]);
  return [-1, 0, 1].map((of) => {
    const dates = cells.filter((cell) => cell.month === of).map(({ date }) => date);
    return dates.length ? `${dates[0]}-${dates.at(-1)}` : '';
  });
}

it.each([
  ['March 2025', 2025, 2, ['24-28', '1-31', '1-6']],
  ['September 2025, which starts on a Monday', 2025, 8, ['', '1-30', '1-12']],
  ['February 2026', 2026, 1, ['26-31', '1-28', '1-8']],
  ['February of a leap year', 2024, 1, ['29-31', '1-29', '1-10']],
  ['January, after a December', 2026, 0, ['29-31', '1-31', '1-8']],
])('draws %s', (_, year, month, months) => {
  expect(outline(year, month)).toEqual(months);
});

// "123" is capped before it is cut; "007" passes as 7 and then keeps its last two characters.
it.each([
  ['24', 23, '23'],
  ['123', 23, '23'],
  ['007', 23, '07'],
  ['5', 23, '5'],
  ['60', 59, '59'],
  ['x', 59, '00'],
  ['-1', 59, '00'],
  ['', 23, ''],
])('makes "%s" of at most %d "%s"', (text, greatest, result) => {
  expect(normaliseTime(text, greatest)).toBe(result);
});
