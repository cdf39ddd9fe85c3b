/*
 * Backs the form for borders, which holds a size, a style and a colour for each of the four sides.
 * patchSide changes one of these values on one side, while mergeBorders carries all three from one
 * side to the others. Both end in the patch inherited from StyleBox, so the model gets a new
 * object each time.
 */
import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { LucideCopyCheck } from '@ui-kit/icons/tool-icons';
import { ColorPickerInputComponent } from '@ui-kit/color-picker/color-picker-input.component';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import { FieldComponent } from '@ui-kit/field/field.component';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import {
  type BorderStyleForm,
  SIDES,
  type Side,
  onAllSides,
} from '../../basic-styles/border-style';
import { borderStyleDropdownData } from '../../basic-styles/options';
import type { Amount } from '../../basic-styles/style-kind';
import { PixelFieldComponent } from './pixel-field.component';
import { StyleBox } from './style-box';

/**
 * The Record type makes the compiler ask for a title for each Side.
 */
const TITLES: Readonly<Record<Side, string>> = {
  Top: $localize`:@@appearance.border.top:Border Top: `,
  Right: $localize`:@@appearance.border.right:Border Right: `,
  Bottom: $localize`:@@appearance.border.bottom:Border Bottom: `,
  Left: $localize`:@@appearance.border.left:Border Left: `,
};

@Component({
  selector: 'app-border-box',
  imports: [
    ColorPickerInputComponent,
    DropdownComponent,
    FieldComponent,
    FormsModule,
    LucideCopyCheck,
    PixelFieldComponent,
    TooltipDirective,
  ],
  styleUrl: './boxes.css',
  styles: `
    .row {
      width: 100%;
      margin: 0;
      padding: 0;
      border: 0;
    }

    legend {
      padding: 0 0 var(--space-1);
      font-size: var(--text-sm);
      font-weight: 600;
    }
  `,
  templateUrl: './border-box.component.html',
})
export class BorderBoxComponent extends StyleBox<BorderStyleForm> {
  protected readonly sides = SIDES;
  protected readonly titles = TITLES;
  protected readonly lines = borderStyleDropdownData;

  /**
   * Puts the name of the form's field together: side Top with field Size changes borderTopSize and
   * leaves the rest alone.
   */
  protected patchSide(side: Side, field: 'Size' | 'Style' | 'Color', value: Amount): void {
    this.patch({ [`border${side}${field}`]: value });
  }

  /**
   * Merging Left reads borderLeftSize, borderLeftColor and borderLeftStyle, and hands them over by
   * position in that order: size, colour, style.
   */
  protected mergeBorders(side: Side): void {
    const border = this.styles();
    this.patch(
      onAllSides(
        border[`border${side}Size`],
        border[`border${side}Color`],
        border[`border${side}Style`],
      ),
    );
  }
}
