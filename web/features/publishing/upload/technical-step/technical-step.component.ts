import { Component, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { AppConstants } from '@kernel/environment/app-constants';
import { ChipInputComponent } from '@ui-kit/chip-input/chip-input.component';
import { OTHER_ENGINE, engineOptions } from '../../shared/engines';
import { ExplainedFieldComponent } from '@ui-kit/field/explained-field.component';
import { UploadForms } from '../upload-forms';
import { CollaboratorsComponent } from './collaborators.component';

/** How a game was made, and by whom. */
@Component({
  selector: 'app-upload-technical-step',
  imports: [
    ChipInputComponent,
    CollaboratorsComponent,
    ExplainedFieldComponent,
    ReactiveFormsModule,
  ],
  templateUrl: './technical-step.component.html',
  styleUrls: ['../step.css', './technical-step.component.css'],
})
export class TechnicalStepComponent {
  protected readonly forms = inject(UploadForms);
  protected readonly form = this.forms.technicalInformationForm;
  protected readonly otherEngine = OTHER_ENGINE;
  protected readonly engines = engineOptions.map((engine) => {
    const logo = AppConstants.ENGINE_LOGOS[engine.value];
    return { ...engine, logo: logo && `${AppConstants.BUCKET}/media/${logo}` };
  });
}
