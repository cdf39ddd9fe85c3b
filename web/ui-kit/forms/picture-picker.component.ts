/*
 * Leads a picked file into the `PictureChoice` that the host passes in, and tells the host through
 * `changed`; the preview, the name on the button and the error are read back from that same
 * object. With `isSquare` off, the file is taken as it is. With it on, the choice is asked for a
 * format first, the cropper opens with the change event, and only the file that the cropper gives
 * out is taken.
 */
import { Component, input, output } from '@angular/core';
import { LucideImage, LucideUpload } from '@ui-kit/icons';
import { ImageCropperComponent } from '@ui-kit/image-cropper/image-cropper.component';
import type { PictureChoice } from './picture-choice';
import { PictureErrorComponent } from './picture-error.component';

/** Shows a picture of a form, and lets the user choose another one. */
@Component({
  selector: 'qg-picture-picker',
  imports: [ImageCropperComponent, LucideImage, LucideUpload, PictureErrorComponent],
  styles: `
    :host {
      display: grid;
      gap: var(--space-2);
    }

    .preview {
      display: grid;
      place-items: center;
      min-height: var(--least-height, 0);
      max-height: var(--most-height, none);
      aspect-ratio: var(--shape, auto);
      overflow: hidden;
      border: 1px dashed var(--color-line);
      border-radius: var(--radius-md);
      background: var(--color-page);
      color: var(--color-text-faint);
    }

    img {
      width: 100%;
      height: 100%;
      object-fit: cover;
    }

    .button {
      justify-self: start;
      max-width: 100%;
    }

    .button:has(:focus-visible) {
      outline: var(--focus-ring);
    }

    .button span {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
  `,
  template: `
    @let choice = picture();
    <div class="preview">
      @if (choice.preview() ?? stored(); as address) {
        <img [src]="address" alt="" />
      } @else {
        <svg lucideImage [size]="40"></svg>
      }
    </div>
    <!-- Emptied first: the same file may be chosen again. -->
    <label class="button button--small">
      <span>{{ choice.file()?.name ?? label() }}</span>
      <svg lucideUpload [size]="18"></svg>
      <input
        #files
        type="file"
        [accept]="isSquare() ? 'image/png,image/jpeg,image/webp,image/gif' : 'image/*'"
        class="visually-hidden"
        [id]="customId()"
        (click)="files.value = ''"
        (change)="pick(cropper, $event, files.files?.item(0))"
      />
    </label>
    <qg-picture-error [picture]="choice">{{ tooLarge() }}</qg-picture-error>
    <qg-image-cropper #cropper (cropped)="take($event)" />
  `,
})
export class PicturePickerComponent {
  readonly picture = input.required<PictureChoice>();
  /** Address of the picture in use. */
  readonly stored = input<string>();
  /**
   * Becomes the `id` of the file field, so it has to differ between pickers on one page.
   */
  readonly customId = input.required<string>();
  /** Of the button, until a file is chosen. */
  readonly label = input.required<string>();
  /** Said about a file that is too large. */
  readonly tooLarge = input.required<string>();
  /** Whether the picture is cropped to a square. */
  readonly isSquare = input(false);
  readonly changed = output<void>();

  protected pick(
    cropper: ImageCropperComponent,
    imageChangedEvent: Event,
    file: File | null | undefined,
  ): void {
    // Nothing was chosen, so neither the choice nor the host hears of it.
    if (!file) return;
    if (!this.isSquare()) return this.take(file);
    const format = this.picture().pick(file);
    // With a format, the host is told later, by `take`, once the cropper gives out a file. Without
    // one the cropper stays shut, and the host is told at once so that it can react to the
    // choice's new state.
    if (format) cropper.openImageCropper({ format, imageChangedEvent });
    else this.changed.emit();
  }

  protected take(file: File): void {
    // The result is not waited for: `changed` means that a file was handed over, not that later
    // work on it has ended.
    void this.picture().take(file);
    this.changed.emit();
  }
}
