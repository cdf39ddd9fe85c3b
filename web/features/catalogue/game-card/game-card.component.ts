import { Component, LOCALE_ID, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { TranslateGenrePipe } from '@kernel/pipes/translate-genre.pipe';
import { CoverDirective } from '../cover.directive';
import { type ListedGame, gameLink, genreNames } from '../listed-game';
import { PlatformsComponent } from '../platforms/platforms.component';

/** A game with a scene of it: one link to its page. */
@Component({
  selector: 'qg-game-card',
  imports: [CoverDirective, PlatformsComponent, RouterLink, SrcsetPipe, TranslateGenrePipe],
  templateUrl: './game-card.component.html',
  styleUrls: ['../../../ui-kit/game-cards/game-card.css', './game-card.component.css'],
})
export class GameCardComponent {
  readonly game = input.required<ListedGame>();
  /** On pages that are as much about the developer and the story. */
  readonly hasDetails = input(false);
  /** For cards that stand at the top of a page. */
  readonly isEager = input(false);

  protected readonly pictures = `${AppConstants.BUCKET}/games/`;
  protected readonly locale = inject(LOCALE_ID);
  protected readonly link = computed(() => gameLink(this.game()));
  protected readonly genres = computed(() => genreNames(this.game()));
}
