/*
 * Lets the user edit a radial gradient by its shape, its middle and its colour stops. Clicks,
 * arrow keys and dropdown choices call a handler here, which passes a store update to the
 * inherited change(); the template then shows the store's signals again. The shape flows both
 * ways: the dropdown writes it to the store, and an effect copies it from the store back into the
 * form control. The handlers for the stops come from GradientEditor.
 */
import { Component, effect, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { DropdownComponent, type DropdownOption } from '@ui-kit/dropdown/dropdown.component';
import { asFormControl } from '@ui-kit/forms/form-widget';
import {
  type PercentPosition,
  PositionClickedDirective,
} from '@ui-kit/pointer/position-clicked.directive';
import { GradientEditor } from './gradient-editor';
import { GradientStopsComponent } from './gradient-stops.component';
import {
  type GradientShape,
  RadialGradientGeneratorStore,
} from './radial-gradient-generator.store';

/** Percent by which an arrow key moves the middle of the gradient. */
const KEY_STEP = 5;

/**
 * Looked up by KeyboardEvent.key. Y grows downwards as in CSS, so ArrowUp carries the negative
 * step.
 */
const ARROWS: Readonly<Record<string, PercentPosition>> = {
  ArrowLeft: { x: -KEY_STEP, y: 0 },
  ArrowRight: { x: KEY_STEP, y: 0 },
  ArrowUp: { x: 0, y: -KEY_STEP },
  ArrowDown: { x: 0, y: KEY_STEP },
};

/**
 * Keeps a percentage from 0 to 100: 103 becomes 100, and -2 becomes 0.
 */
const within = (percentage: number) => Math.min(Math.max(percentage, 0), 100);

/** Edits a radial CSS gradient. */
@Component({
  selector: 'qg-radial-gradient-generator',
  imports: [
    DropdownComponent,
    GradientStopsComponent,
    PositionClickedDirective,
    ReactiveFormsModule,
  ],
  providers: [asFormControl(() => RadialGradientGeneratorComponent), RadialGradientGeneratorStore],
  styleUrl: './radial-gradient-generator.component.css',
  template: `
    <qg-gradient-stops
      idPrefix="stopRadial"
      [gradient]="store.gradient()"
      [barGradient]="store.noAngleGradient()"
      [stops]="store.stops()"
      (added)="addStop($event)"
      (recolored)="changeStopColor($event.color, $event.stop)"
      (moved)="changeStopPercentage($event.percentage, $event.stop)"
      (removed)="removeStop($event)"
    >
      <div class="shape">
        <div
          class="position"
          role="slider"
          tabindex="0"
          aria-label="Position"
          i18n-aria-label="@@ui-kit.gradient.position"
          [attr.aria-valuenow]="store.rawPosition().x"
          [attr.aria-valuetext]="store.position()"
          (positionClicked)="changePosition($event)"
          (keydown)="nudge($event)"
        >
          <span
            class="marker"
            [style.left.%]="store.rawPosition().x"
            [style.top.%]="store.rawPosition().y"
          ></span>
        </div>
        <span>{{ store.position() }}</span>
        <qg-dropdown
          id="radialType"
          inputColor="#a0a0a026"
          itemsColor="#a0a0a026"
          aria-label="Shape"
          i18n-aria-label="@@ui-kit.gradient.shape"
          [data]="shapes"
          [formControl]="shape"
          (change)="changeType()"
        />
      </div>
    </qg-gradient-stops>
  `,
})
export class RadialGradientGeneratorComponent extends GradientEditor {
  /**
   * Provided by the component itself, so two editors on one page don't share a gradient.
   */
  protected override readonly store = inject(RadialGradientGeneratorStore);

  /**
   * nonNullable keeps null out of the value's type, so changeType() can hand it to the store
   * unchecked.
   */
  protected readonly shape = new FormControl<GradientShape>('circle', { nonNullable: true });
  protected readonly shapes: readonly DropdownOption<GradientShape>[] = [
    { value: 'circle', label: $localize`:@@ui-kit.gradient.circle:Circle` },
    { value: 'ellipse', label: $localize`:@@ui-kit.gradient.ellipse:Ellipse` },
  ];

  constructor() {
    super();
    // Shows a type that was set in the store, as by setStringGradientToState(), in the dropdown
    // too.
    effect(() => this.shape.setValue(this.store.type()));
  }

  protected changePosition({ x, y }: PercentPosition): void {
    this.change(() => this.store.changePosition(x, y));
  }

  /**
   * Reads the control, not the event, so the control must hold the new choice by the time the
   * dropdown reports a change.
   */
  protected changeType(): void {
    this.change(() => this.store.changeType(this.shape.value));
  }

  /**
   * From x 50, y 98, ArrowDown gives 103, which is held at 100; x stays 50.
   */
  protected nudge(event: KeyboardEvent): void {
    const step = ARROWS[event.key];
    if (!step) return;

    // Stops the page from scrolling with the arrows. It comes after the check, so Tab and other
    // keys keep their usual effect.
    event.preventDefault();
    const { x, y } = this.store.rawPosition();
    this.changePosition({ x: within(x + step.x), y: within(y + step.y) });
  }
}
