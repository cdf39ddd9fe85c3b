/*
 * Checks the calendar helpers on a range from 30 January to 2 March 2029, so 2 + 28 + 2 = 32 days,
 * whatever the hours.
 */
import { generateDateRange, generateMonthNames } from './days';

it('gives every day a column and every month a header', () => {
  const days = generateDateRange(new Date(2029, 0, 30, 18), new Date(2029, 2, 2, 9));
  expect(days.length).toBe(32);
  expect(days.every((day) => day.getHours() === 0)).toBe(true);
  expect(generateMonthNames(days, 'es')).toEqual([
    { name: 'enero', startIndex: 1, daysCount: 2 },
    { name: 'febrero', startIndex: 3, daysCount: 28 },
    { name: 'marzo', startIndex: 31, daysCount: 2 },
  ]);
});
