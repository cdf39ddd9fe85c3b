/*
 * Feeds small pieces of markup to the sanitiser and compares the whole string that comes out, so
 * that quoting and leftover blanks count as well.
 */
import { SecurityContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { RichTextSanitizer } from './rich-text.sanitizer';

// One address in the local network costs a srcset all its addresses. A class written inside a
// title stays there as text, its quotation marks encoded. The last row has no tag, but its
// quotation marks keep it from being returned as it is.
it.each([
  [
    '<p class="ql-align-center ql-size-large">Hi</p>',
    '<p class="ql-align-center ql-size-large">Hi</p>',
  ],
  ['<p class="cc-window ql-indent-1 cc-banner">Hi</p>', '<p class="ql-indent-1">Hi</p>'],
  ["<b CLASS='button'>Hi</b>", '<b>Hi</b>'],
  ['<b title=\'x class="button"\' class=card>Hi</b>', '<b title="x class=&#34;button&#34;">Hi</b>'],
  ['<b class="a&quot; class=&quot;button">Hi</b>', '<b>Hi</b>'],
  ['<img src="https://a.test/a.png">', '<img src="https://a.test/a.png">'],
  ['<img src="http://192.168.1.1/off">', '<img>'],
  ['<img src="//nas/off">', '<img>'],
  ['<img srcset="https://a.test/a.png 1x, https://router.lan/off 2x">', '<img>'],
  [
    '<DIALOG open>dialog <a href="/" tabindex="1" accesskey="s">Sign in</a></DIALOG>',
    '<div open="">dialog <a href="/">Sign in</a></div>',
  ],
  [
    '<audio src="https://a.test/a" autoplay loop></audio>',
    '<audio src="https://a.test/a" loop=""></audio>',
  ],
  [' class="button"', ' class=&#34;button&#34;'],
])('shows %s as %s', (text, shown) => {
  const sanitizer = TestBed.inject(RichTextSanitizer);
  expect(sanitizer.sanitize(SecurityContext.HTML, text)).toBe(shown);
});
