/*
 * Renders one iframe from an address and an optional size. The address goes through the
 * safeHtmlGame pipe into src, while the sizes become plain attributes.
 */
import { Component, input } from '@angular/core';
import { SafeHtmlGamePipe } from '@kernel/pipes/safe-html-game.pipe';

/** A page of another site inside a description. Whoever makes one has tested the address. */
@Component({
  selector: 'qg-trusted-iframe',
  imports: [SafeHtmlGamePipe],
  styleUrl: './trusted-iframe.component.css',
  template: `
    <iframe
      class="responsive-iframe"
      title="Embedded page"
      i18n-title="@@ui-kit.frame.title"
      allow="accelerometer; autoplay; encrypted-media; gyroscope; picture-in-picture"
      [src]="url() | safeHtmlGame"
      [attr.width]="width()"
      [attr.height]="height()"
    ></iframe>
  `,
})
export class TrustedIframeComponent {
  readonly url = input.required<string>();
  /**
   * The default holds only if the input is never set: a width set to undefined replaces it and
   * leaves the attribute out.
   */
  readonly width = input<string | number>('100%');
  readonly height = input<string | number>();
}
