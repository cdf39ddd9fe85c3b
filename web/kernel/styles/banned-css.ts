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
  // By these names scripts set `float`, and all declarations at once.
  'css-float',
  'css-text',
  // Members of a style object that are no properties: a page that sets one fails to draw.
  'length',
  'parent-rule',
  'remove-property',
  'set-property',
]);

/** Whether user styles may not set this property. Browsers take "minWidth" for "min-width" too. */
export function isBannedCss(name: string): boolean {
  const property = name.replace(/([a-z])([A-Z])/g, '$1-$2').toLowerCase();
  return BANNED.has(property) || /^\d+$/.test(property);
}
