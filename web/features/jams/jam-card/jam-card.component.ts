import { Component, LOCALE_ID, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideCheck, LucideClock, LucidePause, LucideUsers } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { type ListedJam, jamBadges } from '../status/jam-badges';

/** A link to a jam, in the jam's own colours. */
@Component({
  selector: 'app-jam-card',
  imports: [
    LucideCheck,
    LucideClock,
    LucidePause,
    LucideUsers,
    RouterLink,
    SrcsetPipe,
    TooltipDirective,
  ],
  templateUrl: './jam-card.component.html',
  styleUrls: [
    '../../../ui-kit/coloured-card/own-colours.css',
    '../../../ui-kit/coloured-card/coloured-card.css',
    './jam-card.component.css',
  ],
})
export class JamCardComponent {
  readonly jam = input.required<ListedJam>();
  /** The moment that the badges are about. */
  readonly now = input.required<Date>();
  /** As in "my jams": with all of its description, and without the number of participants. */
  readonly isOwn = input(false);

  protected readonly bucket = AppConstants.BUCKET;
  private readonly locale = inject(LOCALE_ID);
  protected readonly badges = computed(() =>
    jamBadges(this.jam(), this.now(), this.locale, { showsUnusedVoting: this.isOwn() }),
  );
}
