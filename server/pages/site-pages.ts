import { setTimeout as wait } from 'node:timers/promises';
import type { Drawn } from './messages.ts';

export interface SitePage {
  readonly html: string;
  readonly status: 200 | 404;
}

/** Milliseconds for which a page serves the next visitors. */
const KEPT_FOR = 30_000;
const MOST_KEPT = 300;

/** Characters of them all together: one with pictures in its texts may have ten million. */
const MOST_CHARACTERS = 50_000_000;

/** Whoever comes while more are being drawn would wait longer than for their own browser. */
const MOST_AT_ONCE = 20;

/** Milliseconds after which a visitor's own browser draws the page; others may still get ours. */
const PATIENCE = 1000;

interface KeptPage {
  readonly page: Promise<Drawn | undefined>;
  readonly until: number;
  /** In characters, once it is drawn. */
  length: number;
}

/** The site's pages, each drawn once for everybody who asks for it within a short time. */
export class SitePages {
  readonly #draw: (path: string) => Promise<Drawn | undefined>;
  /** The oldest first. */
  readonly #kept = new Map<string, KeptPage>();

  #atWork = 0;

  constructor(draw: (path: string) => Promise<Drawn | undefined>) {
    this.#draw = draw;
  }

  /** Nothing for a page that only the visitor's own browser can show. */
  get(path: string): Promise<SitePage | undefined> {
    return Promise.race([this.#find(path), wait(PATIENCE, undefined, { ref: false })]);
  }

  async #find(path: string): Promise<SitePage | undefined> {
    const page = await this.#drawn(path);
    if (page?.html) return { html: page.html, status: 200 };
    // The application moves to the same place once it runs in the browser.
    const place = page?.movedTo;
    const [, , name] = place?.split(/[/?]/) ?? [];
    // Who is signed in belongs where the address leads.
    if (!place || name === 'login') return undefined;
    const html = (await this.#drawn(place))?.html;
    return html ? { html, status: name === '404' ? 404 : 200 } : undefined;
  }

  /** Something that pages show has changed. One that is being drawn is not kept either. */
  forget(): void {
    this.#kept.clear();
  }

  #drawn(path: string): Promise<Drawn | undefined> | undefined {
    const now = Date.now();
    const kept = this.#kept.get(path);
    if (kept && kept.until > now) return kept.page;
    if (this.#atWork >= MOST_AT_ONCE) return undefined;
    this.#atWork++;
    const page = this.#draw(path)
      .then((drawn) => {
        current.length = drawn?.html?.length ?? 0;
        this.#makeRoom();
        return drawn;
      })
      .finally(() => this.#atWork--);
    const current: KeptPage = { page, until: now + KEPT_FOR, length: 0 };
    this.#kept.delete(path);
    this.#kept.set(path, current);
    if (this.#kept.size > MOST_KEPT) this.#kept.delete(this.#kept.keys().next().value!);
    return page;
  }

  /** The newest stay, as far as there is room for them. */
  #makeRoom(): void {
    let length = 0;
    for (const [path, kept] of [...this.#kept].reverse()) {
      length += kept.length;
      if (length > MOST_CHARACTERS) this.#kept.delete(path);
    }
  }
}
