/*
 * Lets a developer choose a new cover, crop it to 7 by 10 and save it. A chosen file is first
 * offered to the picture choice; if that yields a format, the cropper opens, and its result goes
 * back into the choice as the file to save. Saving hands this file to the editor, and is possible
 * only while there is one and it is not invalid.
 */
import { Component, inject } from '@angular/core';
import { LucideImageUp } from '@ui-kit/icons/tool-icons';
import { PictureChoice } from '@ui-kit/forms/picture-choice';
import { PictureErrorComponent } from '@ui-kit/forms/picture-error.component';
import { ImageCropperComponent } from '@ui-kit/image-cropper/image-cropper.component';
import { EditActionsComponent } from './edit-actions.component';
import { takeOverFocus } from './edit-place.directive';
import { GameEditor } from './game-editor';

const MEGABYTE = 1024 * 1024;

/** Replaces the game's cover, which is cropped to its upright shape first. */
@Component({
  selector: 'app-cover-form',
  imports: [EditActionsComponent, ImageCropperComponent, LucideImageUp, PictureErrorComponent],
  styleUrl: './picture-form.css',
  template: `
    <label class="picture cover">
      @if (cover.preview(); as preview) {
        <img alt="" [src]="preview" />
      }
      <span class="button button--small">
        <svg lucideImageUp [size]="18"></svg>
        <ng-container i18n="@@games.edit.selectCover">Select cover</ng-container>
      </span>
      <input
        #picker
        type="file"
        accept="image/png,image/jpeg,image/webp,image/gif"
        class="visually-hidden"
        (click)="picker.value = ''"
        (change)="openImageCropperCover(cropper, $event, picker.files)"
      />
    </label>
    <qg-picture-error [picture]="cover" i18n="@@games.edit.coverSize"
      >Image must be under 5MBs</qg-picture-error
    >
    <app-edit-actions
      field="cover"
      [canSave]="!!cover.file() && !cover.isInvalid()"
      (saved)="editor.updateCover(cover.file()!)"
    />
    <qg-image-cropper #cropper [aspectRatio]="7 / 10" (cropped)="cover.take($event)" />
  `,
})
export class CoverFormComponent {
  protected readonly editor = inject(GameEditor);
  /**
   * The limit is in bytes: 5 * 1,048,576 = 5,242,880. The message in the template names it too, so
   * change both together.
   */
  protected readonly cover = new PictureChoice(5 * MEGABYTE);

  constructor() {
    // Injects the surrounding edit place, so it has to run during construction and inside an
    // element with that directive.
    takeOverFocus();
  }

  protected openImageCropperCover(
    cropper: ImageCropperComponent,
    imageChangedEvent: Event,
    files: FileList | null,
  ): void {
    // When the file dialog yields no file, or pick returns no format, the cropper stays closed.
    const format = files?.[0] && this.cover.pick(files[0]);
    if (format) cropper.openImageCropper({ format, imageChangedEvent });
  }
}
