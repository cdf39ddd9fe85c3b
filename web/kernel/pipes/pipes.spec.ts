/*
 * Checks five pipes by calling `transform` directly, without a template, mostly with tables of
 * input and expected output. Only `SafePipe` is made in an injection context, and its result is
 * read through Angular's sanitizer.
 */
import { PLATFORM_ID, SecurityContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DomSanitizer } from '@angular/platform-browser';
import { CallbackPipe } from './callback.pipe';
import { SafePipe } from './safe.pipe';
import { SrcsetPipe } from './srcset.pipe';
import { TimeAgoPipe } from './time-ago.pipe';
import { TranslateGenrePipe } from './translate-genre.pipe';

describe('timeago', () => {
  // A clock that stands still keeps the test and the pipe at the same instant; a few milliseconds
  // more could push a case over an edge.
  beforeEach(() => vi.useFakeTimers({ now: 1_800_000_000_000 }));
  afterEach(() => vi.useRealTimers());

  // Units are cut, not rounded: 90 seconds are one minute. 730 days aren't turned into years. Half
  // a second ahead reads "in 0 seconds", so the direction outlives the cut.
  it.each([
    [59, 'en', '59 seconds ago'],
    [90, 'en', '1 minute ago'],
    [25 * 3600, 'es', 'hace 1 día'],
    [730 * 86_400, 'en', '730 days ago'],
    [0, 'en', '0 seconds ago'],
    [-0.5, 'en', 'in 0 seconds'],
    [-7200, 'es', 'dentro de 2 horas'],
  ])('reads %d seconds ago (%s) as "%s"', (seconds, locale, phrase) => {
    const date = new Date(Date.now() - seconds * 1000);
    expect(new TimeAgoPipe().transform(date, locale)).toBe(phrase);
    expect(new TimeAgoPipe().transform(date.toISOString(), locale)).toBe(phrase);
  });
});

// Of two "large" the last changes; one after an underscore doesn't. A query stays, and a missing
// name gives an empty text.
it.each([
  ['banner-large-alt-large.webp', 'banner-large-alt-small.webp'],
  ['cover_large.webp', 'cover_large.webp'],
  ['large.webp?t=1', 'small.webp?t=1'],
  ['', ''],
  [null, ''],
])('srcset finds the small version of %j', (name, small) => {
  expect(new SrcsetPipe().transform(name, 'small')).toBe(small);
});

// A list is split at commas and joined with a space added; a genre without translation stays as it
// is.
it.each([
  ['Open World', 'es', 'Mundo Abierto'],
  ['all', 'en', 'All genres'],
  ['Action,Horror', 'es', 'Acción, Terror'],
  ['Roguelike', 'en', 'Roguelike'],
])('translateGenre reads %j (%s) as "%s"', (genres, locale, labels) => {
  expect(new TranslateGenrePipe().transform(genres, locale)).toBe(labels);
});

it('filterTitle keeps the records whose title contains the text', () => {
  const games = [{ title: 'Moon Race' }, { title: 'Tides' }];
  const pipe = new CallbackPipe();
  expect(pipe.transform(games, 'MOON')).toEqual([games[0]]);
  // `toBe`, since without a text the very same array comes back, not a copy.
  expect(pipe.transform(games, '')).toBe(games);
  expect(pipe.transform(undefined, 'moon')).toBeUndefined();
});

describe('safe', () => {
  // The sanitizer gives the address back only when the pipe has marked it as a resource address;
  // null means that the frame gets no source.
  const source = (url: string) => {
    const trusted = TestBed.runInInjectionContext(() => new SafePipe()).transform(url);
    return TestBed.inject(DomSanitizer).sanitize(SecurityContext.RESOURCE_URL, trusted);
  };

  it.each(['https://www.youtube.com/embed/a-B_9', 'https://youtu.be/embed/abc'])(
    'lets a frame load %s',
    (url) => expect(source(url)).toBe(url),
  );

  // The host must match to the letter, dots included, and nothing may follow the video's id,
  // neither a query nor a second line.
  it.each([
    'https://wwwxyoutube.com/embed/abc',
    'https://youtubexcom/embed/abc',
    'https://youtube.com.evil.test/embed/abc',
    'https://www.youtube.com/embed/abc?autoplay=1',
    'https://www.youtube.com/embed/abc\nhttps://evil.test',
    'javascript:alert(1)//youtube.com/embed/abc',
  ])('gives no source for %j', (url) => expect(source(url)).toBeNull());

  it('leaves frames to the browser', () => {
    // Has to come before `source`, whose first use of the injector fixes the providers.
    TestBed.configureTestingModule({ providers: [{ provide: PLATFORM_ID, useValue: 'server' }] });
    expect(source('https://www.youtube.com/embed/abc')).toBeNull();
  });
});
