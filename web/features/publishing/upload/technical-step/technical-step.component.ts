/*
 * Hands the technical part of the shared `UploadForms` to its template, while the collaborators
 * are left to their own component.
 */
import { Component, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { ExplainedFieldComponent } from '@ui-kit/field/explained-field.component';
import { errorOf } from '../../shared/field-errors';
import { MadeWithFieldsComponent } from '../../shared/made-with/made-with-fields.component';
import { UploadForms } from '../upload-forms';
import { CollaboratorsComponent } from './collaborators.component';

/** How a game was made, and by whom. */
@Component({
  selector: 'app-upload-technical-step',
  imports: [
    CollaboratorsComponent,
    ExplainedFieldComponent,
    MadeWithFieldsComponent,
    ReactiveFormsModule,
  ],
  templateUrl: './technical-step.component.html',
  styleUrl: '../step.css',
})
export class TechnicalStepComponent {
  /**
   * The same instance that `openTasks` checks and `pendingGameUpload` reads, so nothing has to be
   * copied back when the step is left.
   */
  protected readonly form = inject(UploadForms).technicalInformationForm;
  protected readonly errorOf = errorOf;
}
