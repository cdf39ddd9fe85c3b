/*
 * Derives the links and the genre names of one game for its template. It loads nothing: the parent
 * passes the game in, and the computed values follow when another one takes its place.
 */
import { Component, LOCALE_ID, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { TranslateGenrePipe } from '@kernel/pipes/translate-genre.pipe';
import { type ListedGame, developerLink, gameLink, genreNames } from '../../listed-game';
import { PlatformsComponent } from '../../platforms/platforms.component';
import { CarouselComponent } from '../carousel/carousel.component';

/** One game that the platform's staff recommend, with all its pictures. */
@Component({
  selector: 'app-featured-game',
  imports: [CarouselComponent, PlatformsComponent, RouterLink, SrcsetPipe, TranslateGenrePipe],
  templateUrl: './featured-game.component.html',
  styleUrl: './featured-game.component.css',
})
export class FeaturedGameComponent {
  /**
   * Needs a real game, while the store's `featuredGame` starts as `undefined` and stays so after a
   * failure. The parent therefore has to wait for one before it draws this component.
   */
  readonly game = input.required<ListedGame>();

  protected readonly bucket = AppConstants.BUCKET;
  protected readonly locale = inject(LOCALE_ID);
  protected readonly genres = computed(() => genreNames(this.game()));
  protected readonly link = computed(() => gameLink(this.game()));
  protected readonly developer = computed(() => developerLink(this.game()));
}
