/** The existing page that is meant by a number or a typed text; nothing when it is no number. */
export function pageNumber(wanted: number | string, maxPages: number): number | undefined {
  const page = Math.trunc(Number(wanted));
  return isNaN(page) ? undefined : Math.max(1, Math.min(page, maxPages));
}
