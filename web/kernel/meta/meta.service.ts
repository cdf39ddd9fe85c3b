/*
 * Writes the title, meta tags, links and structured data of the document's head. Parts are updated
 * in place or removed before they are added again, since the head outlives the pages shown in it
 * and would otherwise gather their leftovers. `updateAll` covers the texts and `setCanonicalUrl`
 * the addresses; the profile, robots tag, structured data and icon have methods of their own to
 * set and undo them.
 */
import { DOCUMENT, Injectable, LOCALE_ID, Renderer2, inject } from '@angular/core';
import { Meta, Title } from '@angular/platform-browser';
import { environment } from '@kernel/environment/environment';

/**
 * Each is the first part of a path and the `hreflang` of a link.
 */
const LOCALES = ['es', 'en'];

/** Keeps the document's head in line with the page shown. */
@Injectable({ providedIn: 'root' })
export class MetaService {
  private readonly document = inject(DOCUMENT);
  private readonly locale = inject(LOCALE_ID);
  private readonly meta = inject(Meta);
  private readonly title = inject(Title);

  /** Keeps the number of unread notifications that may stand before the title. */
  updateTitle(title: string): void {
    // From "(3) Old title" it takes "(3)"; "(beta)" has no digits and goes with the old title.
    const unread = /^\(\d+\)/.exec(this.title.getTitle());
    this.title.setTitle(unread ? `${unread[0]} ${title}` : title);
  }

  updateDescription(description: string): void {
    this.meta.updateTag({ name: 'description', content: description });
  }

  updateOpenGraph(title: string, description: string, image: string): void {
    this.meta.updateTag({ property: 'og:title', content: title });
    this.meta.updateTag({ property: 'og:description', content: description });
    this.meta.updateTag({ property: 'og:image', content: image });
    this.meta.updateTag({ property: 'og:locale', content: this.locale });
  }

  updateTwitterCard(title: string, description: string, image: string): void {
    this.meta.updateTag({ property: 'twitter:title', content: title });
    this.meta.updateTag({ property: 'twitter:description', content: description });
    this.meta.updateTag({ name: 'twitter:image', content: image });
  }

  /**
   * Drops the profile of the page before unless `keepProfile` is true, as it must be when
   * `addProfile` was called first.
   */
  updateAll(title: string, description: string, image: string, keepProfile = false): void {
    this.updateTitle(title);
    this.updateDescription(description);
    this.updateOpenGraph(title, description, image);
    this.updateTwitterCard(title, description, image);
    // Angular derives a selector from `name` or `property` only. Without the one given here, each
    // call would add another tag.
    this.meta.updateTag(
      { httpEquiv: 'Content-Language', content: this.locale },
      'http-equiv="Content-Language"',
    );
    if (!keepProfile) this.removeProfile();
  }

  addProfile(nick: string): void {
    this.meta.updateTag({ property: 'profile:username', content: nick });
  }

  /**
   * Makes the page an ordinary website again, so `og:type` is written even when there was no
   * profile.
   */
  removeProfile(): void {
    this.meta.updateTag({ property: 'og:type', content: 'website' });
    this.meta.removeTag('property="profile:username"');
  }

  addRobotsNoIndex(): void {
    this.meta.updateTag({ name: 'robots', content: 'noindex, nofollow' });
  }

  removeRobotsNoIndex(): void {
    this.meta.removeTag('name="robots"');
  }

  /** Tells search engines where the same page stands in each language. */
  addAlternateLanguageLink(path: string): void {
    // Takes away all alternate links, also ones added elsewhere, so that a second call doesn't
    // double them.
    Array.from(this.document.querySelectorAll('link[rel="alternate"]'), (link) => link.remove());
    for (const locale of LOCALES) {
      this.addLink('alternate', this.addressOf(path, locale)).hreflang = locale;
    }
  }

  /**
   * Renews the alternate links too, so callers needn't. The path goes without language or leading
   * slash: "faq" becomes "/es/faq" below the server's address.
   */
  setCanonicalUrl(path: string): void {
    const address = this.addressOf(path, this.locale);
    this.meta.updateTag({ property: 'og:url', content: address });
    this.document.querySelector('link[rel="canonical"]')?.remove();
    this.addLink('canonical', address);
    this.addAlternateLanguageLink(path);
  }

  /**
   * Takes JSON that is already serialised. There "<" can stand only within strings, where the
   * escape reads back as the same character.
   */
  setJsonLdSchemaScript(renderer: Pick<Renderer2, 'createElement'>, json: string): void {
    this.removeJsonLdSchemaScript();
    const script: HTMLScriptElement = renderer.createElement('script');
    script.type = 'application/ld+json';
    // Within the page's HTML, a text of a user could end the element otherwise.
    script.textContent = json.replaceAll('<', '\\u003c');
    this.document.head.appendChild(script);
  }

  removeJsonLdSchemaScript(): void {
    this.document.querySelector('script[type="application/ld+json"]')?.remove();
  }

  setFavicon(url: string): void {
    // `*=` also finds "shortcut icon"; a link is added only when there is none.
    const link =
      this.document.querySelector<HTMLLinkElement>('link[rel*="icon"]') ??
      this.addLink('icon', url);
    link.type = 'image/x-icon';
    link.href = url;
  }

  resetFavicon(): void {
    this.setFavicon('assets/favicon.ico');
  }

  private addressOf(path: string, locale: string): string {
    return `${environment.SERVER}/${locale}/${path}`;
  }

  private addLink(rel: string, href: string): HTMLLinkElement {
    const link = this.document.createElement('link');
    link.rel = rel;
    link.href = href;
    this.document.head.appendChild(link);
    return link;
  }
}
