import { Component, computed, input, output } from '@angular/core';
import { LucideX } from '@ui-kit/icons';
import { ColorPickerInputComponent } from '@ui-kit/color-picker/color-picker-input.component';
import { PercentageClickedDirective } from '@ui-kit/pointer/percentage-clicked.directive';
import { SlideDirective } from '@ui-kit/pointer/slide.directive';
import type { KeyedStop } from './with-gradient-stops';

/**
 * The bar with its handles, and a row of fields for each stop. What the host puts between the tags
 * stands beside the rows.
 */
@Component({
  selector: 'qg-gradient-stops',
  imports: [ColorPickerInputComponent, LucideX, PercentageClickedDirective, SlideDirective],
  templateUrl: './gradient-stops.component.html',
  styleUrl: './gradient-stops.component.css',
})
export class GradientStopsComponent {
  readonly gradient = input.required<string>();
  readonly barGradient = input.required<string>();
  readonly stops = input.required<readonly KeyedStop[]>();
  /** Start of the identifiers of the colour fields. */
  readonly idPrefix = input.required<string>();

  readonly added = output<number>();
  readonly recolored = output<{ color: string; stop: KeyedStop }>();
  readonly moved = output<{ percentage: number | string; stop: KeyedStop }>();
  readonly removed = output<KeyedStop>();

  /**
   * Drawn in the order of their making and only placed in that of the list: a field in which
   * someone types, or a handle that is held, must not be moved about in the document.
   */
  protected readonly rows = computed(() =>
    this.stops()
      .map((stop, index) => ({ stop, index }))
      .sort((one, other) => one.stop.key - other.stop.key),
  );

  /** By keyboard, a new stop goes into the middle of the widest gap. */
  protected addInWidestGap(): void {
    const places = this.stops().map(({ percentage }) => percentage);
    const gaps = places.slice(1).map((place, index) => ({
      width: place - places[index]!,
      middle: Math.round((place + places[index]!) / 2),
    }));
    const widest = gaps.reduce((one, other) => (other.width > one.width ? other : one));
    this.added.emit(widest.middle);
  }
}
