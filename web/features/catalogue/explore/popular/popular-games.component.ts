import { Component, inject } from '@angular/core';
import { CarouselComponent } from '../carousel/carousel.component';
import { ExploreStore } from '../explore.store';
import { PopularGameComponent } from './popular-game.component';

/** What is played most these days, one game at a time. */
@Component({
  selector: 'app-popular-games',
  imports: [CarouselComponent, PopularGameComponent],
  templateUrl: './popular-games.component.html',
  styleUrl: './popular-games.component.css',
})
export class PopularGamesComponent {
  protected readonly store = inject(ExploreStore);
}
