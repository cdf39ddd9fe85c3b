import { readFileSync } from 'node:fs';
import { join } from 'node:path';

const LINK = /<link rel="stylesheet" href="(styles-[\w-]+\.css)">/;
const FONT = /media\/rubik-latin-wght-normal-[\w-]+\.woff2/;

/**
 * Writes the site's styles into its pages. Nothing waits for a file then, and no second part comes
 * later, for which the browser would lay out the whole page again.
 */
export class PageStyles {
  readonly #site: string;
  readonly #texts = new Map<string, string>();

  constructor(site: string) {
    this.#site = site;
  }

  addTo(html: string, language: string): string {
    return html.replace(LINK, (_, file: string) => this.#read(`${language}/${file}`));
  }

  #read(path: string): string {
    let text = this.#texts.get(path);
    if (!text) {
      const styles = readFileSync(join(this.#site, path), 'utf8');
      const [font] = FONT.exec(styles) ?? [];
      text = `<link rel="preload" as="font" crossorigin href="${font}"><style>${styles}</style>`;
      this.#texts.set(path, text);
    }
    return text;
  }
}
