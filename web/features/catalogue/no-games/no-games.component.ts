/*
 * Fills the place of an empty list and tells a failed load from a search without results. It loads
 * nothing itself: the parent sets `hasFailed` and has to start the new attempt when `retry` emits.
 */
import { Component, input, output } from '@angular/core';
import { TellsFailureDirective } from '@ui-kit/load-failed/tells-failure.directive';

/** In place of a list without games. */
@Component({
  selector: 'qg-no-games',
  imports: [TellsFailureDirective],
  host: { class: 'empty-state' },
  template: `
    <img src="assets/logosad.svg" alt="" width="96" height="96" />
    @if (hasFailed()) {
      <span tellsFailure i18n="@@catalogue.failed">The games could not be loaded</span>
      <button type="button" class="button" i18n="@@catalogue.retry" (click)="retry.emit()">
        Try again
      </button>
    } @else {
      <span i18n="@@catalogue.none">No games found</span>
    }
  `,
})
export class NoGamesComponent {
  readonly hasFailed = input(false);
  readonly retry = output();
}
