import { Component, input } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import type { LibraryGame } from '@kernel/records/game';

/** A card across the page with a game's cover and title, and its first picture fading out behind. */
@Component({
  selector: 'app-game-banner',
  host: { class: 'card' },
  styleUrl: './game-banner.component.css',
  template: `
    @let picture = game().images[0];
    @if (picture) {
      <img class="backdrop" [src]="bucket + '/games/' + picture" alt="" />
    }
    <img class="cover" [src]="bucket + '/games/' + game().cover" alt="" />
    <div class="content">
      <h3 [innerHTML]="game().title"></h3>
      <ng-content />
    </div>
    <ng-content select="[slot=end]" />
  `,
})
export class GameBannerComponent {
  readonly game = input.required<LibraryGame>();
  protected readonly bucket = AppConstants.BUCKET;
}
