import { Component, ViewEncapsulation, input } from '@angular/core';
import { FoldedTextComponent } from '../../lists/folded-text.component';

/** A reported comment. Its own paragraphs carry the quotation marks. */
@Component({
  selector: 'app-quoted-comment',
  imports: [FoldedTextComponent],
  encapsulation: ViewEncapsulation.None,
  styles: `
    app-quoted-comment blockquote {
      margin: 0 0 var(--space-4);
      padding: var(--space-3);
      border-left: 3px solid var(--color-line);
      border-radius: var(--radius-sm);
      background: var(--color-raised);
    }

    app-quoted-comment .rich-text {
      white-space: normal;
    }

    app-quoted-comment .rich-text:not(:has(> *))::before,
    app-quoted-comment .rich-text:not(:has(> *))::after,
    app-quoted-comment .rich-text > :first-child::before,
    app-quoted-comment .rich-text > :last-child::after {
      content: '"';
    }
  `,
  template: `
    <blockquote>
      <app-folded-text><div class="rich-text" [innerHTML]="body()"></div></app-folded-text>
    </blockquote>
  `,
})
export class QuotedCommentComponent {
  /** HTML. */
  readonly body = input.required<string>();
}
