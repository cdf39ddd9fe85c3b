import { Directive, computed, input } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';

/** Pixels that each stored size is wide. */
const WIDTHS = { medium: 420, small: 210 } as const;

/** A game's cover on a card, in the smallest size that is sharp there. */
@Directive({
  selector: 'img[qgCover]',
  host: {
    // Not "auto": as a card goes, Chromium would load its larger cover too, and keep the whole page.
    sizes: '(max-width: 600px) 105px, 120px',
    decoding: 'async',
    '[srcset]': 'sources()',
    '[src]': 'address()',
  },
})
export class CoverDirective {
  /** The cover's name in the bucket. */
  readonly qgCover = input.required<string>();

  private readonly srcset = new SrcsetPipe();
  protected readonly address = computed(() => this.addressOf('medium'));
  protected readonly sources = computed(() =>
    (['medium', 'small'] as const)
      .map((size) => `${this.addressOf(size)} ${WIDTHS[size]}w`)
      .join(', '),
  );

  private addressOf(size: keyof typeof WIDTHS): string {
    return `${AppConstants.BUCKET}/games/${this.srcset.transform(this.qgCover(), size)}`;
  }
}
