/*
 * Runs stored descriptions through processGameDescription with the injected HtmlReader and
 * compares the resulting HTML as a string. The cases cover escaped markup, signs typed as text,
 * and frames that turn into placeholders, vanish or stay.
 */
import { TestBed } from '@angular/core/testing';
import { HtmlReader } from '@kernel/browser/html-reader';
import { processGameDescription } from './process-game-description';

const VIDEO = 'https://youtube.com/embed/a';
/**
 * Address, width and height, in this order, as a JSON list. The result is serialised HTML, so an
 * ampersand in the address has to be expected as an entity.
 */
const placeholder = (...values: string[]) =>
  `<div class="replace-iframe">${JSON.stringify(values)}</div>`;

it.each([
  ['escaped markup', '&lt;p&gt;Salt &amp;amp; sand&lt;/p&gt;', '<p>Salt &amp; sand</p>'],
  [
    'keys and signs that the developer has typed',
    '<p>Press &lt;Enter&gt; if a&lt;b</p>',
    '<p>Press &lt;Enter&gt; if a&lt;b</p>',
  ],
  [
    'a video whose markup was pasted as text',
    `<p>&lt;iframe src="${VIDEO}"&gt;&lt;/iframe&gt;</p>`,
    `<p>${placeholder(VIDEO, '100%', 'auto')}</p>`,
  ],
  [
    'a video with its size',
    `<iframe width="560" height="315" src="${VIDEO}?a=1&amp;b=2"></iframe>`,
    placeholder(`${VIDEO}?a=1&b=2`, '560', '315').replace('&', '&amp;'),
  ],
  [
    'a video without a size',
    `<IFRAME SRC='${VIDEO}'></IFRAME>`,
    placeholder(VIDEO, '100%', 'auto'),
  ],
  ['a frame without an address', 'a<iframe></iframe>b', 'ab'],
  // The page's sanitiser removes it.
  [
    'a frame of another site',
    '<iframe src="https://a.test/"></iframe>',
    '<iframe src="https://a.test/"></iframe>',
  ],
])('shows %s', (_name, stored, shown) => {
  expect(processGameDescription(stored, TestBed.inject(HtmlReader))).toBe(shown);
});
