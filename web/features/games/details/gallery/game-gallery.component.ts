/*
 * Works out which slide of a game is in view and how far the strip has to be shifted for it.
 * Videos and images are counted together, and the chosen number is held within that count.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { LucideChevronLeft, LucideChevronRight } from '@ui-kit/icons';
import { SafePipe } from '@kernel/pipes/safe.pipe';
import { GamePicturePipe } from '@ui-kit/game-cards/game-picture.pipe';
import { GameDetailsStore } from '../game-details.store';

/** The game's videos and screenshots, one at a time. */
@Component({
  selector: 'app-game-gallery',
  imports: [GamePicturePipe, LucideChevronLeft, LucideChevronRight, SafePipe],
  templateUrl: './game-gallery.component.html',
  styleUrl: './game-gallery.component.css',
})
export class GameGalleryComponent {
  protected readonly store = inject(GameDetailsStore);
  protected readonly videos = computed(() => this.store.game()?.videos ?? []);
  protected readonly images = computed(() => this.store.game()?.images ?? []);
  protected readonly count = computed(() => this.videos().length + this.images().length);

  private readonly chosen = signal(0);
  /** The slide in view; the last one when those behind it have gone. */
  protected readonly p = computed(() => Math.max(0, Math.min(this.chosen(), this.count() - 1)));
  protected readonly currentOffset = computed(() => `${-100 * this.p()}%`);

  /**
   * Counts from the slide in view, not from the raw choice, so clicks past the end don't add up.
   * With 3 slides, repeated clicks leave chosen at 3 and p at 2, and one step back shows slide 1.
   */
  protected changeStateNext(): void {
    this.chosen.set(this.p() + 1);
  }

  protected changeStatePrevious(): void {
    this.chosen.set(this.p() - 1);
  }
}
