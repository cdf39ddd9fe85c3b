/*
 * Turns the background form into one `background` value and reads such CSS back into the form.
 * Each type keeps a value of its own in the form, and only that of the chosen type is written.
 * Addresses are emptied before words are looked for, so that the name of a picture cannot pass for
 * a gradient or a keyword.
 */
import type { CssDeclarations } from '@kernel/records/appearance';
import { type Amount, type StyleKind, numberOf } from './style-kind';

export interface BackgroundStyleForm {
  readonly type: 'solid' | 'gradient' | 'radial' | 'image';
  readonly solidValue: string;
  readonly gradientValue: string;
  readonly radialValue: string;
  readonly imageUrl: string;
  readonly imageRepeat: 'repeat' | 'no-repeat';
  readonly imageAttachment: 'fixed' | 'scroll';
  /** Percent. */
  readonly size: Amount;
}

/**
 * The group holds the address without its quotes: `url("a.png")` gives `a.png`. It ends at the
 * first closing parenthesis, so parentheses within an address have to be escaped when it is
 * written.
 */
const ADDRESS = /url\(\s*["']?([^)]*?)["']?\s*\)/;
/**
 * Global, to empty every address of a layered value. `ADDRESS` itself stays without the flag, as
 * `exec` would otherwise go on from where its last match ended.
 */
const ALL_ADDRESSES = new RegExp(ADDRESS, 'g');
const LINEAR = 'linear-gradient(90deg, black 0%, white 50%, black 100%)';

const count = (value: string, word: string) => value.split(word).length - 1;
/** The value with empty addresses, whose words mean nothing. */
const withoutAddresses = (value = '') => value.replace(ALL_ADDRESSES, 'url()');

/** An address may hold signs that would end it, or the text around it. */
const escapeAddress = (address: string) =>
  address.trim().replace(/['"()\\\s]/g, (sign) => `%${sign.charCodeAt(0).toString(16)}`);

function valueOf(form: BackgroundStyleForm): string {
  switch (form.type) {
    case 'solid':
      return form.solidValue;
    case 'gradient':
      return form.gradientValue;
    case 'radial':
      return form.radialValue;
    case 'image': {
      const { imageUrl, imageRepeat, imageAttachment, size } = form;
      // An address that is empty after trimming makes the whole value empty, and `writeBasicStyle`
      // drops empty values. An empty size falls back to 100%.
      const address = escapeAddress(imageUrl);
      return (
        address &&
        `url(${address}) ${imageRepeat} ${imageAttachment} top / ${numberOf(size) ?? 100}%`
      );
    }
  }
}

/** A colour, a gradient or a picture behind a section. */
export const backgroundStyle: StyleKind<BackgroundStyleForm> = {
  initial: {
    type: 'solid',
    solidValue: '#fff',
    gradientValue: LINEAR,
    radialValue: 'radial-gradient(circle at top, white 0%, black 100%)',
    imageUrl: '',
    imageRepeat: 'no-repeat',
    imageAttachment: 'fixed',
    size: 100,
  },

  properties: [
    'background',
    'background-color',
    'background-image',
    'background-size',
    'background-repeat',
    'background-attachment',
  ],

  toCss: (form) => ({ background: valueOf(form) }),

  fromCss(css: CssDeclarations): BackgroundStyleForm {
    const whole = css['background'] ?? '';
    const both = [whole, css['background-image'] ?? ''];
    const plain = withoutAddresses(whole);
    const plainBoth = both.map(withoutAddresses);
    const has = (word: string) => plainBoth.some((value) => value.includes(word));
    // Searches the emptied values but returns the original one at the same index. Without a match
    // the index is -1, which gives undefined and lets the defaults below step in.
    const gradient = (word: string) => both[plainBoth.findIndex((value) => value.includes(word))];
    const isColor = whole !== '' && !/radial|linear|url/.test(plain);
    // The first number of `background-size` wins; failing that, the percentage behind the slash
    // counts, so `fixed top / 50%` gives 50.
    const size = /\d+/.exec(css['background-size'] ?? '') ?? /(?<=\/ *)\d+(?=%)/.exec(plain);

    // The order decides when several words occur: a picture goes before a linear gradient, and
    // that before a radial one.
    return {
      type: has('url') ? 'image' : has('linear') ? 'gradient' : has('radial') ? 'radial' : 'solid',
      solidValue: isColor ? whole : (css['background-color'] ?? '#000'),
      gradientValue: gradient('linear') ?? LINEAR,
      radialValue:
        gradient('radial') ?? 'radial-gradient(circle at top, black 0%, white 50%, black 100%)',
      imageUrl: ADDRESS.exec(both.join(' '))?.[1] ?? '',
      imageRepeat:
        has('no-repeat') || css['background-repeat'] === 'no-repeat' ? 'no-repeat' : 'repeat',
      imageAttachment:
        has('fixed') || css['background-attachment'] === 'fixed' ? 'fixed' : 'scroll',
      size: Number(size?.[0] ?? 100),
    };
  },

  // Each property is counted by itself: a linear and a radial gradient in one `background` make 1
  // + 1 = 2 layers, more than the form can hold.
  conflicts(css: CssDeclarations): boolean {
    const layers = [css['background'], css['background-image']].map(withoutAddresses);
    const isLayered = layers.some(
      (value) => count(value, 'linear') + count(value, 'radial') + count(value, 'url(') > 1,
    );
    // The form has no field for a position, and `properties` does not list it, so it would outlast
    // a rewrite.
    const isPlaced = Boolean(css['background-image'] && css['background-position']);
    return isLayered || isPlaced || Boolean(css['background-blend-mode']);
  },
};
