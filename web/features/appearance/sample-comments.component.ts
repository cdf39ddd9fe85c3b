/*
 * Draws the same made-up comment three times, each in a card that takes its styling from `look`
 * through the style block directive. The text is fixed and nothing is loaded but the default
 * avatar.
 */
import { Component, input } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import type { CssDeclarations } from '@kernel/records/appearance';
import { StyleBlockDirective } from '@ui-kit/directives/style-block.directive';

/** The comments of a previewed page. */
@Component({
  selector: 'app-sample-comments',
  styleUrl: './preview.css',
  imports: [StyleBlockDirective],
  template: `
    @for (number of [1, 2, 3]; track number) {
      <article class="card comment" [qgStyleBlock]="look()">
        <img [src]="avatar" alt="" />
        <div>
          <strong>Quorvel Games</strong>
          <p>My cool comment, yeah</p>
          <span class="faint">A minute ago</span>
        </div>
      </article>
    }
  `,
})
export class SampleCommentsComponent {
  /**
   * Required, yet `undefined` is a valid value: a parent without declarations must still bind it.
   */
  readonly look = input.required<CssDeclarations | undefined>();
  protected readonly avatar = `${AppConstants.BUCKET}/users/default-avatar.svg`;
}
