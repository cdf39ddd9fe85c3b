/*
 * Joins the stops' bar and rows with a ring and a field for the angle, all fed from one store.
 * Edits of stops go to the methods inherited from `GradientEditor`, and both ways of setting the
 * angle meet in `changeAngle`. Each passes through `change`, so the form hears of an edit only if
 * the CSS text differs afterwards.
 */
import { Component, inject } from '@angular/core';
import { asFormControl } from '@ui-kit/forms/form-widget';
import { AngleDragDirective } from '@ui-kit/pointer/angle-drag.directive';
import { GradientEditor } from './gradient-editor';
import { GradientGeneratorStore } from './gradient-generator.store';
import { GradientStopsComponent } from './gradient-stops.component';
import { readNumber } from './gradient-text';

/** Edits a linear CSS gradient. */
@Component({
  selector: 'qg-gradient-generator',
  imports: [AngleDragDirective, GradientStopsComponent],
  providers: [asFormControl(() => GradientGeneratorComponent), GradientGeneratorStore],
  styleUrl: './gradient-generator.component.css',
  template: `
    <qg-gradient-stops
      idPrefix="stopLinear"
      [gradient]="store.gradient()"
      [barGradient]="store.noAngleGradient()"
      [stops]="store.stops()"
      (added)="addStop($event)"
      (recolored)="changeStopColor($event.color, $event.stop)"
      (moved)="changeStopPercentage($event.percentage, $event.stop)"
      (removed)="removeStop($event)"
    >
      <div class="angle">
        <div class="ring" (angleUpdate)="changeAngle($event)" angleDrag>
          <span class="arm" [style.rotate.deg]="store.angle()"></span>
          {{ store.angle() }}°
        </div>
        <input
          #angle
          class="input"
          inputmode="decimal"
          aria-label="Angle"
          i18n-aria-label="@@ui-kit.gradient.angle"
          [value]="store.angle()"
          (input)="changeAngle(angle.value)"
          (keydown.enter)="$event.preventDefault()"
        />
      </div>
    </qg-gradient-stops>
  `,
})
export class GradientGeneratorComponent extends GradientEditor {
  /**
   * Provided by this component, so two editors on a page don't share their stops or angle.
   */
  protected override readonly store = inject(GradientGeneratorStore);

  protected changeAngle(angle: number | string): void {
    const number = readNumber(angle);
    // Half-typed text such as "-" is no number and leaves the angle alone, while an emptied field
    // sets it to 0. Angles are not brought into a range: -45 stays -45.
    if (!Number.isNaN(number)) this.change(() => this.store.changeAngle(number));
  }
}
