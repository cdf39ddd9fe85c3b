import { Directive, computed, input } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';

/**
 * A game's cover. The medium one is sharp on a card; only dense screens take the stored one, which
 * has four times as many pixels.
 */
@Directive({
  selector: 'img[qgCover]',
  host: {
    sizes: '110px',
    decoding: 'async',
    '[srcset]': 'sources()',
    '[src]': 'address()',
  },
})
export class CoverDirective {
  /** The cover's name in the bucket. */
  readonly qgCover = input.required<string>();

  private readonly srcset = new SrcsetPipe();
  protected readonly address = computed(() => `${AppConstants.BUCKET}/games/${this.qgCover()}`);
  protected readonly sources = computed(
    () => `${this.address()} 240w, ${this.srcset.transform(this.address(), 'medium')} 110w`,
  );
}
