/*
 * Tells that an approved game is still unseen and lets those who may edit it publish it. The
 * button is disabled while the store reports a running update, which keeps a second click from
 * publishing twice.
 */
import { Component, inject } from '@angular/core';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { GameDetailsStore } from '../game-details.store';

/** Reminds the developer that an approved game is not out yet. */
@Component({
  selector: 'app-publish-notice',
  host: { class: 'notice notice--warning' },
  template: `
    <p i18n="@@games.publish.text">This game is approved, but nobody can see it yet.</p>
    @if (store.permissions.canEdit()) {
      <button
        type="button"
        class="button button--play"
        [disabled]="store.loading.update()"
        (click)="publishGame()"
        i18n="@@games.publish.button"
      >
        Publish the game
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class PublishNoticeComponent {
  protected readonly store = inject(GameDetailsStore);
  private readonly toasts = inject(ToastService);

  protected publishGame(): void {
    // The store marks the game as published and sets its launch date; only the toasts are left to
    // do here, so the promise is dropped.
    void this.store.publishGame({
      onSuccess: () =>
        this.toasts.success(SUCCESS, $localize`:@@games.publish.done:Your game is now published`),
      onError: (error) => this.toasts.failure(error),
    });
  }
}
