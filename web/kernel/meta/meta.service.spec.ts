/*
 * Checks what the meta service leaves in the head of a document made for each test, so the test
 * runner's own page stays untouched. Several tests call a method twice, as when one page follows
 * another, because the tags of the first must be replaced and not pile up. The language is fixed
 * to Spanish, which shows in the expected addresses and tags.
 */
import { DOCUMENT, LOCALE_ID } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { environment } from '@kernel/environment/environment';
import { MetaService } from './meta.service';

describe('MetaService', () => {
  let page: Document;
  let meta: MetaService;

  // Undefined when the tag is missing, which tells it from a tag with empty content.
  const content = (selector: string) =>
    page.querySelector(`meta[${selector}]`)?.getAttribute('content');
  // Reads `href` as written, since the property would give it resolved against the page's address.
  const links = (rel: string) =>
    [...page.querySelectorAll<HTMLLinkElement>(`link[rel="${rel}"]`)].map((link) => [
      link.hreflang,
      link.getAttribute('href'),
    ]);

  beforeEach(() => {
    page = document.implementation.createHTMLDocument('Old title');
    TestBed.configureTestingModule({
      providers: [
        { provide: DOCUMENT, useValue: page },
        { provide: LOCALE_ID, useValue: 'es' },
      ],
    });
    meta = TestBed.inject(MetaService);
  });

  // Only digits in brackets count as unread notifications: "(3)" stays and "(beta)" goes.
  it.each([
    ['Old title', 'New'],
    ['(3) Old title', '(3) New'],
    ['(beta) Old title', 'New'],
  ])('puts a new title in the place of "%s"', (before, after) => {
    page.title = before;
    meta.updateTitle('New');
    expect(page.title).toBe(after);
  });

  it('names one canonical address and both languages, for the last page', () => {
    meta.setCanonicalUrl('rules');
    meta.setCanonicalUrl('faq');
    const { SERVER } = environment;
    expect(content('property="og:url"')).toBe(`${SERVER}/es/faq`);
    expect(links('canonical')).toEqual([['', `${SERVER}/es/faq`]]);
    expect(links('alternate')).toEqual([
      ['es', `${SERVER}/es/faq`],
      ['en', `${SERVER}/en/faq`],
    ]);
  });

  it('describes the page once for each reader, and drops the profile of the page before', () => {
    meta.addProfile('Ana');
    meta.updateAll('A', 'first', 'a.png', true);
    expect(content('property="profile:username"')).toBe('Ana');
    expect(content('property="og:type"')).toBeUndefined();

    meta.updateAll('B', 'second', 'b.png');
    expect(content('property="profile:username"')).toBeUndefined();
    // Tags stand in the order of their creation, as later calls change them in place. `og:type`
    // comes last because the first call, which kept the profile, didn't write it.
    expect(
      [...page.querySelectorAll('meta')].map((tag) => [tag.attributes[0]?.value, tag.content]),
    ).toEqual([
      ['description', 'second'],
      ['og:title', 'B'],
      ['og:description', 'second'],
      ['og:image', 'b.png'],
      ['og:locale', 'es'],
      ['twitter:title', 'B'],
      ['twitter:description', 'second'],
      ['twitter:image', 'b.png'],
      ['Content-Language', 'es'],
      ['og:type', 'website'],
    ]);
  });

  it('keeps one block of structured data and one icon', () => {
    const factory = { createElement: (name: string) => page.createElement(name) };
    meta.setJsonLdSchemaScript(factory, '{"a":1}');
    meta.setJsonLdSchemaScript(factory, '{"b":"</script>"}');
    const scripts = page.querySelectorAll('script[type="application/ld+json"]');
    const [text, ...others] = [...scripts].map((script) => script.textContent);
    expect([JSON.parse(text!), others]).toEqual([{ b: '</script>' }, []]);
    // The closing tag has to survive parsing although the text itself holds no "<".
    expect(text).not.toContain('<');

    // The page starts without an icon, so the first call adds the link and the second changes it.
    meta.setFavicon('game.ico');
    meta.resetFavicon();
    expect(links('icon')).toEqual([['', 'assets/favicon.ico']]);
  });
});
