import type { CssDeclarations } from '@kernel/records/appearance';
import { type BackgroundStyleForm, backgroundStyle } from './background-style';
import { type BorderStyleForm, borderStyle } from './border-style';
import { type ShadowStyleForm, shadowStyle } from './shadow-style';
import type { StyleKind } from './style-kind';
import { type TextStyleForm, textStyle } from './text-style';

interface StyleForms {
  readonly background: BackgroundStyleForm;
  readonly border: BorderStyleForm;
  readonly shadow: ShadowStyleForm;
  readonly text: TextStyleForm;
}

export type StyleName = keyof StyleForms;
/** The forms that a section is styled with. */
export type BasicStyles = Partial<StyleForms>;

const KINDS: { readonly [Name in StyleName]: StyleKind<StyleForms[Name]> } = {
  background: backgroundStyle,
  border: borderStyle,
  shadow: shadowStyle,
  text: textStyle,
};

const STYLE_NAMES = Object.keys(KINDS) as StyleName[];

export const initialStyle = (name: StyleName): BasicStyles => ({ [name]: KINDS[name].initial });

/** Whether advanced CSS holds what the form cannot say, and so comes before it. */
export const conflicts = (name: StyleName, css: CssDeclarations): boolean =>
  KINDS[name].conflicts(css);

/** The forms that say what the CSS does. */
export function readBasicStyles(css: CssDeclarations): BasicStyles {
  const used = STYLE_NAMES.filter((name) =>
    KINDS[name].properties.some((property) => css[property]),
  );
  return Object.fromEntries(used.map((name) => [name, KINDS[name].fromCss(css)]));
}

/** The CSS with what one of the forms says now. A form that is gone takes its properties along. */
export function writeBasicStyle(
  css: CssDeclarations,
  name: StyleName,
  styles: BasicStyles,
): CssDeclarations {
  const kind: StyleKind<object> = KINDS[name];
  const form = styles[name];
  const written = form ? kind.toCss(form) : {};
  const others = Object.entries(css).filter(([property]) => !kind.properties.includes(property));
  return Object.fromEntries(
    [...others, ...Object.entries(written)].filter(([, value]) => value !== ''),
  );
}
