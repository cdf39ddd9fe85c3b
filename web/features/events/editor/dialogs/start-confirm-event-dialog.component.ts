/*
 * Asks for confirmation and then starts an event. The click passes the request to the inherited
 * `run`, and `started` fires after the toast has been shown and the dialog closed.
 */
import { Component, inject, output } from '@angular/core';
import { StartEventUseCase } from '@backend/events/events.use-cases';
import { EventAction, EventActionFrameComponent, EventActionStore } from './event-action';

/**
 * The base class injects the `EventActionStore` provided here, and the template reads the same
 * instance to disable the button during the request.
 */
@Component({
  selector: 'qg-start-confirm-event-dialog',
  imports: [EventActionFrameComponent],
  providers: [EventActionStore],
  styles: `
    .start {
      border-color: transparent;
      background: var(--color-success);
      color: var(--color-page);
    }
  `,
  template: `
    <app-event-action-frame [dialog]="dialog()">
      <ng-container title i18n="@@events.started.title">Start event?</ng-container>
      <p class="notice" i18n="@@events.started.text">
        This event will be marked as active and will be visible and the home banner will appear.
      </p>
      <button
        type="button"
        class="button start"
        [disabled]="store.isLoading('action')"
        (click)="startEvent()"
        i18n="@@events.started.confirm"
      >
        Yes, start event
      </button>
    </app-event-action-frame>
  `,
})
export class StartConfirmEventDialog extends EventAction {
  /**
   * Fires on success only, so a listener can rely on the event having been started.
   */
  readonly started = output<void>();
  private readonly useCase = inject(StartEventUseCase);

  protected startEvent(): void {
    this.run(
      this.useCase.execute({ id: this.eventId() }),
      $localize`:@@events.started.done:Event started!`,
      () => this.started.emit(),
    );
  }
}
