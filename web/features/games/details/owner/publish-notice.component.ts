import { Component, inject } from '@angular/core';
import { PageLoader } from '@kernel/routing/page-loader';
import { ToastService } from '@kernel/toasts/toast.service';
import { GameDetailsStore } from '../game-details.store';

/** Reminds the developer that an approved game is not out yet. */
@Component({
  selector: 'app-publish-notice',
  host: { class: 'notice notice--warning' },
  template: `
    <p i18n="@@games.publish.text">This game is approved, but nobody can see it yet.</p>
    <button
      type="button"
      class="button button--play"
      (click)="publishGame()"
      i18n="@@games.publish.button"
    >
      Publish the game
    </button>
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class PublishNoticeComponent {
  private readonly store = inject(GameDetailsStore);
  private readonly pages = inject(PageLoader);
  private readonly toasts = inject(ToastService);

  protected publishGame(): void {
    void this.store.publishGame({
      onSuccess: () => {
        this.toasts.success(
          $localize`:@@games.success:Success`,
          $localize`:@@games.publish.done:Your game is now published`,
        );
        if (!this.store.isDesktop()) this.pages.reload();
      },
      onError: (error) => this.toasts.failure(error),
    });
  }
}
