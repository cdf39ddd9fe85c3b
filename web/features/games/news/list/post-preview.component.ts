import { DatePipe } from '@angular/common';
import {
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import type { GameNew } from '@kernel/records/game-new';
import { NewsCoverPipe } from '../shared/news-cover.pipe';

/** In pixels: of a taller post only the beginning is shown. */
const CUT_HEIGHT = 1194;

/** A post in the list of a game's news. */
@Component({
  selector: 'app-post-preview',
  imports: [DatePipe, NewsCoverPipe, RouterLink],
  templateUrl: './post-preview.component.html',
  styleUrl: './post-preview.component.css',
})
export class PostPreviewComponent {
  readonly post = input.required<GameNew>();
  readonly gameId = input.required<number>();

  /** Below the address of the list. */
  protected readonly link = computed(() => [this.post().url || this.post().id]);
  private readonly height = signal(0);
  protected readonly isCut = computed(() => this.height() > CUT_HEIGHT);
  private readonly body = viewChild.required<ElementRef<HTMLElement>>('body');

  constructor() {
    // Pictures in the text make it taller once they have been loaded.
    const measure = new ResizeObserver(() =>
      this.height.set(this.body().nativeElement.offsetHeight),
    );
    afterNextRender(() => measure.observe(this.body().nativeElement));
    inject(DestroyRef).onDestroy(() => measure.disconnect());
  }
}
