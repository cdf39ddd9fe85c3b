import {
  Component,
  ElementRef,
  ViewEncapsulation,
  afterNextRender,
  inject,
  input,
} from '@angular/core';

/**
 * A long text to read and to find one's way in: links to its sections (`slot="links"`) beside it.
 * Headings, lists, code and pictures of the text get their look here.
 */
@Component({
  selector: 'qg-guide',
  template: `
    <div class="page">
      <h1 class="guide-title">{{ heading() }}</h1>
      <div class="guide-columns">
        <aside><ng-content select="[slot=links]" /></aside>
        <article class="guide-text"><ng-content /></article>
      </div>
    </div>
  `,
  styleUrl: './guide.component.css',
  encapsulation: ViewEncapsulation.None,
})
export class GuideComponent {
  readonly heading = input.required<string>();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => host.querySelectorAll(':not(pre) > code').forEach(keepWordsWhole));
  }
}

/** Browsers break a line after each hyphen, also in "--path". Styles can forbid it for single words only. */
function keepWordsWhole(code: Element): void {
  const parts = code.textContent.split(/(\s+)/).map((part) => {
    if (!part.trim()) return part;
    const word = document.createElement('span');
    word.textContent = part;
    return word;
  });
  code.replaceChildren(...parts);
}
