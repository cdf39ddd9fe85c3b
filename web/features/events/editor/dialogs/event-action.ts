import { Component, Directive, inject, input } from '@angular/core';
import { signalStore } from '@ngrx/signals';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { withRequests } from '@kernel/requests/with-requests';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';

export const EventActionStore = signalStore(withRequests<'action'>());

/** What the dialogs share that ask before something happens to a whole event. */
@Directive()
export abstract class EventAction {
  readonly dialog = input.required<DialogComponent>();
  readonly eventId = input.required<number>();

  protected readonly store = inject(EventActionStore);
  private readonly toasts = inject(ToastService);

  /** The dialog stays open when it fails. */
  protected run(work: Promise<void>, done: string, report: () => void): void {
    void this.store.send('action', work, {
      onSuccess: () => {
        this.toasts.success(SUCCESS, done);
        this.dialog().close();
        report();
      },
    });
  }
}

/** Title, explanation and the button that confirms, with the ways out around them. */
@Component({
  selector: 'app-event-action-frame',
  imports: [DialogHeaderComponent],
  template: `
    <qg-dialog-header [dialog]="dialog()"><ng-content select="[title]" /></qg-dialog-header>
    <ng-content />
    <footer class="dialog-footer dialog-footer--end">
      <button type="button" class="button" (click)="dialog().close()" i18n="@@events.action.no">
        No
      </button>
      <ng-content select="button" />
    </footer>
  `,
})
export class EventActionFrameComponent {
  readonly dialog = input.required<DialogComponent>();
}
