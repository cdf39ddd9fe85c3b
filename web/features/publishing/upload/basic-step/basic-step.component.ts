/*
 * Joins the questions of the chosen jam with the controls that take their answers, and hands both
 * to the template. A choice of jam goes through the store to the forms, and the questions are
 * computed again when either side changes.
 */
import { Component, computed, inject } from '@angular/core';
import { FormArray, FormControl, ReactiveFormsModule } from '@angular/forms';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import { ExplainedFieldComponent } from '@ui-kit/field/explained-field.component';
import { errorOf } from '../../shared/field-errors';
import { GenreBoxesComponent } from '../../shared/genre-boxes/genre-boxes.component';
import { InfoComponent } from '@ui-kit/field/info.component';
import { CoverPickerComponent } from '../../shared/pictures/cover-picker.component';
import { UploadForms } from '../upload-forms';
import { UploadStore } from '../upload.store';

/** What players see first of a game, and the contests that it takes part in. */
@Component({
  selector: 'app-upload-basic-step',
  imports: [
    CoverPickerComponent,
    DropdownComponent,
    ExplainedFieldComponent,
    GenreBoxesComponent,
    InfoComponent,
    ReactiveFormsModule,
  ],
  templateUrl: './basic-step.component.html',
  styleUrls: ['../step.css', './basic-step.component.css'],
})
export class BasicStepComponent {
  protected readonly store = inject(UploadStore);
  protected readonly forms = inject(UploadForms);
  protected readonly form = this.forms.basicInformationForm;
  protected readonly errorOf = errorOf;

  protected readonly questions = computed(() => {
    const { controls } = this.forms.customFieldsForm();
    return this.store.customFieldsJam().map((question, index) => ({
      ...question,
      control: controls[index],
    }));
  });

  protected setCustomFields(jamId: unknown): void {
    // The value arrives untyped and is made a number: "12" becomes 12, and null becomes 0.
    this.forms.askFor(this.store.setCustomFields(Number(jamId)));
  }

  /** The answer to a question with one answer. */
  protected single(control: unknown): FormControl<string> | null {
    // Null tells the template that the question has another kind of control.
    return control instanceof FormControl ? control : null;
  }

  protected multiple(control: unknown): FormArray<FormControl<boolean>> | null {
    // An array holds one checkbox value per option.
    return control instanceof FormArray ? control : null;
  }
}
