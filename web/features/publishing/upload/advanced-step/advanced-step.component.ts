/*
 * Connects the template of this step to the forms and the store that it injects, and keeps little
 * state itself. Picked images go into the shared picture list and are counted afterwards, so the
 * limit covers earlier picks too.
 */
import { Component, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { LucideTrash2 } from '@ui-kit/icons';
import { LucideImagePlus } from '@ui-kit/icons/tool-icons';
import { AppConstants } from '@kernel/environment/app-constants';
import type { PictureChoice } from '@ui-kit/forms/picture-choice';
import { UNREADABLE } from '@ui-kit/forms/picture-error.component';
import { RichTextComponent } from '@ui-kit/rich-text/rich-text.component';
import { ExplainedFieldComponent } from '@ui-kit/field/explained-field.component';
import { InfoComponent } from '@ui-kit/field/info.component';
import { errorOf } from '../../shared/field-errors';
import { RequirementsFieldsComponent } from '../../shared/requirements/requirements-fields.component';
import { richTextConfig } from '../../shared/rich-text-config';
import { UploadForms } from '../upload-forms';
import { UploadStore } from '../upload.store';

const MAX_IMAGES = 4;

/** A game's pictures, what it needs to run, its whole description and its address. */
@Component({
  selector: 'app-upload-advanced-step',
  imports: [
    ExplainedFieldComponent,
    InfoComponent,
    LucideImagePlus,
    LucideTrash2,
    ReactiveFormsModule,
    RequirementsFieldsComponent,
    RichTextComponent,
  ],
  templateUrl: './advanced-step.component.html',
  styleUrls: ['../step.css', './advanced-step.component.css'],
})
export class AdvancedStepComponent {
  protected readonly store = inject(UploadStore);
  protected readonly forms = inject(UploadForms);
  protected readonly form = this.forms.advancedInformationForm;
  protected readonly errorOf = errorOf;
  protected readonly toolbar = richTextConfig;
  protected readonly unreadable = UNREADABLE;
  /**
   * One place per allowed image; has to match MAX_IMAGES.
   */
  protected readonly slots = [0, 1, 2, 3];
  protected readonly deleteLabel = $localize`:@@publishing.upload.images.delete:delete`;
  /**
   * Only the host of the server's address is put into the text, without protocol or path.
   */
  protected readonly urlInfo = $localize`:@@publishing.upload.urlInfo:The url slug that will appear for the page [${new URL(AppConstants.SERVER).host}:site:/your-custom-url-slug], it usually is the same as the title. kebab-case`;

  /** Too many at once, and the developer chooses anew. */
  protected handleImageFiles(picked: FileList | null): void {
    const { images, imagesError } = this.forms;
    // The file list can be null, which adds nothing.
    images.add(picked ?? []);
    // Counts old and new images together: three that are there and two more make five, and all of
    // them are dropped, not just the last. Exactly four are fine.
    if (images.pictures().length > MAX_IMAGES) {
      images.drop();
      imagesError.set($localize`:@@publishing.upload.images.limit:Max 4 images`);
    }
  }

  protected deleteImage(image: PictureChoice): void {
    // Removes by the choice itself and not by its slot, so the caller needs no index.
    this.forms.images.remove(image);
  }
}
