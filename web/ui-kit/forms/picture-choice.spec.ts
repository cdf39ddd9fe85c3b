/*
 * Tests what a choice keeps, refuses and offers for saving. `pick` gets made-up bytes, as its
 * answer rests on the media type alone, while `take` gets contents that a browser can or cannot
 * draw.
 */
import { pictureFile } from '@backend/testing/pictures';
import { PictureChoice } from './picture-choice';

const picture = (type: string, size = 10) =>
  new File([new Uint8Array(size)], 'picture', { type: `image/${type}` });

describe('PictureChoice', () => {
  // The limit is 100 bytes: a gif of 100 passes and one of 101 doesn't. The webp of 200 is fine
  // because a format to be cropped is only returned, not kept or measured.
  it.each([
    ['png', 10, 'png', 'fine'],
    ['webp', 200, 'webp', 'fine'],
    ['gif', 100, undefined, 'fine'],
    ['gif', 101, undefined, 'too large'],
    ['svg+xml', 10, undefined, 'unreadable'],
  ])('picks a %s of %d bytes', (type, size, format, state) => {
    const choice = new PictureChoice(100);
    expect(choice.pick(picture(type, size))).toBe(format);
    expect(choice.isInvalid()).toBe(state === 'too large');
    expect(choice.isUnreadable()).toBe(state === 'unreadable');
  });

  it('takes what the server reads as it is, draws anew what only browsers do, and refuses the rest', async () => {
    const choice = new PictureChoice(50_000);
    const drawing = '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"></svg>';
    const photo = await pictureFile('photo.png');
    for (const [file, taken] of [
      [photo, photo],
      [new File([drawing.padEnd(90_000)], 'cup.svg', { type: 'image/svg+xml' }), 'cup.webp'],
      [new File(['words'], 'words.png', { type: 'image/png' }), undefined],
    ] as const) {
      await choice.take(file);
      expect(typeof taken === 'string' ? choice.file()?.name : choice.file()).toBe(taken);
      // The drawing has 90,000 bytes where 50,000 are allowed, yet it isn't invalid, since the
      // size is measured again on the webp made from it.
      expect([choice.isInvalid(), choice.isUnreadable()]).toEqual([false, !taken]);
    }
  });

  it('saves the chosen file, else the name in use, and knows "none" from "not loaded"', () => {
    const choice = new PictureChoice(100);
    expect(choice.value).toBeUndefined();
    choice.assign(null);
    expect(choice.value).toBe('');
    choice.assign('a-large.webp');
    expect(choice.value).toMatch(/^a-large\.webp\?\d+$/);
    const file = picture('png');
    // Needs no await here: `take` keeps the file before its first wait.
    choice.take(file);
    expect(choice.value).toBe(file);
  });
});
