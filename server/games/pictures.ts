import type { Widths } from '../data/pictures.ts';

/** Covers stand upright, 7 to 10. */
export const COVER: Widths = { large: 840, medium: 420, small: 210 };
export const SCREENSHOT: Widths = { large: 1920, medium: 960, small: 480 };
