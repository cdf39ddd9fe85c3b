/*
 * Offers the form for a section's background, with radio buttons for its type and below them the
 * controls of the chosen type alone. The controls read the styles model inherited from StyleBox
 * and write through its patch, which puts a changed copy in place of the old object. A change thus
 * runs from the control through patch into the model, which tells the parent and renders the
 * template anew.
 */
import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ColorPickerInputComponent } from '@ui-kit/color-picker/color-picker-input.component';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import { FieldComponent } from '@ui-kit/field/field.component';
import { GradientGeneratorComponent } from '@ui-kit/gradients/gradient-generator.component';
import { RadialGradientGeneratorComponent } from '@ui-kit/gradients/radial-gradient-generator.component';
import type { BackgroundStyleForm } from '../../basic-styles/background-style';
import { imageAttachmentDropdownData, imageRepeatDropdownData } from '../../basic-styles/options';
import { StyleBox } from './style-box';

/**
 * The template's switch compares the chosen value with the same literals, so a type added here
 * needs a case there, or its button would show no controls. The labels are translated when the
 * module is loaded, so translations have to be in place before that.
 */
const TYPES: readonly { value: BackgroundStyleForm['type']; label: string }[] = [
  { value: 'solid', label: $localize`:@@appearance.background.solid:Solid Color` },
  { value: 'gradient', label: $localize`:@@appearance.background.linear:Linear Gradient` },
  { value: 'radial', label: $localize`:@@appearance.background.radial:Radial Gradient` },
  { value: 'image', label: $localize`:@@appearance.background.image:Image` },
];

/**
 * Choosing a type patches nothing but type, so the values of the other types stay in the form:
 * whoever goes from solid to image and back finds the former solidValue again. Ids end in the
 * section to tie each label to the control of its own section; in a section called column the size
 * field becomes imageSizecolumn. The gradient generators are deferred without a trigger, so
 * Angular loads them once the browser is idle, and nothing stands in their place until then.
 * Address and size are patched on each input event as the text that was typed.
 */
@Component({
  selector: 'app-background-box',
  imports: [
    ColorPickerInputComponent,
    DropdownComponent,
    FieldComponent,
    FormsModule,
    GradientGeneratorComponent,
    RadialGradientGeneratorComponent,
  ],
  styleUrl: './boxes.css',
  styles: `
    .type {
      cursor: pointer;
    }

    .type:has(:checked) {
      border-color: var(--color-brand-bright);
      background: var(--color-chosen);
    }

    .type:has(:focus-visible) {
      outline: var(--focus-ring);
    }

    .row,
    qg-gradient-generator,
    qg-radial-gradient-generator {
      width: 100%;
    }
  `,
  template: `
    @let background = styles();
    <div class="row">
      @for (type of types; track type.value) {
        <label class="button button--small type">
          <input
            class="visually-hidden"
            type="radio"
            name="type"
            [value]="type.value"
            [checked]="type.value === background.type"
            (change)="patch({ type: type.value })"
          />
          {{ type.label }}
        </label>
      }
    </div>
    @switch (background.type) {
      @case ('solid') {
        <qg-color-picker
          aria-label="Color"
          i18n-aria-label="@@appearance.color"
          [customId]="'solidColor' + section()"
          [ngModel]="background.solidValue"
          (ngModelChange)="patch({ solidValue: $event })"
        />
      }
      @case ('gradient') {
        @defer {
          <qg-gradient-generator
            [ngModel]="background.gradientValue"
            (ngModelChange)="patch({ gradientValue: $event })"
          />
        }
      }
      @case ('radial') {
        @defer {
          <qg-radial-gradient-generator
            [ngModel]="background.radialValue"
            (ngModelChange)="patch({ radialValue: $event })"
          />
        }
      }
      @case ('image') {
        <input
          #address
          class="input"
          type="url"
          placeholder="Image URL (preferred size: 1920x1080)"
          i18n-placeholder="@@appearance.background.address"
          aria-label="Image URL (preferred size: 1920x1080)"
          i18n-aria-label="@@appearance.background.address"
          [value]="background.imageUrl"
          (input)="patch({ imageUrl: address.value })"
        />
        <qg-field
          label="Image size"
          i18n-label="@@appearance.background.size"
          [for]="'imageSize' + section()"
        >
          <input
            #size
            class="input"
            placeholder="Image size in % (default is 100)"
            i18n-placeholder="@@appearance.background.sizeHint"
            [id]="'imageSize' + section()"
            [value]="background.size"
            (input)="patch({ size: size.value })"
          />
        </qg-field>
        <qg-field
          label="Image repeat"
          i18n-label="@@appearance.background.repeat"
          [for]="'imageRepeat' + section()"
        >
          <qg-dropdown
            inputColor="#18191c"
            itemsColor="#18191c"
            [customId]="'imageRepeat' + section()"
            [data]="repeats"
            [ngModel]="background.imageRepeat"
            (ngModelChange)="patch({ imageRepeat: $event })"
          />
        </qg-field>
        <qg-field
          label="Image attachment"
          i18n-label="@@appearance.background.attachment"
          [for]="'imageAttachment' + section()"
        >
          <qg-dropdown
            inputColor="#18191c"
            itemsColor="#18191c"
            [customId]="'imageAttachment' + section()"
            [data]="attachments"
            [ngModel]="background.imageAttachment"
            (ngModelChange)="patch({ imageAttachment: $event })"
          />
        </qg-field>
      }
    }
  `,
})
export class BackgroundBoxComponent extends StyleBox<BackgroundStyleForm> {
  /**
   * Templates reach members of the class but not constants of the module, so the list is passed on
   * here.
   */
  protected readonly types = TYPES;
  /**
   * Shared option list for the repeat dropdown; the chosen value goes into imageRepeat as the
   * dropdown emits it.
   */
  protected readonly repeats = imageRepeatDropdownData;
  /**
   * Works as the list above does, but for imageAttachment.
   */
  protected readonly attachments = imageAttachmentDropdownData;
}
