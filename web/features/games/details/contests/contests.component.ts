import { Component, computed, input, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideChevronDown, LucideChevronUp } from '@lucide/angular';
import { AppConstants } from '@kernel/environment/app-constants';
import type { Game } from '@kernel/records/game';

/** The events and the jam that the game takes part in. */
@Component({
  selector: 'app-contests',
  imports: [LucideChevronDown, LucideChevronUp, RouterLink],
  templateUrl: './contests.component.html',
  styleUrl: './contests.component.css',
  host: { '[hidden]': 'isEmpty()' },
})
export class ContestsComponent {
  readonly game = input.required<Game>();

  protected readonly bucket = AppConstants.BUCKET;
  protected readonly isEmpty = computed(() => !this.game().jam && !this.game().event.length);
  /** The answers to the jam's own questions are unfolded. */
  protected readonly isOpen = signal(false);
}
