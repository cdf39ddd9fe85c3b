/**
 * Toast title shared by the report dialogs for a repeated report.
 */
export const ALREADY_REPORTED = $localize`:@@reports.duplicate:Already Reported`;
