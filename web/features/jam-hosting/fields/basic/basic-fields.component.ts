/*
 * Supplies a template with the shared form, the choices of earlier jams and the addresses of
 * stored pictures. The form is the injected JamForm, so what is typed here lands in the state that
 * the rest of the page uses. The choices are computed from the store's signal and follow it when
 * the list of jams arrives.
 */
import { Component, computed, inject, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { AppConstants } from '@kernel/environment/app-constants';
import { DropdownComponent, type DropdownOption } from '@ui-kit/dropdown/dropdown.component';
import { ExplainedFieldComponent } from '@ui-kit/field/explained-field.component';
import { InfoComponent } from '@ui-kit/field/info.component';
import { PicturePickerComponent } from '@ui-kit/forms/picture-picker.component';
import { errorOf } from '../field-errors';
import type { StoredJam } from '../fixed-dates';
import { JamDateComponent } from '../jam-date.component';
import { JamFieldsStore } from '../jam-fields.store';
import { JamForm, NO_EDITION } from '../jam-form';

/** How a jam shows itself, and when it takes place. */
@Component({
  selector: 'app-jam-basic-fields',
  imports: [
    DropdownComponent,
    ExplainedFieldComponent,
    InfoComponent,
    JamDateComponent,
    PicturePickerComponent,
    ReactiveFormsModule,
  ],
  templateUrl: './basic-fields.component.html',
  styleUrls: ['../fields.css', './basic-fields.component.css'],
})
export class BasicFieldsComponent {
  /** As it is stored; a new one is not. */
  readonly jam = input<StoredJam>();

  protected readonly form = inject(JamForm);
  /**
   * Templates reach only members of their class, so the imported function needs a field.
   */
  protected readonly errorOf = errorOf;
  private readonly store = inject(JamFieldsStore);

  /**
   * NO_EDITION can't clash with a jam, whose ids are numbers: with one earlier jam 7, the values
   * are 'no' and 7.
   */
  protected readonly editionDropdownData = computed((): DropdownOption[] => [
    { label: $localize`:@@jam-hosting.edition.none:Not a new edition`, value: NO_EDITION },
    ...this.store.earlierJams().map(({ id, name }) => ({ label: name, value: id })),
  ]);

  /**
   * Undefined for a new jam, which has no stored pictures yet.
   */
  protected addressOf(picture: 'banner' | 'icon'): string | undefined {
    const jam = this.jam();
    return jam && `${AppConstants.BUCKET}/jams/${jam[picture]}`;
  }
}
