/*
 * Applies what `withReadableText` gives to an element and reads the computed colour, since the
 * result is a CSS expression that the style engine has to work out.
 */
import { withReadableText } from './readable-text';

describe('withReadableText', () => {
  it.each([
    ['#fff', 'dark'],
    ['white', 'dark'],
    ['#FFF8E1FF', 'dark'],
    ['#ff8ac4', 'dark'],
    ['#c02080', 'light'],
    ['rgba(255, 255, 255, 0.1)', 'light'],
    ['linear-gradient(180deg, pink 0%, hsl(40 90% 80%) 100%)', 'dark'],
    ['radial-gradient(ellipse at bottom, #1b2735 0%, #090a0f 100%)', 'light'],
    ['linear-gradient(to right, red, transparent)', 'light'],
    ['url(https://pictures.test/sky.png) no-repeat fixed', 'inherited'],
  ])('makes text on %s %s', (background, expected) => {
    const section = document.body.appendChild(document.createElement('section'));
    // The paragraph inherits this colour when none is set, as for the row with only a `url()`.
    section.style.cssText = 'color: rgb(1, 2, 3); --color-surface: #1a1a1a';
    const text = section.appendChild(document.createElement('p'));
    for (const [name, value] of Object.entries(withReadableText({ background }))) {
      text.style.setProperty(name, value);
    }
    const { color } = getComputedStyle(text);
    // For `#fff`, 80% white and 20% `#1a1a1a` give a grey of about 209 per channel, whose
    // lightness is above 0.55, so `clamp` ends at 0.2; dark mixes end at 0.97.
    const tones: Record<string, string> = {
      'oklch(0.2 0 0)': 'dark',
      'oklch(0.97 0 0)': 'light',
      'rgb(1, 2, 3)': 'inherited',
    };
    expect(tones[color] ?? color).toBe(expected);
    section.remove();
  });

  it('leaves a colour that was chosen', () => {
    const css = { background: '#fff', color: 'gold' };
    // `toBe` asks for the same object, not a copy.
    expect(withReadableText(css)).toBe(css);
  });

  it('says the weights of the appearance editor as browsers know them', () => {
    expect(withReadableText({ 'font-weight': 'medium' })).toEqual({ 'font-weight': '500' });
  });
});
