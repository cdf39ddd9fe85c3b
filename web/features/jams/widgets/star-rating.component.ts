/*
 * Draws five stars from one value and lets clicks and arrow keys change it. Both ways lead through
 * setRating, which refuses while the rating is locked, and otherwise stores the value and reports
 * it through ratingChange. What each star looks like is worked out from the value by fillOf, so
 * nothing else has to be kept in step.
 */
import { DecimalPipe } from '@angular/common';
import { Component, input, model, output } from '@angular/core';
import { ValueWidget } from '@ui-kit/forms/value-widget';
import { PercentageClickedDirective } from '@ui-kit/pointer/percentage-clicked.directive';

const STAR = 'M12 2.5l2.9 6.1 6.6.9-4.8 4.6 1.2 6.6L12 17.5l-5.9 3.2 1.2-6.6L2.5 9.5l6.6-.9z';

/** Shows a score of up to five stars, in halves, and sets one by a click on half a star. */
@Component({
  selector: 'qg-star-rating',
  imports: [DecimalPipe, PercentageClickedDirective],
  styleUrl: './star-rating.component.css',
  template: `
    @for (star of stars; track star) {
      <span class="star" [style.width]="starSize()" [style.height]="starSize()">
        <svg viewBox="0 0 24 24" aria-hidden="true" [style.color]="fillColor()">
          <path class="outline" [attr.d]="shape" />
          @if (fillOf(star); as fill) {
            <path [attr.d]="shape" [class.half]="fill === 'half'" />
          }
        </svg>
        <span
          class="area"
          [class.locked]="disableIf()"
          (percentageClicked)="setRating(star - ($event < 50 ? 0.5 : 0))"
        ></span>
      </span>
    }
    <span class="value" [style.color]="textColor()">{{ value() | number: '1.0-2' }}</span>
  `,
  host: {
    role: 'slider',
    '[attr.aria-label]': 'ariaLabel()',
    'aria-valuemin': '0',
    'aria-valuemax': '5',
    '[attr.aria-valuenow]': 'value() ?? 0',
    '[attr.aria-disabled]': 'disableIf()',
    '[attr.tabindex]': 'disableIf() ? null : 0',
    '(keydown)': 'steer($event)',
  },
})
export class StarRatingComponent extends ValueWidget<number | null | undefined> {
  readonly fillColor = input('rgb(255, 194, 48)');
  readonly textColor = input('#fff');
  readonly starSize = input('32px');
  /** Shows the score without letting anybody change it. */
  readonly disableIf = input(false);
  /**
   * Emitted by setRating only; a value written from outside changes the stars without it.
   */
  readonly ratingChange = output<number>();

  readonly value = model<number | null | undefined>(0);
  protected readonly stars = [1, 2, 3, 4, 5];
  protected readonly shape = STAR;

  /**
   * For clicks the template works out the rating: at 30 percent of the third star's width it is 3
   * - 0.5 = 2.5, and from 50 percent on it is 3.
   */
  setRating(rating: number): void {
    if (this.disableIf()) return;
    this.value.set(rating);
    this.ratingChange.emit(rating);
  }

  protected fillOf(star: number): 'half' | 'full' | undefined {
    // A star is half when the value is exactly at its middle and full above that. With 3.7 the
    // fourth star is full, as 3.7 lies above 3.5; with 3.2 it stays empty.
    const above = (this.value() ?? 0) - (star - 0.5);
    if (above === 0) return 'half';
    return above > 0 ? 'full' : undefined;
  }

  protected steer(event: KeyboardEvent): void {
    const step = { ArrowRight: 0.5, ArrowUp: 0.5, ArrowLeft: -0.5, ArrowDown: -0.5 }[event.key];
    // Other keys have no step and leave here, before preventDefault, so that Tab and the like keep
    // working.
    if (!step) return;
    event.preventDefault();
    // Keeps the keys within 0.5 to 5, the same range that clicks can give. A missing value counts
    // as 0, so the first step up gives 0.5.
    this.setRating(Math.min(5, Math.max(0.5, (this.value() ?? 0) + step)));
  }
}
