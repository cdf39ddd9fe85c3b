/*
 * Checks the styles that a request brings for a page and gives them back as one JSON text. Each
 * section's style must itself parse to an object without banned property names; otherwise the
 * whole request is refused.
 */
import { isBannedCss } from '../../web/kernel/styles/banned-css.ts';
import { badRequest } from '../frame/errors.ts';
import type { Fields } from '../frame/fields.ts';

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

function isStyle(text: unknown): text is string {
  if (typeof text !== 'string') return false;
  try {
    const declarations: unknown = JSON.parse(text);
    return isRecord(declarations) && !Object.keys(declarations).some(isBannedCss);
  } catch {
    return false;
  }
}

/**
 * The styles of a page that users may restyle: JSON text of its sections, each again JSON text
 * of CSS declarations.
 */
export function readStyles(fields: Fields, sections: readonly string[]): string {
  const styles = fields.json('styles', { max: 100_000 });
  if (!isRecord(styles)) throw badRequest('styles must hold a style for each section');
  // Unknown sections are dropped before the check, so a bad style there refuses nothing: for
  // sections ['header'], { header: '{}', other: 5 } leaves only header.
  const known = Object.entries(styles).filter(([section]) => sections.includes(section));
  for (const [section, style] of known) {
    if (!isStyle(style)) throw badRequest(`The style of ${section} is not valid`);
  }
  return JSON.stringify(Object.fromEntries(known));
}
