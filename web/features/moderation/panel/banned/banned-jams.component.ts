/*
 * Shows the banned jams of the panel store in the same card as banned games. A jam has a name and
 * an icon where a game has a title and a cover, so the mapping to the card's inputs is done here.
 */
import { Component, inject } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { ListBodyComponent } from '../../lists/list-body.component';
import { ModerationPanelStore } from '../moderation-panel.store';
import { BannedCardComponent } from './banned-card.component';

@Component({
  selector: 'app-banned-jams',
  imports: [BannedCardComponent, ListBodyComponent, SrcsetPipe],
  template: `
    <app-list-body [list]="store.bannedJams">
      <div class="card-grid">
        @for (jam of store.bannedJams.rows(); track jam.id) {
          <app-banned-card
            [ban]="jam"
            [name]="jam.name"
            [picture]="bucket + '/jams/' + (jam.icon | srcset: 'medium')"
            [link]="['/jams', jam.id]"
          />
        }
      </div>
    </app-list-body>
  `,
})
export class BannedJamsComponent {
  protected readonly store = inject(ModerationPanelStore);
  /**
   * Put before '/jams/' and the medium variant of the icon.
   */
  protected readonly bucket = AppConstants.BUCKET;
}
