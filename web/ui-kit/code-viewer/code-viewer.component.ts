import { Component, ViewEncapsulation, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { highlight } from './highlight';

/** Shows source code with its syntax highlighted. */
@Component({
  selector: 'qg-code-viewer',
  encapsulation: ViewEncapsulation.None,
  styleUrl: './code-viewer.component.css',
  template: `
    <pre
      tabindex="0"
      [class]="languageClass()"
      [class.line-numbers]="showLineNumbers()"
      [style.--bg-color]="backgroundColor()"
    >@if (showLineNumbers()) {<span class="numbers" aria-hidden="true">{{ numbers() }}</span>}<code [class]="languageClass()" [innerHTML]="html()"></code></pre>
  `,
})
export class CodeViewerComponent {
  readonly code = input<string | null>();
  /** One of the programming languages of the constants. */
  readonly language = input.required<string>();
  readonly showLineNumbers = input(true);
  readonly backgroundColor = input('#a0a0a026');

  protected readonly languageClass = computed(() => `language-${this.language()}`);
  private readonly sanitizer = inject(DomSanitizer);
  /** The highlighter encodes the code itself; its own marks have classes, which foreign texts lose. */
  protected readonly html = computed(() =>
    this.sanitizer.bypassSecurityTrustHtml(highlight(this.code() ?? '', this.language())),
  );
  protected readonly numbers = computed(() =>
    (this.code() ?? '')
      .split('\n')
      .map((_, index) => index + 1)
      .join('\n'),
  );
}
