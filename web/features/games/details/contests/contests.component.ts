/*
 * Shows a game's events and jam, and lets its jam submission be taken back. The game comes in as
 * an input, while the withdrawal goes through the page's shared store, whose outcome is told in a
 * toast. Without a jam and without events the host element hides itself, so the parent needs no
 * check of its own.
 */
import { Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideChevronDown, LucideChevronUp } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import type { Game } from '@kernel/records/game';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { DeleteConfirmDialog } from '@ui-kit/confirm-dialogs/delete-confirm-dialog.component';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { dialogOpener } from '@ui-kit/dialog/dialog-opener';
import { GameDetailsStore } from '../game-details.store';

/** The events and the jam that the game takes part in. */
@Component({
  selector: 'app-contests',
  imports: [DeleteConfirmDialog, DialogComponent, LucideChevronDown, LucideChevronUp, RouterLink],
  templateUrl: './contests.component.html',
  styleUrls: ['../../../../ui-kit/coloured-card/own-colours.css', './contests.component.css'],
  host: { '[hidden]': 'isEmpty()' },
})
export class ContestsComponent {
  readonly game = input.required<Game>();

  protected readonly bucket = AppConstants.BUCKET;
  /**
   * An empty event list counts as none: no jam and a list of length 0 give true, a single event
   * gives false.
   */
  protected readonly isEmpty = computed(() => !this.game().jam && !this.game().event.length);
  protected readonly store = inject(GameDetailsStore);
  private readonly toasts = inject(ToastService);
  /** The answers to the jam's own questions are unfolded. */
  protected readonly isOpen = signal(false);
  private readonly withdrawal = viewChild<DialogComponent>('withdrawal');
  protected readonly openWithdrawal = dialogOpener(this.withdrawal);

  protected removeJamSubmission(): void {
    // The call is not awaited; its outcome arrives in one of the two callbacks, and both end in a
    // toast.
    void this.store.removeJamSubmission({
      onSuccess: () =>
        this.toasts.success(
          SUCCESS,
          $localize`:@@games.contests.withdrawn:Submission removed from jam`,
        ),
      onError: (error) => this.toasts.failure(error),
    });
  }
}
