/*
 * Gives the template the selected game and a badge worked out from its score, both of which follow
 * the selection in the store. It keeps no copy of the game, so a change that the store applies
 * shows up here at once. Withdrawing from a jam is handed to the store, and the outcome is told in
 * a toast.
 */
import { DatePipe, DecimalPipe } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideDownload } from '@ui-kit/icons';
import { LucideCalendar, LucideMessageCircle } from '@ui-kit/icons/tool-icons';
import { DialogUpdateGame } from '@features/publishing/update-game/dialog-update-game.component';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { DeleteConfirmDialog } from '@ui-kit/confirm-dialogs/delete-confirm-dialog.component';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { GamePicturePipe } from '@ui-kit/game-cards/game-picture.pipe';
import { getBadge } from '@ui-kit/game-cards/score-badge';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { DialogApprovedDelete } from '../delete-game/dialog-approved-delete.component';
import { UploadedGamesStore } from '../uploaded-games.store';

/** How the selected game does, and what its developer does with it as a whole. */
@Component({
  selector: 'app-game-stats',
  imports: [
    DatePipe,
    DecimalPipe,
    DeleteConfirmDialog,
    DialogApprovedDelete,
    DialogComponent,
    DialogUpdateGame,
    GamePicturePipe,
    LucideCalendar,
    LucideDownload,
    LucideMessageCircle,
    RouterLink,
    TooltipDirective,
  ],
  templateUrl: './game-stats.component.html',
  styleUrl: './game-stats.component.css',
})
export class GameStatsComponent {
  protected readonly store = inject(UploadedGamesStore);
  private readonly toasts = inject(ToastService);

  /**
   * The assertion only satisfies the compiler. Without a selected game this yields undefined and
   * `badge` throws when it is read, so the component must be shown only while a game is selected.
   */
  protected readonly game = computed(() => this.store.selectedGame()!);
  protected readonly badge = computed(() => getBadge(this.game().score));

  /**
   * The store reads the game and its jam by itself at the moment of the call, so this may only be
   * offered for a game that has a jam.
   */
  protected removeJamSubmission(): void {
    void this.store.removeJamSubmission({
      onSuccess: () =>
        this.toasts.success(
          SUCCESS,
          $localize`:@@uploaded-games.stats.withdrawn:Submission removed from jam`,
        ),
      onError: (error) => this.toasts.failure(error),
    });
  }
}
