/*
 * Tests which addresses may be framed, and how placeholders in a description become frames. The
 * first part gives single addresses to isFrameAllowed, and the second runs
 * replaceFramePlaceholders over an element with both allowed and refused entries.
 */
import { EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { isFrameAllowed, replaceFramePlaceholders } from './frame-placeholders';

// The host must match a listed one as a whole, including any port: youtube.com:8080 fails, and so
// does a listed name that is only the start of a longer host or part of the query. Values that are
// no string, such as null, are refused before parsing.
it.each([
  ['https://www.youtube.com/embed/a', true],
  ['https://youtube.com/embed/a', true],
  ['https://store.steampowered.com/widget/1', true],
  ['http://www.youtube.com/embed/a', false],
  ['https://m.youtube.com/embed/a', false],
  ['https://youtube.com:8080/embed/a', false],
  ['https://youtube.com.evil.example/', false],
  ['https://evil.example/?youtube.com', false],
  ['javascript:alert("https://youtube.com")', false],
  ['/embed/a', false],
  [null, false],
])('may %s be framed: %s', (address, isAllowed) => {
  expect(isFrameAllowed(address)).toBe(isAllowed);
});

it('puts frames into the placeholders, and leaves those that it does not trust', () => {
  const description = document.createElement('p');
  description.innerHTML = `
    <div class="replace-iframe">["https://www.youtube.com/embed/a", "560", "315"]</div>
    <div class="replace-iframe">["javascript:alert(1)", "1", "1"]</div>
    <div class="replace-iframe">no list</div>
    <div class="replace-iframe">["https://store.steampowered.com/widget/1", 646, 190]</div>`;
  replaceFramePlaceholders(description, TestBed.inject(EnvironmentInjector));

  const frames = [...description.querySelectorAll('iframe')];
  // The last placeholder has its size as JSON numbers; the frame's properties give them back as
  // strings.
  expect(frames.map(({ src, width, height }) => [src, width, height])).toEqual([
    ['https://www.youtube.com/embed/a', '560', '315'],
    ['https://store.steampowered.com/widget/1', '646', '190'],
  ]);
  // A replaced placeholder loses its class, so this finds just the two left alone, with their text
  // unchanged. Text that is no JSON reads as an empty list, which has no address.
  expect(
    [...description.querySelectorAll('.replace-iframe')].map(({ textContent }) => textContent),
  ).toEqual(['["javascript:alert(1)", "1", "1"]', 'no list']);
});
