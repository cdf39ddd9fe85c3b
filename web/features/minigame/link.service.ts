import { DOCUMENT, Injectable, RendererFactory2, inject } from '@angular/core';

/** Puts `link` elements into the document's head. They stay there when the page is left. */
@Injectable()
export class LinkService {
  private readonly document = inject(DOCUMENT);
  private readonly renderers = inject(RendererFactory2);

  addTag(attributes: Readonly<Record<string, string>>): void {
    try {
      const renderer = this.renderers.createRenderer(this.document, null);
      const link = renderer.createElement('link');
      // Documents made by hand, as in tests and previews, may lack one.
      const head: HTMLHeadElement | null = this.document.head;
      if (!head) throw new Error('<head> not found within DOCUMENT.');
      for (const [name, value] of Object.entries(attributes)) {
        renderer.setAttribute(link, name, value);
      }
      renderer.appendChild(head, link);
    } catch (error) {
      console.error('Error within linkService : ', error);
    }
  }
}
