/*
 * Shows the submissions it is given as links and leaves loading them to others.
 */
import { Component, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import type { JamSubmission } from '@kernel/records/jam';
import { GamePicturePipe } from '@ui-kit/game-cards/game-picture.pipe';
import { JamDetailsStore } from '../jam-details.store';

/** Games of a jam, each by its pictures and its title. */
@Component({
  selector: 'app-game-links',
  imports: [GamePicturePipe, RouterLink],
  templateUrl: './game-links.component.html',
  styleUrl: './game-links.component.css',
})
export class GameLinksComponent {
  readonly games = input.required<readonly JamSubmission[]>();

  /**
   * Not provided by this component, so it shares the store instance supplied from further up.
   */
  protected readonly store = inject(JamDetailsStore);
}
