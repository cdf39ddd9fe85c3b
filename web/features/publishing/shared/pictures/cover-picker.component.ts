/*
 * Shows the preview of a newly chosen cover, else the one the game has, else an icon. A chosen
 * file takes one of two ways: a GIF goes straight to `handleCoverFile`, others pass through the
 * cropper, whose result arrives at the same method. The component keeps no file itself; it hands
 * the file to the `PictureChoice` it was given.
 */
import { Component, input } from '@angular/core';
import { LucideImage } from '@ui-kit/icons';
import type { PictureChoice } from '@ui-kit/forms/picture-choice';
import { PictureErrorComponent } from '@ui-kit/forms/picture-error.component';
import { ImageCropperComponent } from '@ui-kit/image-cropper/image-cropper.component';

/** One byte more is too much. */
export const MAX_COVER_SIZE = 4 * 1024 * 1024 - 1;

/** Shows a game's cover and lets the developer choose another one, cropped to its upright shape. */
@Component({
  selector: 'app-cover-picker',
  imports: [ImageCropperComponent, LucideImage, PictureErrorComponent],
  template: `
    <div class="cover">
      @if (cover().preview() ?? current(); as address) {
        <img [src]="address" alt="cover" />
      } @else {
        <svg lucideImage [size]="48"></svg>
      }
    </div>
    <!-- Emptied first: the same picture may be chosen again. -->
    <label class="button">
      <span>
        @if (cover().file(); as file) {
          {{ file.name }}
        } @else {
          <ng-container i18n="@@publishing.cover.select">Select cover</ng-container>
        }
      </span>
      <input
        #picker
        type="file"
        accept="image/*"
        class="visually-hidden"
        (click)="picker.value = ''"
        (change)="openImageCropperCover(cropper, $event, picker.files)"
      />
    </label>
    <qg-picture-error [picture]="cover()" i18n="@@publishing.cover.tooLarge"
      >Cover file size must be under 4MB</qg-picture-error
    >
    <qg-image-cropper #cropper [aspectRatio]="7 / 10" (cropped)="handleCoverFile($event)" />
  `,
  styleUrl: './cover-picker.component.css',
})
export class CoverPickerComponent {
  /**
   * Belongs to the parent, which can read the chosen file from it; name, preview and errors shown
   * here come from it too.
   */
  readonly cover = input.required<PictureChoice>();
  /** Address of the cover that the game has. */
  readonly current = input<string>();

  protected openImageCropperCover(
    cropper: ImageCropperComponent,
    imageChangedEvent: Event,
    files: FileList | null,
  ): void {
    // Nothing is selected when the dialog was cancelled; the cover chosen before then stays as it
    // is.
    const file = files?.item(0);
    if (!file) return;
    // The second half of the MIME type: 'image/png' gives 'png'. A file of unknown type has an
    // empty one and gives ''.
    const format = file.type.split('/')[1] ?? '';
    // Cropping would stop an animated picture.
    if (format.includes('gif')) this.handleCoverFile(file);
    else cropper.openImageCropper({ format, imageChangedEvent });
  }

  protected handleCoverFile(file: File): void {
    // Not awaited, because the template follows the signals of the choice. Except for a GIF, the
    // file is the cropped picture, not the one picked from disk.
    void this.cover().take(file);
  }
}
