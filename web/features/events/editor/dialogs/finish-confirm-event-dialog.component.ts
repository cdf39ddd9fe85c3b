/*
 * Asks for confirmation and then marks an event as finished. The click starts the request and
 * passes it to the inherited `run`, which on success shows the toast, closes the dialog and at
 * last emits `finished`.
 */
import { Component, inject, output } from '@angular/core';
import { FinishEventUseCase } from '@backend/events/events.use-cases';
import { EventAction, EventActionFrameComponent, EventActionStore } from './event-action';

/**
 * The store has to be provided here, since the base class injects it; each dialog thus has a busy
 * state of its own.
 */
@Component({
  selector: 'qg-finish-confirm-event-dialog',
  imports: [EventActionFrameComponent],
  providers: [EventActionStore],
  template: `
    <app-event-action-frame [dialog]="dialog()">
      <ng-container title i18n="@@events.finished.title">Finish event?</ng-container>
      <p class="notice notice--danger" i18n="@@events.finished.text">
        This event will be marked as finished and will be listed as history.
      </p>
      <button
        type="button"
        class="button button--danger"
        [disabled]="store.isLoading('action')"
        (click)="finishEvent()"
        i18n="@@events.finished.confirm"
      >
        Yes, finish event
      </button>
    </app-event-action-frame>
  `,
})
export class FinishConfirmEventDialog extends EventAction {
  /**
   * Stays silent after a failure, when the dialog remains open.
   */
  readonly finished = output<void>();
  private readonly useCase = inject(FinishEventUseCase);

  protected finishEvent(): void {
    this.run(
      this.useCase.execute({ id: this.eventId() }),
      $localize`:@@events.finished.done:Event finished`,
      () => this.finished.emit(),
    );
  }
}
