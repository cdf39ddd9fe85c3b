/*
 * Shows one episode of a course as a foldable card with its parts inside. The native `details`
 * element does the folding, and its toggle event copies the state into a signal that each part
 * receives, so parts know when the episode around them is closed.
 */
import { Component, computed, input, signal } from '@angular/core';
import { LucideChevronDown, LucideChevronRight } from '@ui-kit/icons';
import { episodeHeading } from '@features/publishing/shared/tutorials/index';
import type { TutorialEpisode } from '@kernel/records/tutorial';
import { episodeAnchor } from '../anchors';
import { CoursePartComponent } from './course-part.component';

/** An episode of a course, to read. */
@Component({
  selector: 'app-course-episode',
  imports: [CoursePartComponent, LucideChevronDown, LucideChevronRight],
  styleUrl: './fold.css',
  template: `
    <details open class="card" #fold (toggle)="isOpen.set(fold.open)">
      <summary>
        <svg lucideChevronDown class="when-open"></svg>
        <svg lucideChevronRight class="when-closed"></svg>
        <h2 [id]="anchor()">{{ heading() }}</h2>
      </summary>
      @for (part of episode().parts; track $index) {
        <app-course-part
          [part]="part"
          [episodeNumber]="number()"
          [number]="$index + 1"
          [isEpisodeOpen]="isOpen()"
        />
      }
    </details>
  `,
})
export class CourseEpisodeComponent {
  readonly episode = input.required<TutorialEpisode>();
  /** Counts from 1. */
  readonly number = input.required<number>();

  /**
   * Starts as true to agree with the `open` attribute in the template; from then on the element
   * leads and the signal follows.
   */
  protected readonly isOpen = signal(true);
  protected readonly heading = computed(() => episodeHeading(this.number(), this.episode().title));
  /**
   * An episode titled "Basics" gets that title as its id; the second episode without a title gets
   * "episode2".
   */
  protected readonly anchor = computed(() => episodeAnchor(this.episode(), this.number()));
}
