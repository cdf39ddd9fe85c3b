import type { CssDeclarations } from '@kernel/records/appearance';

/** The styles of a page, section by section. */
export type Look<Section extends string> = Readonly<Record<Section, CssDeclarations>>;

/** Colours in a background; a word is one only where a gradient or the whole value begins it. */
const COLOURS =
  /#[\da-f]{3,8}\b|\b(?:rgb|hsl|hwb|lab|lch|oklab|oklch)a?\([^()]*\)|(?<=(?:^|[(,])\s*)(?!(?:at|circle|ellipse|from|to)\b)[a-z]+(?=[\s,)]|$)/gi;

/** Lightness above which dark text stands out more. Above it, light text has a contrast below 3. */
const LIGHT = 0.55;

/** Weights that the appearance editor offers by words of its own. */
const WEIGHTS = new Map([
  ['light', '300'],
  ['medium', '500'],
]);

/**
 * Who gives a section a background seldom thinks of its text: unless it has a colour of its own,
 * it becomes dark on light backgrounds and light on dark ones.
 */
export function withReadableText(written: CssDeclarations): CssDeclarations {
  const weight = WEIGHTS.get(written['font-weight'] ?? '');
  const css = weight ? { ...written, 'font-weight': weight } : written;
  const background = css['background'] ?? css['background-color'] ?? css['background-image'];
  const colours = String(background ?? '').match(COLOURS);
  if (!colours || css['color']) return css;

  const mean = colours.reduce(
    (mixed, colour, index) => `color-mix(in srgb, ${mixed}, ${colour} ${100 / (index + 1)}%)`,
  );
  // What is transparent lets the site's own dark through.
  const seen = `color-mix(in srgb, ${mean}, var(--color-surface) 20%)`;
  return { ...css, color: `oklch(from ${seen} clamp(0.2, (${LIGHT} - l) * 1000, 0.97) 0 0 / 1)` };
}

/** The same for all sections of a page. */
export const readableLook = <Section extends string>(look: Look<Section>): Look<Section> =>
  Object.fromEntries(
    Object.entries<CssDeclarations>(look).map(([section, css]) => [section, withReadableText(css)]),
  ) as Look<Section>;
