/*
 * Asks for a game's newest posts as soon as the component is created, and works out the styles of
 * their section. The request takes the game from the route, because required inputs cannot be read
 * yet in the constructor, while the look is computed later and follows its inputs.
 */
import { DatePipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { ActivatedRoute, RouterLink } from '@angular/router';
import type { CssDeclarations } from '@kernel/records/appearance';
import type { GameSection } from '@kernel/styles/page-sections';
import { withReadableText } from '@kernel/styles/readable-text';
import { ToastService } from '@kernel/toasts/toast.service';
import { NewsCoverPipe } from '../shared/news-cover.pipe';
import { LatestGameNewsStore } from './latest-game-news.store';

type Look = Readonly<Partial<Record<GameSection, CssDeclarations>>>;

/** The newest posts on the game's own page; nothing while there are none. */
@Component({
  selector: 'qg-latest-game-news',
  imports: [DatePipe, NewsCoverPipe, RouterLink],
  providers: [LatestGameNewsStore],
  templateUrl: './latest-game-news.component.html',
  styleUrl: './latest-game-news.component.css',
})
export class LatestGameNewsComponent {
  readonly gameId = input.required<number>();
  readonly trustedCSS = input.required<Look>();
  /** What the developer is trying out. */
  readonly trustedCSSEdit = input.required<Look>();
  readonly cssEdition = input.required<boolean>();

  protected readonly store = inject(LatestGameNewsStore);
  /**
   * The two looks are never mixed: while cssEdition is true, a trustedCSSEdit without
   * newsBackground gives empty declarations and does not fall back to trustedCSS.
   */
  protected readonly look = computed(() => {
    const { newsBackground } = this.cssEdition() ? this.trustedCSSEdit() : this.trustedCSS();
    return withReadableText(newsBackground ?? {});
  });

  constructor() {
    const toasts = inject(ToastService);
    // The snapshot is read once, so the news belongs to the address that the component was created
    // under.
    void this.store.getNewsFromGame({
      gameId: inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '',
      hooks: { onError: (error) => toasts.failure(error) },
    });
  }
}
