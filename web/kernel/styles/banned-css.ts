import { AppConstants } from '@kernel/environment/app-constants';

// What scripts call `float`, and all declarations at once.
const BANNED = new Set([...AppConstants.BANNED_CSS, 'css-float', 'css-text']);

/**
 * Whether user styles may not set this property. Pages apply styles by script, where "Position"
 * and "minWidth" work like "position" and "min-width".
 */
export function isBannedCss(name: string): boolean {
  return BANNED.has(name.replace(/([a-z])([A-Z])/g, '$1-$2').toLowerCase());
}
