/*
 * Lists the parts of a course under their episodes, with the first episode unfolded, and scrolls
 * to the one that is chosen. Numbers count from 1 and go into both the labels and the anchors. The
 * anchor of a part has to equal the id of its heading elsewhere on the page, since that id is the
 * sole link between the two.
 */
import { Component, DOCUMENT, inject, input } from '@angular/core';
import { LucideChevronDown, LucideChevronRight } from '@ui-kit/icons';
import { titledEpisode, titledPart } from '@features/publishing/shared/tutorials/index';
import type { TutorialEpisode } from '@kernel/records/tutorial';
import { partAnchor } from '../anchors';

/** Leads to each part of a course. */
@Component({
  selector: 'app-course-index',
  imports: [LucideChevronDown, LucideChevronRight],
  styleUrls: ['../course/fold.css', './course-index.component.css'],
  template: `
    @for (episode of episodes(); track $index) {
      @let number = $index + 1;
      <details [open]="number === 1">
        <summary>
          <svg lucideChevronDown class="when-open" [size]="18"></svg>
          <svg lucideChevronRight class="when-closed" [size]="18"></svg>
          {{ titledEpisode(number, episode.title) }}
        </summary>
        <ul class="plain-list">
          @for (part of episode.parts; track $index) {
            <li>
              <button
                type="button"
                class="menu-entry"
                (click)="goToAnchor(partAnchor(part, number, $index + 1))"
              >
                {{ titledPart($index + 1, part.title) }}
              </button>
            </li>
          }
        </ul>
      </details>
    }
  `,
})
export class CourseIndexComponent {
  readonly episodes = input.required<readonly TutorialEpisode[]>();

  private readonly document = inject(DOCUMENT);
  /**
   * A template reaches only members of its class, so the imported functions are repeated as
   * fields.
   */
  protected readonly titledEpisode = titledEpisode;
  protected readonly titledPart = titledPart;
  protected readonly partAnchor = partAnchor;

  /**
   * When no element has that id, nothing happens.
   */
  protected goToAnchor(id: string): void {
    const heading = this.document.getElementById(id);
    // An episode that is folded away opens first.
    const episode = heading?.closest('details.card');
    // Has to come before scrolling: the content of a closed details element is not laid out, so
    // there would be no place to scroll to.
    if (episode instanceof HTMLDetailsElement) episode.open = true;
    heading?.scrollIntoView({ behavior: 'smooth' });
  }
}
