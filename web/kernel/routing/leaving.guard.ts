interface Page {
  /** Asks the user first when something would be lost. */
  mayLeave(): boolean;
}

/** For pages on which something can be left unsaved. */
export const leavingGuard = (page: Page): boolean => page.mayLeave();
