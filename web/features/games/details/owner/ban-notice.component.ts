/*
 * Shows when and why a game was banned, with a button for those who may edit it to ask for a new
 * review and one for staff to lift the ban. Both clicks go to the page's store, which runs the
 * request and alters the game, while the hooks passed along only raise toasts. The template
 * asserts that the game and its banInfo are there, so the notice may be rendered only while both
 * exist.
 */
import { DatePipe } from '@angular/common';
import { Component, inject } from '@angular/core';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { GameDetailsStore } from '../game-details.store';

/** Why the game is banned, and what its developer and the staff can do about it. */
@Component({
  selector: 'app-ban-notice',
  imports: [DatePipe],
  host: { class: 'notice notice--danger' },
  template: `
    @let ban = store.game()!.banInfo!;
    <h2 i18n="@@games.ban.since">Banned since {{ ban.since | date: 'mediumDate' }}</h2>
    <p i18n="@@games.ban.text">Players can't see this game. The moderators gave this reason:</p>
    <blockquote>{{ ban.reason }}</blockquote>
    <div class="button-row">
      @if (ban.revalidationSent) {
        <button type="button" class="button button--small" disabled i18n="@@games.ban.asked">
          New review requested
        </button>
      } @else if (store.permissions.canEdit()) {
        <button
          type="button"
          class="button button--small button--primary"
          (click)="sendRevalidation()"
          i18n="@@games.ban.ask"
        >
          Ask for a new review
        </button>
      }
      @if (store.permissions.isAdmin() || store.permissions.isModerator()) {
        <button
          type="button"
          class="button button--small"
          (click)="unbanGame()"
          i18n="@@games.ban.lift"
        >
          Lift the ban
        </button>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
    }

    h2 {
      font-size: var(--text-md);
    }

    p {
      margin-bottom: var(--space-2);
    }

    blockquote {
      margin: 0 0 var(--space-4);
      color: var(--color-text-soft);
      white-space: pre-line;
      overflow-wrap: anywhere;
    }
  `,
})
export class BanNoticeComponent {
  protected readonly store = inject(GameDetailsStore);
  private readonly toasts = inject(ToastService);

  /**
   * An arrow function in a field keeps its `this` when it is handed over as a bare callback.
   */
  private readonly onError = (error: Error) => this.toasts.failure(error);

  protected sendRevalidation(): void {
    // The outcome comes through the hooks, so the promise is dropped. On success revalidationSent
    // becomes true, and the template swaps the button for a disabled one.
    void this.store.sendRevalidation({
      onSuccess: () => this.toasts.success(SUCCESS, $localize`:@@games.ban.sent:Revalidation sent`),
      onError: this.onError,
    });
  }

  protected unbanGame(): void {
    // Success sets banInfo to null, which the template can't read, so the parent has to take the
    // notice away at that moment.
    void this.store.unbanGame({
      onSuccess: () =>
        this.toasts.success(SUCCESS, $localize`:@@games.ban.lifted:The game is no longer banned`),
      onError: this.onError,
    });
  }
}
