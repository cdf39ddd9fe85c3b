/*
 * Feeds style texts to `getTrustedCSS` and checks three outcomes: declarations given back, a
 * refusal with its message, and a refusal before an address is called. A fake `Image` takes the
 * place of the browser's, so nothing is fetched; it notes each address in `called`, which starts
 * empty for every test.
 */
import { TestBed } from '@angular/core/testing';
import { CssValidationService } from './css-validation.service';

const IMAGE = 'https://pictures.test/sky.png';
const NO_JSON = 'Invalid JSON';
const NO_IMAGE =
  'Only image urls are allowed inside url(), verify that it is an image or check that the url is safe';
/**
 * The name is reported as it was written, so `minWidth` does not turn into `min-width` here.
 */
const banned = (name: string) => `${name} is an invalid CSS property. Sorry`;
/**
 * `JSON.stringify` escapes quotes and backslashes in the value, so such rows are refused for their
 * address and not as invalid JSON.
 */
const background = (value: string) => JSON.stringify({ background: value });

describe('CssValidationService', () => {
  let service: CssValidationService;
  let called: string[];

  beforeEach(() => {
    called = [];
    class FakeImage {
      onload?: () => void;
      onerror?: () => void;

      set src(address: string) {
        called.push(address);
        // The handlers run after the setter has returned, as with a real load; an address with
        // `broken` in it fails, others load.
        queueMicrotask(() => (address.includes('broken') ? this.onerror?.() : this.onload?.()));
      }
    }
    vi.stubGlobal('Image', FakeImage);
    service = TestBed.inject(CssValidationService);
  });

  afterEach(() => vi.unstubAllGlobals());

  // Line breaks are dropped, single quotes are read as double ones, and numbers come back as text:
  // 8 becomes `'8'`.
  it.each([
    ['{}', {}],
    [`{'color': '#fff', 'flex-grow': '1'}`, { color: '#fff', 'flex-grow': '1' }],
    ['{"border": "1px\n solid"}', { border: '1px solid' }],
    ['{"font-family": "Curlz"}', { 'font-family': 'Curlz' }],
    ['{"border-radius": 8, "opacity": 0.5}', { 'border-radius': '8', opacity: '0.5' }],
    [background(`url(${IMAGE})`), { background: `url(${IMAGE})` }],
    [background('url(https://a.test/A.PNG?w=200)'), expect.anything()],
    [background('URL(https://a.test/imagepng#top)'), expect.anything()],
  ])('trusts %s', async (style, declarations) => {
    expect(await service.getTrustedCSS(style)).toEqual(declarations);
    expect(service.errorMessage).toBe('');
  });

  // Checks go from JSON to property names to addresses, so the row with `url(broken)` and `height`
  // is refused for `height`. `'Rubik'` within double quotes becomes `""Rubik""`, which is no JSON.
  it.each([
    ['', NO_JSON],
    ['null', NO_JSON],
    [`{"font-family": "'Rubik'"}`, NO_JSON],
    ['{"color": "red", "top": "0", "left": "0"}', banned('top')],
    ['{"Position": "fixed"}', banned('Position')],
    ['{"minWidth": "100vw"}', banned('minWidth')],
    ['{"setProperty": "red"}', banned('setProperty')],
    ['{"0": "red"}', banned('0')],
    ['{"WebkitTransform": "scale(9)"}', banned('WebkitTransform')],
    ['{"-webkit-transform": "scale(9)"}', banned('-webkit-transform')],
    ['{"translate": "0 -100vh"}', banned('translate')],
    ['{"margin-block-start": "-100vh"}', banned('margin-block-start')],
    ['{"inset": "0"}', banned('inset')],
    [String.raw`{"--u": "\"https://a.test/a.png\""}`, NO_IMAGE],
    [`{"background": "url(broken)", "height": "1px"}`, banned('height')],
    [background('url(https://a.test/broken.png)'), NO_IMAGE],
    [background(`url(${IMAGE}), url(https://a.test/broken.png)`), NO_IMAGE],
  ])('refuses %s', async (style, message) => {
    // The service throws the message itself, not an `Error`, so `toBe` compares strings.
    await expect(service.getTrustedCSS(style)).rejects.toBe(message);
    expect(service.errorMessage).toBe(message);
  });

  it.each([
    ['plain HTTP', 'url(http://a.test/a.png)'],
    ['this computer', 'url(https://LOCALHOST/a.png)'],
    ['this computer by its full name', 'url(https://localhost./a.png)'],
    ['a name of the own network', 'url(https://nas/a.png)'],
    ['a printer', 'url(https://printer.local/a.png)'],
    ['a long numeric address', 'url(https://[::1]/a.png)'],
    ['an address from a custom property', 'image-set(var(--u) 1x)'],
    ['a numeric address', 'url(https://10.0.0.7/a.png)'],
    ['a numeric address in disguise', 'url(https://2130706433/a.png)'],
    ['no image', 'url(https://a.test/a.svg)'],
    ['no absolute address', 'url(a.png)'],
    ['quotes', `url("${IMAGE}")`],
    ['an unfinished reference', `url(${IMAGE}`],
    ['capitals', 'Url(http://a.test/a.png)'],
    ['an escaped function name', 'u\\72l(http://a.test/a.png)'],
    ['an escaped host', 'url(https://a.test\\@10.0.0.7/a.png)'],
    ['an address without url()', 'image-set("http://a.test/a.png" 1x)'],
  ])('refuses %s without calling the address', async (_, value) => {
    await expect(service.getTrustedCSS(background(value))).rejects.toBe(NO_IMAGE);
    // An address is loaded last, after the tests of host and extension; even `a.svg` on a public
    // host must not get that far.
    expect(called).toEqual([]);
  });
});
