import {
  Component,
  ElementRef,
  afterRenderEffect,
  computed,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideTrophy } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { GamePicturePipe } from '@ui-kit/game-cards/game-picture.pipe';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { StarRatingComponent } from '../../widgets/star-rating.component';
import { JamActions } from '../jam-actions';
import { JamDetailsStore, type ShownJam } from '../jam-details.store';

/** The podium of a finished jam, where its hosts may break ties. */
@Component({
  selector: 'app-jam-winners',
  imports: [GamePicturePipe, LoadFailedComponent, LucideTrophy, RouterLink, StarRatingComponent],
  templateUrl: './jam-winners.component.html',
  styleUrl: './jam-winners.component.css',
})
export class JamWinnersComponent {
  readonly jam = input.required<ShownJam>();

  protected readonly store = inject(JamDetailsStore);
  protected readonly actions = inject(JamActions);
  protected readonly bucket = AppConstants.BUCKET;
  private readonly podium = viewChild.required<ElementRef<HTMLElement>>('podium');
  private readonly hasWinners = computed(() => this.store.winners().length > 0);

  constructor() {
    // Many places, or ties, are wider than the page: the winner is what it shows first.
    afterRenderEffect(() => {
      const places = this.podium().nativeElement;
      const first = this.hasWinners() && places.querySelector('[data-place="1"]');
      if (!first) return;
      const { left, width } = first.getBoundingClientRect();
      const middle = places.getBoundingClientRect().left + places.clientWidth / 2;
      places.scrollLeft += left + width / 2 - middle;
    });
  }

  /** The first place stands in the middle, the others in turn on its right and its left. */
  protected orderOf(index: number): number {
    if (index === 0) return 2;
    return index % 2 ? 3 : 1;
  }
}
