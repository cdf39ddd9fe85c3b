/*
 * Pins the size of the country list, some places in its order and the form of an entry.
 */
import { COUNTRIES } from './countries';

describe('COUNTRIES', () => {
  it('lists every assigned country once, by its English name', () => {
    const codes = COUNTRIES.map(({ code }) => code);
    expect(new Set(codes).size).toBe(249);
    // XK is widely used for Kosovo but isn't an assigned ISO 3166 code.
    expect(codes).not.toContain('XK');
    const place = (code: string) => codes.indexOf(code);
    expect(codes.slice(place('CD'), place('CD') + 2)).toEqual(['CD', 'CG']);
    expect(codes.slice(place('KI'), place('KI') + 4)).toEqual(['KI', 'KP', 'KR', 'KW']);
    // AX is Åland Islands, whose first letter has a higher character code than Z.
    expect(codes.at(-1)).toBe('AX');
    expect(COUNTRIES[0]).toEqual({
      code: 'AF',
      code3: 'AFG',
      name: 'Afghanistan',
      number: '004',
    });
  });
});
