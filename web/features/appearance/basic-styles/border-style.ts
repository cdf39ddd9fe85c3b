/*
 * Turns the border form into one shorthand for each side plus a radius, and reads them back. The
 * form is flat, with size, colour and style for each side, and its keys are built from the names
 * in `SIDES`. Reading looks at each side by itself and gathers its values from several properties
 * that may hold them.
 */
import type { CssDeclarations } from '@kernel/records/appearance';
import {
  type Amount,
  type StyleKind,
  hasSpacedColor,
  isNumber,
  numberOf,
  partsOf,
  px,
} from './style-kind';

/**
 * Each name makes form keys such as `borderTopSize` and, in lower case, properties such as
 * `border-top`.
 */
export const SIDES = ['Top', 'Right', 'Bottom', 'Left'] as const;
export type Side = (typeof SIDES)[number];

type SideStyles = Readonly<
  Record<`border${Side}Size`, Amount> & Record<`border${Side}${'Color' | 'Style'}`, string>
>;

export interface BorderStyleForm extends SideStyles {
  /** Pixels; empty for the section's own. */
  readonly radius: Amount;
}

/** The same border on all four sides. */
export function onAllSides(size: Amount, color: string, style: string): SideStyles {
  const sides = SIDES.map((side) => sideStyles(side, size, color, style));
  return Object.assign({}, ...sides);
}

/**
 * Must stand above `borderStyle`, whose initial form calls it through `onAllSides` while the
 * module loads.
 */
const sideStyles = (side: Side, size: Amount, color: string, style: string) => ({
  [`border${side}Size`]: size,
  [`border${side}Color`]: color,
  [`border${side}Style`]: style,
});

/**
 * Shorthands are read by position: width, style, colour. With `border: 2px dotted red` and
 * `border-top-color: blue`, the top side becomes 2, dotted and blue, the others 2, dotted and red.
 */
function readSide(css: CssDeclarations, side: Side) {
  const name = `border-${side.toLowerCase()}`;
  const [width, style, color] = partsOf(css['border']);
  const [sideWidth, sideStyle, sideColor] = partsOf(css[name]);
  // Compared with undefined further down, not by truth, so that a width of 0 counts as found.
  const widths = [css[`${name}-width`], width, css['border-width'], sideWidth].map(numberOf);
  return sideStyles(
    side,
    widths.find((width) => width !== undefined) ?? 0,
    css[`${name}-color`] || color || css['border-color'] || sideColor || '#fff',
    css[`${name}-style`] || style || css['border-style'] || sideStyle || 'solid',
  );
}

/** The lines around a section, and its corners. */
export const borderStyle: StyleKind<BorderStyleForm> = {
  initial: { radius: '', ...onAllSides(1, '#fff', 'solid') },

  properties: ['border', 'border-top', 'border-right', 'border-bottom', 'border-left']
    .flatMap((name) => [name, `${name}-width`, `${name}-style`, `${name}-color`])
    .concat('border-radius'),

  // An empty radius is written as an empty string, which `writeBasicStyle` drops; a typed 0 is
  // kept as 0px.
  toCss: (form) => ({
    ...Object.fromEntries(
      SIDES.map((side) => [
        `border-${side.toLowerCase()}`,
        `${px(form[`border${side}Size`])} ${form[`border${side}Style`]} ${form[`border${side}Color`]}`,
      ]),
    ),
    'border-radius': isNumber(form.radius) ? px(form.radius) : '',
  }),

  fromCss: (css) => ({
    radius: numberOf(css['border-radius']) ?? '',
    ...(Object.assign({}, ...SIDES.map((side) => readSide(css, side))) as SideStyles),
  }),

  conflicts(css) {
    const radius = css['border-radius'];
    // The form has one radius in pixels: `5px 9px` has two parts and `50%` no pixels, so both
    // conflict.
    const isSimple = !radius || (partsOf(radius).length === 1 && radius.includes('px'));
    // Reads `this`, so `conflicts` has to be called on its object. Splitting `1px solid rgb(0 0
    // 0)` at blanks would leave `rgb(0` as the colour.
    const isTorn = this.properties.some((name) => hasSpacedColor(css[name]));
    return !isSimple || isTorn || Boolean(css['border-image']);
  },
};
