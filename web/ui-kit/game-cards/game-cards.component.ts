import { Component, LOCALE_ID, computed, inject, input, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslateGenrePipe } from '@kernel/pipes/translate-genre.pipe';
import type { GameSummary } from '@kernel/records/game';
import { GamePicturePipe } from './game-picture.pipe';

/** The others wait for a click, so that what follows on the page stays in reach. */
const MOST_AT_FIRST = 24;

/** Links to games, each with its pictures, genres and a few words. */
@Component({
  selector: 'qg-game-cards',
  imports: [GamePicturePipe, RouterLink, TranslateGenrePipe],
  templateUrl: './game-cards.component.html',
  styleUrls: ['./game-card.css', './game-cards.component.css'],
})
export class GameCardsComponent {
  readonly games = input.required<readonly (GameSummary & { isPendingGame?: boolean })[]>();

  protected readonly locale = inject(LOCALE_ID);
  protected readonly isWhole = signal(false);
  protected readonly shown = computed(() =>
    this.isWhole() ? this.games() : this.games().slice(0, MOST_AT_FIRST),
  );

  protected genresOf({ genres }: GameSummary): string {
    return genres.map(({ name }) => name).join();
  }
}
