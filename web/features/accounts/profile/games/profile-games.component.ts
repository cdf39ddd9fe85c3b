/*
 * Shows the games it is given and works out the address of each picture, which depends on whether
 * the game is still pending.
 */
import { Component, LOCALE_ID, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { TranslateGenrePipe } from '@kernel/pipes/translate-genre.pipe';
import type { ProfileGame } from '@kernel/records/user';

/** Cards of a user's games. */
@Component({
  selector: 'app-profile-games',
  imports: [RouterLink, TranslateGenrePipe],
  templateUrl: './profile-games.component.html',
  styleUrl: './profile-games.component.css',
})
export class ProfileGamesComponent {
  readonly games = input.required<readonly ProfileGame[]>();

  protected readonly locale = inject(LOCALE_ID);
  /**
   * Called from code and not from the template, so it is created here and is missing from
   * `imports`.
   */
  private readonly srcset = new SrcsetPipe();

  /** The pictures of a game that awaits approval travel with its record. */
  protected picture(
    game: ProfileGame,
    picture: string | undefined,
    size: 'small' | 'medium',
  ): string {
    // Covers undefined and an empty name, which would otherwise give an address that ends in
    // nothing.
    if (!picture) return '';
    // For a pending game `picture` is the image itself in base64, and `size` has no effect.
    // Otherwise it is a file name, from which the pipe makes the name for that size.
    return game.isPendingGame
      ? `data:image/jpeg;base64,${picture}`
      : `${AppConstants.BUCKET}/games/${this.srcset.transform(picture, size)}`;
  }
}
