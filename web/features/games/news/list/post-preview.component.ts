import { DatePipe } from '@angular/common';
import { Component, ElementRef, computed, input, viewChild } from '@angular/core';
import { RouterLink } from '@angular/router';
import type { GameNew } from '@kernel/records/game-new';
import { elementHeight } from '@ui-kit/layout/element-height';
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
  private readonly body = viewChild.required<ElementRef<HTMLElement>>('body');
  private readonly height = elementHeight(this.body);
  protected readonly isCut = computed(() => this.height() > CUT_HEIGHT);
}
