/*
 * Lets a developer pick one of the approved games by the arrows or by its cover. The selection
 * itself lives in UploadedGamesStore; both ways ask `mayMove` first and change nothing when it
 * answers false. The row is shifted by `steps`, in widths of a cover: with three games and the
 * first selected it is (3 - 1) / 2 - 0 = 1 to the right, with the last selected 1 - 2 = -1, to the
 * left.
 */
import { Component, computed, inject, input } from '@angular/core';
import { LucideArrowLeft, LucideArrowRight } from '@ui-kit/icons';
import { RippleDirective } from '@ui-kit/directives/ripple.directive';
import { GamePicturePipe } from '@ui-kit/game-cards/game-picture.pipe';
import { UploadedGamesStore } from '../uploaded-games.store';

/** The covers of the approved games in a row, with the selected one in the middle. */
@Component({
  selector: 'app-approved-games',
  imports: [GamePicturePipe, LucideArrowLeft, LucideArrowRight, RippleDirective],
  template: `
    <button
      type="button"
      class="button button--icon"
      qg-ripple
      aria-label="Previous game"
      i18n-aria-label="@@uploaded-games.previous"
      [disabled]="store.animationPage() === 0"
      (click)="mayMove()() && store.changeAnimationStatePrevious()"
    >
      <svg lucideArrowLeft></svg>
    </button>
    <ul class="plain-list" [style.--steps]="steps()">
      @for (game of store.approvedGames(); track game.id) {
        <li>
          <!-- Most stand out of sight: the keyboard gets to them by the arrows. -->
          <button
            type="button"
            [attr.aria-current]="$index === store.animationPage() || null"
            [tabindex]="$index === store.animationPage() ? 0 : -1"
            (click)="moveTo(game.id)"
          >
            <img [src]="game.cover | gamePicture: 'medium'" [alt]="game.title + ' cover'" />
          </button>
        </li>
      }
    </ul>
    <button
      type="button"
      class="button button--icon"
      qg-ripple
      aria-label="Next game"
      i18n-aria-label="@@uploaded-games.next"
      [disabled]="store.animationPage() >= store.approvedGames().length - 1"
      (click)="mayMove()() && store.changeAnimationStateNext()"
    >
      <svg lucideArrowRight></svg>
    </button>
  `,
  styleUrl: './approved-games.component.css',
})
export class ApprovedGamesComponent {
  /** Asked before the selection changes. */
  readonly mayMove = input.required<() => boolean>();

  protected readonly store = inject(UploadedGamesStore);

  protected moveTo(id: number): void {
    // A click on the selected cover ends at the first condition, so `mayMove` is not asked for
    // nothing. The double call reads the input signal first and then runs the function it holds.
    if (id !== this.store.selectedGame()?.id && this.mayMove()()) this.store.moveToApprovedGame(id);
  }

  /** By how many covers the row, which is centred as a whole, stands to the right. */
  protected readonly steps = computed(
    () => (this.store.approvedGames().length - 1) / 2 - this.store.animationPage(),
  );
}
