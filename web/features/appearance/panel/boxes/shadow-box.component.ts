/*
 * Offers the form for a section's shadow: its type, its colour, two distances and a size. The
 * controls show fields of the styles model inherited from StyleBox, and each hands its new value
 * to patch, which changes that one field in a copy of the form.
 */
import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ColorPickerInputComponent } from '@ui-kit/color-picker/color-picker-input.component';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import { FieldComponent } from '@ui-kit/field/field.component';
import { shadowTypeDropdownData } from '../../basic-styles/options';
import type { ShadowStyleForm } from '../../basic-styles/shadow-style';
import { PixelFieldComponent } from './pixel-field.component';
import { StyleBox } from './style-box';

/**
 * The pixel fields get their value one way and report through valueChange, as patch has to build a
 * new form object rather than let a field be written in place. Ids end in the section so that a
 * label finds its own control: in a section called titles the type dropdown is shadowTypetitles.
 */
@Component({
  selector: 'app-shadow-box',
  imports: [
    ColorPickerInputComponent,
    DropdownComponent,
    FieldComponent,
    FormsModule,
    PixelFieldComponent,
  ],
  styleUrl: './boxes.css',
  template: `
    @let shadow = styles();
    <qg-field label="Type" i18n-label="@@appearance.shadow.type" [for]="'shadowType' + section()">
      <qg-dropdown
        inputColor="#18191c"
        itemsColor="#18191c"
        [customId]="'shadowType' + section()"
        [data]="types"
        [ngModel]="shadow.type"
        (ngModelChange)="patch({ type: $event })"
      />
    </qg-field>
    <qg-field label="Color" i18n-label="@@appearance.color" [for]="'shadowColor' + section()">
      <qg-color-picker
        [customId]="'shadowColor' + section()"
        [ngModel]="shadow.color"
        (ngModelChange)="patch({ color: $event })"
      />
    </qg-field>
    <app-pixel-field
      label="From top distance"
      i18n-label="@@appearance.shadow.top"
      [value]="shadow.topDistance"
      (valueChange)="patch({ topDistance: $event })"
    />
    <app-pixel-field
      label="From left distance"
      i18n-label="@@appearance.shadow.left"
      [value]="shadow.leftDistance"
      (valueChange)="patch({ leftDistance: $event })"
    />
    <app-pixel-field
      label="Size"
      i18n-label="@@appearance.size"
      [value]="shadow.size"
      (valueChange)="patch({ size: $event })"
    />
  `,
})
export class ShadowBoxComponent extends StyleBox<ShadowStyleForm> {
  /**
   * Makes the shared option list reachable from the template.
   */
  protected readonly types = shadowTypeDropdownData;
}
