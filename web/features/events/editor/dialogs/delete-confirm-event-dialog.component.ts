/*
 * Asks for confirmation and then deletes a whole event. The click hands the running request to
 * `run` of the base class, which reports success, closes the dialog and only then lets `deleted`
 * fire.
 */
import { Component, inject, output } from '@angular/core';
import { DeleteEventUseCase } from '@backend/events/events.use-cases';
import { EventAction, EventActionFrameComponent, EventActionStore } from './event-action';

/**
 * Provides its own `EventActionStore`, which the base class injects; the button is disabled by
 * that store while the request runs.
 */
@Component({
  selector: 'qg-delete-confirm-event-dialog',
  imports: [EventActionFrameComponent],
  providers: [EventActionStore],
  template: `
    <app-event-action-frame [dialog]="dialog()">
      <ng-container title i18n="@@events.deleted.title">Are you sure?</ng-container>
      <p class="notice notice--danger" i18n="@@events.deleted.text">This event will be lost.</p>
      <button
        type="button"
        class="button button--danger"
        [disabled]="store.isLoading('action')"
        (click)="deleteEvent()"
        i18n="@@events.deleted.confirm"
      >
        Yes, delete event
      </button>
    </app-event-action-frame>
  `,
})
export class DeleteConfirmEventDialog extends EventAction {
  /**
   * Doesn't fire when the deletion fails.
   */
  readonly deleted = output<void>();
  private readonly useCase = inject(DeleteEventUseCase);

  protected deleteEvent(): void {
    this.run(
      this.useCase.execute({ id: this.eventId() }),
      $localize`:@@events.deleted.done:Event deleted`,
      () => this.deleted.emit(),
    );
  }
}
