import { Component, computed, input, linkedSignal } from '@angular/core';
import { LucideChevronDown } from '@ui-kit/icons';
import { SectionLinksComponent } from '@ui-kit/guide/section-links.component';
import { DOCS, type DocId } from './docs';

/** The way between the documentation pages and their sections. */
@Component({
  selector: 'qg-docs-links',
  imports: [LucideChevronDown, SectionLinksComponent],
  templateUrl: './docs-links.component.html',
  styleUrl: './docs-links.component.css',
})
export class DocsLinksComponent {
  /** The page that shows the links; its own sections start open. */
  readonly currentDoc = input.required<DocId>();

  private readonly opened = linkedSignal<readonly DocId[]>(() => [this.currentDoc()]);
  protected readonly docs = computed(() =>
    DOCS.map((doc) => ({ ...doc, isOpen: this.opened().includes(doc.doc) })),
  );

  protected toggle(doc: DocId): void {
    this.opened.update((opened) =>
      opened.includes(doc) ? opened.filter((other) => other !== doc) : [...opened, doc],
    );
  }
}
