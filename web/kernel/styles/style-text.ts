import type { AppearanceStyles, CssDeclarations } from '@kernel/records/appearance';

/** Reads a section's style text, in which single quotes may stand for double ones. */
export function readDeclarations(style: string): CssDeclarations | undefined {
  try {
    const value: unknown = JSON.parse(style.replaceAll('\n', '').replaceAll("'", '"'));
    const isRecord = typeof value === 'object' && value !== null && !Array.isArray(value);
    if (!isRecord) return undefined;
    // Who writes { "border-radius": 8 } means text as well.
    return Object.fromEntries(Object.entries(value).map(([name, set]) => [name, String(set)]));
  } catch {
    return undefined;
  }
}

/** A section's style text as its writer reads it best. */
export const writeDeclarations = (css: CssDeclarations): string => JSON.stringify(css, null, 2);

/** The styles of a page in the form in which they are kept. */
export const writeStyles = (look: Readonly<Record<string, CssDeclarations>>): AppearanceStyles =>
  Object.fromEntries(Object.entries(look).map(([section, css]) => [section, JSON.stringify(css)]));
