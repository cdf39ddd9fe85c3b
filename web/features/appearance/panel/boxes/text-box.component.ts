/*
 * Offers the form for a section's text: weight, colour and family of the font, and the colour,
 * distances and size of the text's shadow. Values come from the styles model inherited from
 * StyleBox and return to it through patch, one field at a time. The parent hears of each change
 * through the model, so there is no separate step to submit the form.
 */
import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ColorPickerInputComponent } from '@ui-kit/color-picker/color-picker-input.component';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import { FieldComponent } from '@ui-kit/field/field.component';
import { fontFamilyDropdownData, fontWeightDropdownData } from '../../basic-styles/options';
import type { TextStyleForm } from '../../basic-styles/text-style';
import { PixelFieldComponent } from './pixel-field.component';
import { StyleBox } from './style-box';

/**
 * The form has two colours, and their pickers need ids of their own besides the section at the
 * end: in a section called column they are textColorcolumn and textShadowColorcolumn. The field
 * around a picker or dropdown must be given the same id as its control, or the label would point
 * to nothing. Lengths arrive from the pixel fields as typed text and are patched without
 * conversion.
 */
@Component({
  selector: 'app-text-box',
  imports: [
    ColorPickerInputComponent,
    DropdownComponent,
    FieldComponent,
    FormsModule,
    PixelFieldComponent,
  ],
  styleUrl: './boxes.css',
  template: `
    @let text = styles();
    <qg-field
      label="Font Weight"
      i18n-label="@@appearance.text.weight"
      [for]="'fontWeight' + section()"
    >
      <qg-dropdown
        inputColor="#18191c"
        itemsColor="#18191c"
        [customId]="'fontWeight' + section()"
        [data]="weights"
        [ngModel]="text.weight"
        (ngModelChange)="patch({ weight: $event })"
      />
    </qg-field>
    <qg-field label="Color" i18n-label="@@appearance.color" [for]="'textColor' + section()">
      <qg-color-picker
        [customId]="'textColor' + section()"
        [ngModel]="text.color"
        (ngModelChange)="patch({ color: $event })"
      />
    </qg-field>
    <qg-field
      label="Font Family"
      i18n-label="@@appearance.text.family"
      [for]="'fontFamily' + section()"
    >
      <qg-dropdown
        inputColor="#18191c"
        itemsColor="#18191c"
        [customId]="'fontFamily' + section()"
        [data]="families"
        [ngModel]="text.fontFamily"
        (ngModelChange)="patch({ fontFamily: $event })"
      />
    </qg-field>
    <qg-field
      label="Text Shadow Color"
      i18n-label="@@appearance.text.shadowColor"
      [for]="'textShadowColor' + section()"
    >
      <qg-color-picker
        [customId]="'textShadowColor' + section()"
        [ngModel]="text.textShadowColor"
        (ngModelChange)="patch({ textShadowColor: $event })"
      />
    </qg-field>
    <app-pixel-field
      label="Shadow top distance"
      i18n-label="@@appearance.text.shadowTop"
      [value]="text.textShadowTopDistance"
      (valueChange)="patch({ textShadowTopDistance: $event })"
    />
    <app-pixel-field
      label="Shadow left distance"
      i18n-label="@@appearance.text.shadowLeft"
      [value]="text.textShadowLeftDistance"
      (valueChange)="patch({ textShadowLeftDistance: $event })"
    />
    <app-pixel-field
      label="Text Shadow Size"
      i18n-label="@@appearance.text.shadowSize"
      [value]="text.textShadowSize"
      (valueChange)="patch({ textShadowSize: $event })"
    />
  `,
})
export class TextBoxComponent extends StyleBox<TextStyleForm> {
  /**
   * Options for the weight dropdown, held by the class because the template cannot see imports.
   */
  protected readonly weights = fontWeightDropdownData;
  /**
   * Options for the family dropdown, held here for the same reason.
   */
  protected readonly families = fontFamilyDropdownData;
}
