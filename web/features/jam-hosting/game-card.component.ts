/*
 * Draws one game as a card: its first picture faded behind the cover, its title, and below them
 * whatever buttons the parent puts between the tags. Pictures and title form one link to the
 * game's page, and the buttons stand outside it, so pressing one does not follow the link. Whether
 * the game is pending goes into the link and into both picture addresses, because the ids of
 * pending and published games overlap.
 */
import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import type { JamSubmission } from '@kernel/records/jam';
import { GamePicturePipe } from '@ui-kit/game-cards/game-picture.pipe';

/** A game of a jam, with what its hosts can do about it. */
@Component({
  selector: 'app-hosted-game',
  imports: [GamePicturePipe, RouterLink],
  host: { '[class.unsaved]': 'isUnsaved()' },
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
      overflow: hidden;
      border: 1px solid var(--color-line);
      border-radius: var(--radius-lg);
      background: var(--color-page);
    }

    :host(.unsaved) {
      border-color: var(--color-success);
      box-shadow: 0 0 14px rgb(63 191 127 / 45%);
    }

    a {
      display: grid;
      gap: var(--space-3);
      color: var(--color-text);
      font-weight: 500;
      text-align: center;
      text-decoration: none;
      overflow-wrap: anywhere;
    }

    a:hover .title {
      text-decoration: underline;
    }

    .pictures {
      display: grid;
      place-items: center;
      height: 11rem;
      overflow: hidden;
    }

    img {
      grid-area: 1 / 1;
    }

    .image {
      width: 100%;
      height: 100%;
      object-fit: cover;
      opacity: 0.45;
    }

    .cover {
      z-index: 1;
      height: 9.5rem;
      aspect-ratio: 7 / 10;
      border-radius: var(--radius-sm);
      object-fit: cover;
      box-shadow: var(--shadow-raised);
    }

    .title {
      padding-inline: var(--space-3);
    }

    .acts {
      display: flex;
      justify-content: center;
      margin-top: auto;
      padding: 0 var(--space-3) var(--space-3);
    }
  `,
  template: `
    @let submission = game();
    @let isPending = submission.isPendingGame;
    <a
      [routerLink]="['/games', submission.urlIdentifier || submission.id]"
      [queryParams]="isPending ? { isPendingGame: true } : {}"
    >
      <span class="pictures">
        @if (submission.images[0]; as image) {
          <img
            class="image"
            loading="lazy"
            [src]="image | gamePicture: 'small' : isPending"
            [alt]="submission.title + ' image'"
          />
        }
        <img
          class="cover"
          loading="lazy"
          [src]="submission.cover | gamePicture: 'medium' : isPending"
          [alt]="submission.title + ' cover'"
        />
      </span>
      <span class="title">{{ submission.title }}</span>
    </a>
    <div class="acts"><ng-content /></div>
  `,
})
export class HostedGameComponent {
  /**
   * The link prefers urlIdentifier and falls back to the id. A pending game with id 12 and no
   * urlIdentifier leads to /games/12?isPendingGame=true, and a published one to /games/12. Without
   * any images the background is left out, but the cover is drawn regardless.
   */
  readonly game = input.required<JamSubmission>();
  /**
   * Puts a class on the host element, which gives the card a green edge and glow; nothing else
   * depends on it.
   */
  readonly isUnsaved = input(false);
}
