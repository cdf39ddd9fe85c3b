/*
 * Checks the four style forms through the functions that the editor uses, not through the single
 * kinds. Tables cover writing a form as CSS, reading CSS into forms and finding conflicts; a last
 * test goes through writing, reading and removing a border in turn.
 */
import type { CssDeclarations } from '@kernel/records/appearance';
import {
  type BasicStyles,
  type StyleName,
  conflicts,
  initialStyle,
  readBasicStyles,
  writeBasicStyle,
} from './basic-styles';
import { onAllSides } from './border-style';

const LINEAR = 'linear-gradient(90deg, red 0%, blue 100%)';
const RADIAL = 'radial-gradient(circle at top, red 0%, blue 100%)';
/**
 * Has "linear" in its name on purpose: the rows with this picture fail if words inside an address
 * are taken for a gradient.
 */
const PICTURE = 'https://pictures.test/linear-sky.png';

/**
 * Lays the change over the initial form and writes the result into the given CSS, so a row names
 * only what differs from a newly added form.
 */
const add = (name: StyleName, change: object = {}, css: CssDeclarations = {}) => {
  const styles = { [name]: { ...initialStyle(name)[name], ...change } } as BasicStyles;
  return writeBasicStyle(css, name, styles);
};

describe('Basic styles', () => {
  // The odd inputs are the point here. An emptied shadow size becomes 0px and a distance of `3px`
  // is read as 3, but a text shadow size of `3px` is no plain number and leaves the shadow out.
  // The quotes in the address have the character code 39, hexadecimal 27, and so become %27.
  it.each<[StyleName, object, CssDeclarations]>([
    ['background', {}, { background: '#fff' }],
    ['background', { type: 'gradient', gradientValue: LINEAR }, { background: LINEAR }],
    [
      'background',
      { type: 'image', imageUrl: `${PICTURE}?a='b'` },
      { background: `url(${PICTURE}?a=%27b%27) no-repeat fixed top / 100%` },
    ],
    ['background', { type: 'image' }, {}],
    [
      'background',
      { type: 'image', imageUrl: PICTURE, size: '' },
      { background: `url(${PICTURE}) no-repeat fixed top / 100%` },
    ],
    ['shadow', {}, { 'box-shadow': '0px 0px 15px #000' }],
    ['shadow', { size: '', leftDistance: '3px' }, { 'box-shadow': '3px 0px 0px #000' }],
    ['shadow', { type: 'inset', leftDistance: -2 }, { 'box-shadow': 'inset -2px 0px 15px #000' }],
    ['text', { textShadowSize: '3px' }, { color: '#fff', 'font-weight': 'normal' }],
    [
      'text',
      { textShadowSize: '3', fontFamily: 'math' },
      {
        color: '#fff',
        'font-weight': 'normal',
        'font-family': 'math',
        'text-shadow': '0px 0px 3px #000',
      },
    ],
    [
      'border',
      { radius: '8', borderLeftSize: 4 },
      {
        'border-top': '1px solid #fff',
        'border-right': '1px solid #fff',
        'border-bottom': '1px solid #fff',
        'border-left': '4px solid #fff',
        'border-radius': '8px',
      },
    ],
  ])('writes the form %s %j', (name, change, css) => {
    // An extra property fails the row too, so the rows also show what must not be written, such as
    // a `font-family` for the choice "none".
    expect(add(name, change)).toEqual(css);
  });

  // For `border: none` the only part stands where the width is expected and holds no number. So
  // the width falls to 0, and style and colour take their defaults, solid and #fff.
  it.each<[CssDeclarations, object]>([
    [{}, {}],
    [{ 'flex-grow': '1' }, {}],
    [{ background: 'red' }, { background: { type: 'solid', solidValue: 'red' } }],
    [{ 'background-color': 'red' }, { background: { type: 'solid', solidValue: 'red' } }],
    [{ background: LINEAR }, { background: { type: 'gradient', gradientValue: LINEAR } }],
    [{ 'background-image': RADIAL }, { background: { type: 'radial', radialValue: RADIAL } }],
    [
      { background: `url("${PICTURE}") no-repeat fixed top / 50%` },
      {
        background: {
          type: 'image',
          imageUrl: PICTURE,
          imageRepeat: 'no-repeat',
          imageAttachment: 'fixed',
          size: 50,
        },
      },
    ],
    [
      { 'box-shadow': 'inset -1px 2px 3px red' },
      { shadow: { type: 'inset', color: 'red', size: 3, topDistance: 2, leftDistance: -1 } },
    ],
    [{ 'box-shadow': 'red 1px 2px 3px' }, { shadow: { type: 'outset', color: 'red' } }],
    [{ 'font-weight': '600' }, { text: { weight: 'medium', fontFamily: 'none' } }],
    [{ 'font-weight': '700' }, { text: { weight: 'bold' } }],
    [{ 'font-family': 'sans-serif' }, { text: { fontFamily: 'sans-serif' } }],
    [{ border: 'none' }, { border: onAllSides(0, '#fff', 'solid') }],
    [{ 'border-radius': '12px' }, { border: { radius: 12 } }],
    [
      { 'border-width': '2px', 'border-style': 'dotted', 'border-color': 'red' },
      { border: onAllSides(2, 'red', 'dotted') },
    ],
    [
      { border: '2px dotted red', 'border-top-color': 'blue' },
      { border: { ...onAllSides(2, 'red', 'dotted'), borderTopColor: 'blue' } },
    ],
  ])('reads the forms of %j', (css, forms) => {
    const read = readBasicStyles(css);
    // `toMatchObject` passes over forms that a row does not name, so the names are compared
    // separately. That also proves that unrelated CSS such as `flex-grow` opens no form.
    expect(Object.keys(read)).toEqual(Object.keys(forms));
    expect(read).toMatchObject(forms);
  });

  // Both `0px 0px 15px 3px #000` and `inset 0px 0px 15px #000` have five parts, but only the first
  // conflicts, since the form has no field for the spread while it does know "inset". Georgia
  // conflicts even alone, as the form offers generic families only.
  it.each<[StyleName, CssDeclarations, boolean]>([
    ['background', { background: `${LINEAR}, ${RADIAL}` }, true],
    ['background', { 'background-image': `${LINEAR}, ${LINEAR}` }, true],
    ['background', { background: LINEAR, 'background-blend-mode': 'color' }, true],
    ['background', { background: `url(${PICTURE}) no-repeat` }, false],
    ['shadow', { 'box-shadow': '0px 0px 15px 3px #000' }, true],
    ['shadow', { 'box-shadow': 'inset 0px 0px 15px #000' }, false],
    ['shadow', { 'box-shadow': 'inset 0px 0px 15px rgba(0, 0, 0, 0.5)' }, true],
    ['border', { 'border-top': '1px solid rgb(0 0 0)' }, true],
    ['text', { 'font-family': 'Georgia, serif' }, true],
    ['text', { 'font-family': 'Georgia' }, true],
    ['text', { 'font-family': 'monospace' }, false],
    ['border', { 'border-radius': '50%' }, true],
    ['border', { 'border-radius': '5px 9px' }, true],
    ['border', { 'border-radius': '5px', border: '1px solid red' }, false],
  ])('finds the form %s in conflict with %j: %s', (name, css, expected) => {
    expect(conflicts(name, css)).toBe(expected);
  });

  it('lets a form replace all that it was read from, and nothing else', () => {
    // The border form speaks for the first two properties and must replace both; `opacity` belongs
    // to no form and must stay.
    const css = { border: '9px solid red', 'border-top-color': 'blue', opacity: '0.5' };
    const written = add('border', {}, css);
    expect(written).toMatchObject({ 'border-top': '1px solid #fff', opacity: '0.5' });
    // Would fail if the old `border` were left behind, because its 9px is read before the width in
    // `border-top`.
    expect(readBasicStyles(written).border).toEqual(initialStyle('border').border);
    // Without a border form among the styles, the properties of that form go and no new ones come.
    expect(writeBasicStyle(written, 'border', {})).toEqual({ opacity: '0.5' });
  });
});
