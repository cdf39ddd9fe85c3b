// Imports nothing, so that the platform server reads it too.

/** Property names and at-rules that user styles may not set. */
export const BANNED_CSS: readonly string[] = [
  'height',
  'width',
  'display',
  'position',
  'flex',
  'min-width',
  'max-width',
  'min-height',
  'max-height',
  'float',
  'left',
  'top',
  '@font-face',
  'right',
  'bottom',
  'overflow',
  'overflow-x',
  'overflow-y',
  'visibility',
  'border-collapse',
  'border-spacing',
  'caption-side',
  'clip',
  'content',
  'font-size',
  'padding',
  'padding-bottom',
  'padding-right',
  'padding-left',
  'padding-top',
  '@import',
  '@keyframes',
  'widows',
  'orphans',
  'margin',
  'margin-bottom',
  'margin-right',
  'margin-left',
  'margin-top',
  'transition',
  'transform',
  'animation',
  'all',
  'tab-size',
];

const BANNED = new Set([
  ...BANNED_CSS,
  // Other names for the same, and newer properties that do the same.
  'block-size',
  'inline-size',
  'min-block-size',
  'min-inline-size',
  'max-block-size',
  'max-inline-size',
  'overflow-block',
  'overflow-inline',
  'overflow-clip-margin',
  'clip-path',
  // A text in thousands of narrow columns keeps the browser busy.
  'columns',
  'column-width',
  'content-visibility',
  'font',
  'offset',
  'rotate',
  'scale',
  'translate',
  'zoom',
  'inset',
  // By these names scripts set `float`, and all declarations at once.
  'css-float',
  'css-text',
  // Members of a style object that are no properties: a page that sets one fails to draw.
  'length',
  'parent-rule',
  'remove-property',
  'set-property',
]);

/** Each part of these is as good as the whole, such as "margin-inline-start". */
const BANNED_WITH_PARTS = /^(inset|margin|padding|transition|animation|offset)-/;

/**
 * Whether user styles may not set this property. Browsers take "minWidth" for "min-width" too, and
 * "-webkit-transform" for "transform".
 */
export function isBannedCss(name: string): boolean {
  const property = name
    .trim()
    .replace(/([a-z])([A-Z])/g, '$1-$2')
    .toLowerCase()
    .replace(/^-?(webkit|moz|ms|o)-/, '');
  return BANNED.has(property) || BANNED_WITH_PARTS.test(property) || /^\d+$/.test(property);
}
