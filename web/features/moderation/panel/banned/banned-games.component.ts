/*
 * Shows the banned games of the panel store as a grid of cards. The list body gets the list object
 * itself, while the loop reads the rows from it and turns a game into the card's four inputs.
 */
import { Component, inject } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { ListBodyComponent } from '../../lists/list-body.component';
import { ModerationPanelStore } from '../moderation-panel.store';
import { BannedCardComponent } from './banned-card.component';

@Component({
  selector: 'app-banned-games',
  imports: [BannedCardComponent, ListBodyComponent, SrcsetPipe],
  template: `
    <app-list-body [list]="store.bannedGames">
      <div class="card-grid">
        @for (game of store.bannedGames.rows(); track game.id) {
          <app-banned-card
            [ban]="game"
            [name]="game.title"
            [picture]="bucket + '/games/' + (game.cover | srcset: 'medium')"
            [link]="['/games', game.id]"
          />
        }
      </div>
    </app-list-body>
  `,
})
export class BannedGamesComponent {
  protected readonly store = inject(ModerationPanelStore);
  /**
   * Put before '/games/' and the medium variant of the cover.
   */
  protected readonly bucket = AppConstants.BUCKET;
}
