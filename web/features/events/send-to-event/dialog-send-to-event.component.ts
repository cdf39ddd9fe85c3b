/*
 * Asks for an event's key and sends the game there. The form holds the key, the small store makes
 * the request and tracks its progress, and the component turns the result into toasts. Success
 * empties the form and closes the dialog, whereas a failure leaves both as they are, so that the
 * key can be corrected. While the request runs, a loader takes the place of the buttons, which
 * keeps Send from being pressed twice.
 */
import { Component, inject, input } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { signalStore, withMethods } from '@ngrx/signals';
import { SendGameToEventUseCase } from '@backend/events/events.use-cases';
import { GameAlreadyInEventError, InvalidEventKeyError } from '@kernel/errors/domain-errors';
import { type Outcome, withRequests } from '@kernel/requests/with-requests';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';
import { LoaderComponent } from '@ui-kit/loader/loader.component';

/**
 * Provided by the component, so two dialogs do not share their progress.
 */
const SendToEventStore = signalStore(
  withRequests<'sending'>(),
  withMethods((store, sending = inject(SendGameToEventUseCase)) => ({
    // The event is not named: the key alone has to tell which one is meant.
    sendToEvent: (entry: { eventKey: string; gameId: number }, outcome: Outcome<void>) =>
      store.send('sending', sending.execute(entry), outcome),
  })),
);

/** Puts a game into the event whose key its developer has got from the hosts. */
@Component({
  selector: 'qg-send-to-event-dialog',
  imports: [DialogHeaderComponent, LoaderComponent, ReactiveFormsModule],
  providers: [SendToEventStore],
  template: `
    <qg-dialog-header [dialog]="dialog()" i18n="@@events.send.title">
      Send game to event
    </qg-dialog-header>
    <p i18n="@@events.send.help">
      To send a game to an event, just enter the key the event hosts provided to you and press
      enter, if everything goes ok, you will see your game in the event when this one starts.
    </p>
    <!-- The key is a secret, but not the user's own: no browser shall keep it. -->
    <form class="field" [formGroup]="form" (submit)="$event.preventDefault()">
      <label [for]="fieldId()" i18n="@@events.send.key">Secret event key</label>
      <input
        class="input"
        formControlName="eventKey"
        autocomplete="off"
        placeholder="Secret key provided to you"
        [id]="fieldId()"
      />
    </form>
    <footer class="dialog-footer">
      @if (store.isLoading('sending')) {
        <qg-loader />
      } @else {
        <button type="button" class="button" (click)="dialog().close()" i18n="@@events.send.cancel">
          Cancel
        </button>
        <button
          type="button"
          class="button button--primary"
          [disabled]="form.invalid"
          (click)="send()"
          i18n="@@events.send.confirm"
        >
          Send
        </button>
      }
    </footer>
  `,
})
export class DialogSendToEvent {
  readonly gameId = input.required<number>();
  /**
   * The dialog around this content, passed in so that Cancel and a successful send can close it.
   */
  readonly dialog = input.required<DialogComponent>();

  protected readonly store = inject(SendToEventStore);
  private readonly toasts = inject(ToastService);
  /**
   * Being non-nullable, the field goes back to an empty text on reset, not to null. The required
   * rule then makes the form invalid, which disables Send until a key is typed.
   */
  protected readonly form = new FormGroup({
    eventKey: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });

  /**
   * Ties the label to its input. Game 7 gives "eventKey7", so dialogs of different games on one
   * page do not share an id.
   */
  protected fieldId(): string {
    return `eventKey${this.gameId()}`;
  }

  protected send(): void {
    const { eventKey } = this.form.getRawValue();
    void this.store.sendToEvent(
      { eventKey, gameId: this.gameId() },
      {
        onSuccess: () => {
          this.toasts.success(
            SUCCESS,
            $localize`:@@events.send.done:Game is now part of the event`,
          );
          // The dialog may be opened again, and the key just used should not be waiting in it.
          this.form.reset();
          this.dialog().close();
        },
        onError: (error) => this.explain(error),
      },
    );
  }

  /**
   * The two refusals that a user can act on get words of their own: a key that fits no event, and
   * a game that is already in. Other errors, such as a lost connection, go to the general failure
   * toast.
   */
  private explain(error: Error): void {
    if (error instanceof InvalidEventKeyError) {
      this.toasts.error(
        $localize`:@@events.send.invalid.title:Invalid key`,
        $localize`:@@events.send.invalid:There is no event with that key`,
      );
    } else if (error instanceof GameAlreadyInEventError) {
      this.toasts.error(
        $localize`:@@events.send.already.title:Already in event`,
        $localize`:@@events.send.already:This game is already part of this event`,
      );
    } else {
      this.toasts.failure(error);
    }
  }
}
