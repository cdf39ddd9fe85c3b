/*
 * Checks how input becomes an existing page: empty text counts as 0 and rises to 1, as does any
 * page of none.
 */
import { pageNumber } from './page-number';

describe('pageNumber', () => {
  it.each([
    ['abc', 4, undefined],
    ['', 4, 1],
    ['-3', 4, 1],
    ['2.7', 4, 2],
    [99, 4, 4],
    [5, 0, 1],
  ])('reads %o of %i pages as %o', (wanted, maxPages, page) => {
    expect(pageNumber(wanted, maxPages)).toBe(page);
  });
});
