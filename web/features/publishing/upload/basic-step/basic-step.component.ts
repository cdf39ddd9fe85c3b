import { Component, LOCALE_ID, computed, inject } from '@angular/core';
import { FormArray, FormControl, ReactiveFormsModule } from '@angular/forms';
import { LucideImagePlus } from '@lucide/angular';
import { TranslateGenrePipe } from '@kernel/pipes/translate-genre.pipe';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import { ImageCropperComponent } from '@ui-kit/image-cropper/image-cropper.component';
import { ExplainedFieldComponent } from '../../shared/explained-field.component';
import { InfoComponent } from '../../shared/info.component';
import { FilePictureDirective } from '../file-picture.directive';
import { UploadForms } from '../upload-forms';
import { UploadStore } from '../upload.store';

const MAX_GENRES = 3;
const MAX_COVER_SIZE = 4 * 1024 * 1024;

/** What players see first of a game, and the contests that it takes part in. */
@Component({
  selector: 'app-upload-basic-step',
  imports: [
    DropdownComponent,
    ExplainedFieldComponent,
    FilePictureDirective,
    ImageCropperComponent,
    InfoComponent,
    LucideImagePlus,
    ReactiveFormsModule,
    TranslateGenrePipe,
  ],
  templateUrl: './basic-step.component.html',
  styleUrls: ['../step.css', './basic-step.component.css'],
})
export class BasicStepComponent {
  protected readonly store = inject(UploadStore);
  protected readonly forms = inject(UploadForms);
  protected readonly locale = inject(LOCALE_ID);
  protected readonly form = this.forms.basicInformationForm;

  protected readonly questions = computed(() => {
    const { controls } = this.forms.customFieldsForm();
    return this.store.customFieldsJam().map((question, index) => ({
      ...question,
      control: controls[index],
    }));
  });

  protected isCoverTooLarge(): boolean {
    return (this.form.value.cover?.size ?? 0) >= MAX_COVER_SIZE;
  }

  /** Animated pictures stay whole, all others are cropped first. */
  protected openImageCropperCover(cropper: ImageCropperComponent, event: Event): void {
    const [file] = (event.target as HTMLInputElement).files ?? [];
    if (!file) return;
    const format = file.type.split('/')[1] ?? '';
    if (format.includes('gif')) this.handleCoverFile(file);
    else cropper.openImageCropper({ format, imageChangedEvent: event });
  }

  protected handleCoverFile(file: File): void {
    this.forms.enter(this.form.controls.cover, file);
  }

  protected isFull(): boolean {
    return this.form.controls.genres.value.length >= MAX_GENRES;
  }

  protected toggleGenre(id: number): void {
    const { genres } = this.form.controls;
    const isChosen = genres.value.includes(id);
    const others = genres.value.filter((genre) => genre !== id);
    this.forms.enter(genres, isChosen ? others : [...others, id]);
  }

  protected setCustomFields(jamId: unknown): void {
    this.forms.askFor(this.store.setCustomFields(Number(jamId)));
  }

  /** The answer to a question with one answer. */
  protected single(control: unknown): FormControl<string> | null {
    return control instanceof FormControl ? control : null;
  }

  protected multiple(control: unknown): FormArray<FormControl<boolean>> | null {
    return control instanceof FormArray ? control : null;
  }
}
