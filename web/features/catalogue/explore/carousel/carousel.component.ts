/*
 * Lays the slides in one strip and moves it sideways by whole slides. `page` is the one piece of
 * state: the buttons change it by one, and both the strip's offset and the slides that are inert
 * follow from it.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, TemplateRef, contentChild, input, signal } from '@angular/core';
import { LucideChevronLeft, LucideChevronRight } from '@ui-kit/icons';

/** Shows one of several slides, drawn by the template inside. Turns only when told to. */
@Component({
  selector: 'app-carousel',
  imports: [LucideChevronLeft, LucideChevronRight, NgTemplateOutlet],
  styleUrl: './carousel.component.css',
  template: `
    <div class="heading">
      <ng-content />
      <button
        type="button"
        class="button button--icon"
        aria-label="Previous"
        i18n-aria-label="@@catalogue.carousel.previous"
        [disabled]="page() === 0"
        (click)="page.set(page() - 1)"
      >
        <svg lucideChevronLeft [size]="20"></svg>
      </button>
      <button
        type="button"
        class="button button--icon"
        aria-label="Next"
        i18n-aria-label="@@catalogue.carousel.next"
        [disabled]="page() >= slides().length - 1"
        (click)="page.set(page() + 1)"
      >
        <svg lucideChevronRight [size]="20"></svg>
      </button>
    </div>
    <div class="window">
      <ul class="plain-list" [style.translate]="-100 * page() + '%'">
        @for (slide of slides(); track $index) {
          <li [inert]="$index !== page()">
            <ng-container
              *ngTemplateOutlet="template(); context: { $implicit: slide, index: $index }"
            />
          </li>
        }
      </ul>
    </div>
  `,
})
export class CarouselComponent {
  /**
   * Of unknown type because the carousel only counts the slides and hands each one, with its
   * index, to the template.
   */
  readonly slides = input.required<readonly unknown[]>();

  protected readonly template = contentChild.required(TemplateRef);
  /**
   * Counts from 0, so page 2 moves the strip by -200%. The buttons keep it between 0 and the last
   * slide; with no slides both are disabled, as 0 >= -1.
   */
  protected readonly page = signal(0);
}
