/*
 * Turns the text form into colour, weight, family and shadow, and reads them back. Values that say
 * nothing are written as empty strings, which `writeBasicStyle` leaves out. Weights and families
 * are narrowed to words when read, and `conflicts` reports families that would be lost by that.
 */
import { type Amount, type StyleKind, isNumber, numberOf, partsOf, px } from './style-kind';

export interface TextStyleForm {
  readonly weight: string;
  readonly color: string;
  readonly textShadowColor: string;
  /** This, the other distance and the size are pixels. */
  readonly textShadowLeftDistance: Amount;
  readonly textShadowTopDistance: Amount;
  /** Empty or 0 for no shadow. */
  readonly textShadowSize: Amount;
  readonly fontFamily: string;
}

// "sans-serif" stands before the "serif" that it contains.
const FAMILIES = ['math', 'fantasy', 'monospace', 'cursive', 'sans-serif', 'serif', 'none'];
/**
 * Finds a family anywhere in the value, so `Georgia, serif` gives `serif`.
 */
const familyIn = (value: string) => FAMILIES.find((family) => value.includes(family));

/**
 * Numbers become words: 600 gives "medium" and 700 "bold". A word such as "bolder" is no number
 * and comes back unchanged.
 */
function weightOf(value = 'normal'): string {
  const weight = Number(value);
  if (Number.isNaN(weight)) return value;
  if (weight < 500 || weight >= 800) return 'normal';
  return weight < 700 ? 'medium' : 'bold';
}

/** The letters of a section. */
export const textStyle: StyleKind<TextStyleForm> = {
  initial: {
    weight: 'normal',
    color: '#fff',
    textShadowColor: '#000',
    textShadowLeftDistance: 0,
    textShadowTopDistance: 0,
    textShadowSize: '',
    fontFamily: 'none',
  },

  properties: ['color', 'font-weight', 'font-family', 'text-shadow'],

  toCss(form) {
    const { textShadowLeftDistance: left, textShadowTopDistance: top, textShadowSize: size } = form;
    // Stricter than `px`: a size of `3px` means no shadow here, while a distance of `3px` is still
    // read as 3.
    const hasShadow = isNumber(size) && Number(size) !== 0;
    return {
      color: form.color,
      'font-weight': form.weight,
      'font-family': form.fontFamily === 'none' ? '' : form.fontFamily,
      'text-shadow': hasShadow ? `${px(left)} ${px(top)} ${px(size)} ${form.textShadowColor}` : '',
    };
  },

  fromCss(css) {
    const shadow = css['text-shadow'];
    // Without a shadow this is one empty string, so the numbers below fall to 0; the colour needs
    // a check of its own to get its default.
    const parts = partsOf(shadow);
    return {
      weight: weightOf(css['font-weight']),
      color: css['color'] ?? '',
      textShadowColor: shadow ? parts.at(-1)! : '#000',
      textShadowLeftDistance: numberOf(parts.at(-4)) ?? 0,
      textShadowTopDistance: numberOf(parts.at(-3)) ?? 0,
      textShadowSize: numberOf(parts.at(-2)) ?? 0,
      fontFamily: familyIn(css['font-family'] ?? '') ?? 'none',
    };
  },

  conflicts({ 'font-family': family, 'text-shadow': shadow }) {
    // A list conflicts even if it contains a known family, because the form would keep only that
    // one word. No family at all is fine.
    const isKnown = !family || (!family.includes(',') && familyIn(family) !== undefined);
    return !isKnown || partsOf(shadow).length > 4;
  },
};
