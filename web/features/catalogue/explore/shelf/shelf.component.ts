import { Component, LOCALE_ID, computed, inject, input, output, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideArrowRight } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { TranslateGenrePipe } from '@kernel/pipes/translate-genre.pipe';
import { IsVisibleDirective } from '@ui-kit/directives/is-visible.directive';
import { GameCardComponent } from '../../game-card/game-card.component';
import { type ListedGame, gameLink, genreNames } from '../../listed-game';
import { PlatformsComponent } from '../../platforms/platforms.component';

/** The best games by one measure, the first of them large. Asks for them when it comes into view. */
@Component({
  selector: 'app-shelf',
  imports: [
    GameCardComponent,
    IsVisibleDirective,
    LucideArrowRight,
    PlatformsComponent,
    RouterLink,
    SrcsetPipe,
    TranslateGenrePipe,
  ],
  templateUrl: './shelf.component.html',
  styleUrl: './shelf.component.css',
})
export class ShelfComponent {
  readonly games = input.required<readonly ListedGame[]>();
  readonly isLoading = input.required<boolean>();
  /** What the search page sorts all of them by. */
  readonly orderBy = input.required<string>();
  readonly wanted = output();

  protected readonly pictures = `${AppConstants.BUCKET}/games/`;
  protected readonly locale = inject(LOCALE_ID);
  protected readonly gameLink = gameLink;
  protected readonly genreNames = genreNames;
  protected readonly places = [1, 2, 3, 4, 5, 6, 7, 8];
  private readonly wasSeen = signal(false);
  /** Keeps the place until the games have come, or have failed to. */
  protected readonly isWaiting = computed(() => this.isLoading() || !this.wasSeen());

  protected show(isVisible: boolean): void {
    if (!isVisible || this.isLoading() || this.games().length) return;
    this.wanted.emit();
    this.wasSeen.set(true);
  }
}
