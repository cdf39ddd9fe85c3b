/*
 * Shows one article and cuts its body while it is higher than a fixed limit and the reader has not
 * expanded it. The element that the template calls `content` serves twice: its measured height
 * decides the cut, and an effect after rendering hands it to the replacement of frame
 * placeholders.
 */
import { DatePipe } from '@angular/common';
import {
  Component,
  ElementRef,
  EnvironmentInjector,
  afterRenderEffect,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import type { Article } from '@kernel/records/article';
import { elementHeight } from '@ui-kit/layout/element-height';
import { replaceFramePlaceholders } from '@ui-kit/trusted-iframe/frame-placeholders';

/** Pixels. A body that is higher is cut, with a way to see the rest. */
const FULL_HEIGHT = 1194;

/** A post of the platform. */
@Component({
  selector: 'app-article',
  imports: [DatePipe],
  templateUrl: './article.component.html',
  styleUrl: './article.component.css',
})
export class ArticleComponent {
  readonly article = input.required<Article>();

  protected readonly pictures = `${AppConstants.BUCKET}/articles/`;
  private readonly content = viewChild.required<ElementRef<HTMLElement>>('content');
  private readonly height = elementHeight(this.content);
  protected readonly isExpanded = signal(false);
  /**
   * A body of exactly 1194 pixels is still whole, one of 1195 is cut.
   */
  protected readonly isCut = computed(() => this.height() > FULL_HEIGHT && !this.isExpanded());

  constructor() {
    // Taken here because `inject` does not work inside the effect's callback, which runs later.
    const application = inject(EnvironmentInjector);
    afterRenderEffect(() => {
      // Read only so that the effect depends on it: a new article needs the replacement again,
      // although the element stays the same.
      this.article();
      replaceFramePlaceholders(this.content().nativeElement, application);
    });
  }
}
