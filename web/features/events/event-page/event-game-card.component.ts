/*
 * Draws one game as a card with its picture, cover, title, short description and makers.
 * Everything shown derives from the game input, while look puts the hosts' declarations on the
 * article as inline styles. Links to the game and to its makers use the address word and fall back
 * to the id when there is none. The makers are worked out once and serve both the row of avatars
 * and the list of names, which keeps the two in the same order.
 */
import { Component, computed, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import type { CssDeclarations } from '@kernel/records/appearance';
import type { EventGame } from '@kernel/records/event';
import { GamePicturePipe } from '@ui-kit/game-cards/game-picture.pipe';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';

/** A game of the event, with those who made it. */
@Component({
  selector: 'app-event-game-card',
  imports: [GamePicturePipe, RouterLink, SrcsetPipe, TooltipDirective],
  styleUrl: './event-game-card.component.css',
  template: `
    @let link = ['/games', game().urlIdentifier || game().id];
    <article [style]="look()">
      @if (game().images[0] | gamePicture: 'medium'; as image) {
        <img class="image" [src]="image" [alt]="game().title + ' image'" loading="lazy" />
      }
      <a class="cover" [routerLink]="link">
        <img
          [src]="game().cover | gamePicture: 'medium'"
          [alt]="game().title + ' cover'"
          width="126"
          height="180"
          loading="lazy"
        />
      </a>
      <div class="about">
        <h3>
          <a [routerLink]="link">{{ game().title }}</a>
        </h3>
        <p [tooltip]="game().shortDescription">{{ game().shortDescription }}</p>
        <div class="makers">
          <span class="avatars">
            @for (person of makers(); track person.id) {
              <img
                [src]="bucket + '/users/' + (person.avatar | srcset: 'small')"
                alt="avatar"
                width="30"
                height="30"
                loading="lazy"
              />
            }
          </span>
          <span>
            <ng-container i18n="@@events.games.makers">Game made by:</ng-container>
            @for (person of makers(); track person.id; let isFirst = $first) {
              {{ isFirst ? '' : '•' }}
              <a [routerLink]="['/profile', person.urlIdentifier || person.id]">{{
                person.name
              }}</a>
            }
          </span>
        </div>
      </div>
    </article>
  `,
})
export class EventGameCardComponent {
  readonly game = input.required<EventGame>();
  /**
   * Empty by default, so the card then has just the styles of its own stylesheet.
   */
  readonly look = input<CssDeclarations>({});

  protected readonly bucket = AppConstants.BUCKET;
  /**
   * The developer comes first: developer 5 with collaborators 8 and 3 gives 5, 8, 3. Without
   * collaborators the developer stands alone. The template tracks people by id.
   */
  protected readonly makers = computed(() => [
    this.game().developer,
    ...(this.game().collaborators ?? []),
  ]);
}
