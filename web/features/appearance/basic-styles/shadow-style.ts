/*
 * Turns the shadow form into a single `box-shadow` and back. Writing puts the parts in a fixed
 * order: inset if chosen, left, top, size, colour. Reading counts from the end, so a leading
 * "inset" shifts nothing.
 */
import { type Amount, type StyleKind, hasSpacedColor, numberOf, partsOf, px } from './style-kind';

export interface ShadowStyleForm {
  readonly type: 'inset' | 'outset';
  readonly color: string;
  /** This and the distances are pixels. */
  readonly size: Amount;
  readonly topDistance: Amount;
  readonly leftDistance: Amount;
}

/** The shadow that a section throws, or that falls into it. */
export const shadowStyle: StyleKind<ShadowStyleForm> = {
  initial: { type: 'outset', color: '#000', size: 15, topDistance: 0, leftDistance: 0 },

  properties: ['box-shadow'],

  toCss: ({ type, color, size, topDistance, leftDistance }) => ({
    'box-shadow':
      `${type === 'inset' ? 'inset ' : ''}${px(leftDistance)} ${px(topDistance)} ${px(size)} ${color}`.trim(),
  }),

  fromCss(css) {
    const parts = partsOf(css['box-shadow']);
    // There is always a last part, since splitting an empty text still gives one empty string.
    const last = parts.at(-1)!;
    return {
      type: parts.includes('inset') ? 'inset' : 'outset',
      color: last.includes('px') ? parts[0]! : last,
      size: numberOf(parts.at(-2)) ?? 0,
      topDistance: numberOf(parts.at(-3)) ?? 0,
      leftDistance: numberOf(parts.at(-4)) ?? 0,
    };
  },

  // Left, top, size and colour make four parts; a fifth that is not "inset" has no field in the
  // form.
  conflicts: ({ 'box-shadow': shadow = '' }) =>
    hasSpacedColor(shadow) || (partsOf(shadow).length > 4 && !shadow.includes('inset')),
};
