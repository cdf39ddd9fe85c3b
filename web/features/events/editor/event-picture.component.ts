/*
 * Shows the stored picture or a preview of the newly chosen one, and passes a picked file on to
 * the PictureChoice it was given. Square pictures take a detour through the cropper, others go
 * straight to take. The choice itself lives with the parent, which hears of a change through the
 * changed output. An invalid choice leaves the stored picture and the usual label in view.
 */
import { Component, input, output } from '@angular/core';
import { LucideImageUp } from '@ui-kit/icons/tool-icons';
import type { PictureChoice } from '@ui-kit/forms/picture-choice';
import { PictureErrorComponent } from '@ui-kit/forms/picture-error.component';
import { ImageCropperComponent } from '@ui-kit/image-cropper/image-cropper.component';

/** One of the event's pictures, and the choice of another. */
@Component({
  selector: 'app-event-picture',
  imports: [ImageCropperComponent, LucideImageUp, PictureErrorComponent],
  styles: `
    :host {
      display: grid;
      justify-items: start;
      gap: var(--space-2);
    }

    img,
    .skeleton {
      width: 100%;
      border-radius: var(--radius-md);
      aspect-ratio: var(--shape);
      object-fit: cover;
      background: var(--gradient-night);
    }

    .button {
      max-width: 100%;
      overflow-wrap: anywhere;
    }

    .button:has(:focus-visible) {
      outline: var(--focus-ring);
    }
  `,
  template: `
    @let choice = picture();
    @let address = (!choice.isInvalid() && choice.preview()) || stored();
    @if (address) {
      <img [src]="address" [alt]="alt()" [style.--shape]="shape()" />
    } @else {
      <div class="skeleton" [style.--shape]="shape()"></div>
    }
    <!-- Emptied first: the same file may be picked again. -->
    <label class="button button--small">
      <svg lucideImageUp [size]="18"></svg>
      {{ (!choice.isInvalid() && choice.file()?.name) || label() }}
      <input
        #files
        type="file"
        accept="image/png,image/jpeg,image/webp,image/gif"
        class="visually-hidden"
        (click)="files.value = ''"
        (change)="pick(cropper, $event, files.files?.item(0))"
      />
    </label>
    <qg-picture-error [picture]="choice">{{ tooLarge() }}</qg-picture-error>
    <qg-image-cropper #cropper (cropped)="take($event)" />
  `,
})
export class EventPictureComponent {
  readonly picture = input.required<PictureChoice>();
  /** Address of the picture that the event has. */
  readonly stored = input.required<string | undefined>();
  readonly label = input.required<string>();
  readonly alt = input.required<string>();
  readonly tooLarge = input.required<string>();
  /** Width by height. */
  readonly shape = input(1);
  readonly changed = output<void>();

  /** Only square pictures are cropped. */
  protected pick(
    cropper: ImageCropperComponent,
    event: Event,
    file: File | null | undefined,
  ): void {
    // An empty file list gives null here; the earlier choice then stays.
    if (!file) return;
    // Compared exactly: a shape of 16 / 9 skips the cropper, and so does a ratio that is merely
    // close to 1.
    if (this.shape() !== 1) return this.take(file);
    // Without a format the cropper stays shut and take is not reached, so the change is announced
    // here. With one, the announcement waits for the cropped file.
    const format = this.picture().pick(file);
    if (format) cropper.openImageCropper({ format, imageChangedEvent: event });
    else this.changed.emit();
  }

  /**
   * Both ways meet here: the cropper's result and the file that needs no cropping.
   */
  protected take(file: File): void {
    void this.picture().take(file);
    this.changed.emit();
  }
}
