/*
 * Derives the links and the vote badge of one popular game for its template, anew whenever `game`
 * changes.
 */
import { DatePipe, DecimalPipe } from '@angular/common';
import { Component, LOCALE_ID, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { TranslateGenrePipe } from '@kernel/pipes/translate-genre.pipe';
import { CoverDirective } from '../../cover.directive';
import { type ListedGame, developerLink, gameLink, genreQuery } from '../../listed-game';
import { getBadge } from './score-badge';

/** A slide of the popular games. */
@Component({
  selector: 'app-popular-game',
  imports: [CoverDirective, DatePipe, DecimalPipe, RouterLink, SrcsetPipe, TranslateGenrePipe],
  templateUrl: './popular-game.component.html',
  styleUrl: './popular-game.component.css',
})
export class PopularGameComponent {
  readonly game = input.required<ListedGame>();

  protected readonly bucket = AppConstants.BUCKET;
  protected readonly locale = inject(LOCALE_ID);
  /**
   * A template reaches only members of its class, so the imported function needs a field.
   */
  protected readonly genreQuery = genreQuery;
  protected readonly link = computed(() => gameLink(this.game()));
  protected readonly developer = computed(() => developerLink(this.game()));
  protected readonly badge = computed(() => {
    const { positive, negative } = this.game();
    // Without votes `getBadge` would divide 0 by 0, and NaN fails both of its comparisons, which
    // gives the low badge. `null` keeps an unrated game apart from a disliked one.
    return positive + negative > 0 ? getBadge(positive, negative) : null;
  });
}
