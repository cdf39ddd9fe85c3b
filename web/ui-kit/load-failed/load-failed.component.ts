import { Component, output } from '@angular/core';
import { TellsFailureDirective } from './tells-failure.directive';

/** Stands in the place of what could not be loaded, and offers to ask for it again. */
@Component({
  selector: 'qg-load-failed',
  hostDirectives: [TellsFailureDirective],
  host: { class: 'empty-state', role: 'status' },
  template: `
    <p>
      <ng-content>
        <ng-container i18n="@@ui-kit.loadFailed.text">This could not be loaded.</ng-container>
      </ng-content>
    </p>
    <button type="button" class="button" (click)="retry.emit()" i18n="@@ui-kit.loadFailed.retry">
      Try again
    </button>
  `,
})
export class LoadFailedComponent {
  readonly retry = output<void>();
}
