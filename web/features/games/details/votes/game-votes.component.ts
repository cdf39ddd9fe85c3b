/*
 * Derives the number of votes and the badge from the score of the game in GameDetailsStore, and
 * passes the visitor's votes on to that store. Nothing is counted here after a vote: the computed
 * signals change when the store's game does.
 */
import { Component, computed, inject } from '@angular/core';
import { LucideThumbsDown, LucideThumbsUp } from '@ui-kit/icons';
import type { Hooks } from '@kernel/domain/hooks';
import { GameAlreadyVotedError } from '@kernel/errors/domain-errors';
import { ToastService } from '@kernel/toasts/toast.service';
import { getBadge } from '@ui-kit/game-cards/score-badge';
import { GameDetailsStore } from '../game-details.store';

/** What players think of the game, and the visitor's own vote. */
@Component({
  selector: 'app-game-votes',
  imports: [LucideThumbsDown, LucideThumbsUp],
  templateUrl: './game-votes.component.html',
  styleUrl: './game-votes.component.css',
})
export class GameVotesComponent {
  protected readonly store = inject(GameDetailsStore);
  private readonly toasts = inject(ToastService);

  /**
   * Needs a loaded game, as reading it without one throws; votes and badge read it too and share
   * that condition. A score of 8 positive and 2 negative makes 10 votes.
   */
  protected readonly score = computed(() => this.store.game()!.score);
  protected readonly votes = computed(() => this.score().positive + this.score().negative);
  protected readonly badge = computed(() => getBadge(this.score()));

  /**
   * Shared by voting and by taking a vote back, neither of which shows a toast on success.
   */
  private readonly hooks: Hooks = {
    onSuccess: () => undefined,
    onError: (error) => {
      if (error instanceof GameAlreadyVotedError) {
        this.toasts.error(
          $localize`:@@games.votes.again.title:Already voted`,
          $localize`:@@games.votes.again.text:You already have an active vote in this game`,
        );
      } else {
        this.toasts.failure(error);
      }
    },
  };

  protected updateScore(isPositive: boolean): void {
    void this.store.updateScore(isPositive, this.hooks);
  }

  protected deleteScore(): void {
    void this.store.deleteScore(this.hooks);
  }
}
