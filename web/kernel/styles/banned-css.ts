import { AppConstants } from '@kernel/environment/app-constants';

// By these names scripts set `float`, and all declarations at once.
const BANNED = new Set([...AppConstants.BANNED_CSS, 'css-float', 'css-text']);

/** Whether user styles may not set this property. Browsers take "minWidth" for "min-width" too. */
export function isBannedCss(name: string): boolean {
  return BANNED.has(name.replace(/([a-z])([A-Z])/g, '$1-$2').toLowerCase());
}
