import { DOCUMENT, Service, inject } from '@angular/core';

/** Reads HTML in a document of its own: none of its pictures, frames or scripts loads. */
@Service()
export class HtmlReader {
  private readonly document = inject(DOCUMENT);

  read(html: string): HTMLElement {
    const { body } = this.document.implementation.createHTMLDocument('');
    body.innerHTML = html;
    return body;
  }

  textOf(html: string): string {
    return this.read(html).textContent.trim();
  }
}
