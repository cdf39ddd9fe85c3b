/*
 * Tests how a stored description is turned into the one to show, by comparing whole HTML strings.
 * The two helpers build the stored form of a typed frame and the expected placeholder, so each
 * case names only what differs.
 */
import { TestBed } from '@angular/core/testing';
import { HtmlReader } from '@kernel/browser/html-reader';
import { processDescription } from './process-description';

const VIDEO = 'https://www.youtube.com/embed/a';
const typed = (attributes: string) => `&lt;iframe ${attributes}&gt;&lt;/iframe&gt;`;
/**
 * The values are compared as serialised HTML, so an ampersand in an address has to be given here
 * as &amp;.
 */
const placeholder = (...values: string[]) =>
  `<div class="replace-iframe">${JSON.stringify(values)}</div>`;

// A typed frame without a size gets 100% and auto, while a real one keeps empty strings for what
// it lacks. Refused frames come back exactly as they were stored.
it.each([
  ['a typed video', typed(`src="${VIDEO}"`), placeholder(VIDEO, '100%', 'auto')],
  [
    'a typed video with its size',
    typed(`width="560" height="315" src="${VIDEO}"`),
    placeholder(VIDEO, '560', '315'),
  ],
  [
    'a video as the editor keeps what was pasted',
    typed(`width=&quot;560&quot;&nbsp;src=&quot;${VIDEO}?a=1&amp;b=2&quot; allow=&quot;x; y&quot;`),
    placeholder(`${VIDEO}?a=1&amp;b=2`, '560', 'auto'),
  ],
  ['a typed frame of another site', typed('src="https://a.test/"'), typed('src="https://a.test/"')],
  ['a typed frame without a whole address', typed('src="embed/a"'), typed('src="embed/a"')],
  ['a real video', `<iframe src="${VIDEO}"></iframe>`, placeholder(VIDEO, '', '')],
  // The page's sanitiser removes it.
  [
    'a real frame of another site',
    '<iframe src="https://a.test/"></iframe>',
    '<iframe src="https://a.test/"></iframe>',
  ],
])('prepares %s', (_name, stored, shown) => {
  expect(processDescription(stored, TestBed.inject(HtmlReader))).toBe(shown);
});
