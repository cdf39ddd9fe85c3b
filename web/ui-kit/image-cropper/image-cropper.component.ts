import { Component, ViewEncapsulation, input, output, signal, viewChild } from '@angular/core';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';
import { UNREADABLE } from '@ui-kit/forms/picture-error.component';
import {
  ImageCropperComponent as CroppingViewComponent,
  type ImageCroppedEvent,
  type ImageTransform,
  type OutputFormat,
} from 'ngx-image-cropper';

export interface PickedImage {
  /** The part after the "/" of the file's media type. */
  readonly format: string;
  /** The change event of the file input. */
  readonly imageChangedEvent: Event;
}

/** The dialog in which a picked image is framed before the page sends it. */
@Component({
  selector: 'qg-image-cropper',
  host: { class: 'image-cropper' },
  imports: [CroppingViewComponent, DialogComponent, DialogHeaderComponent],
  templateUrl: './image-cropper.component.html',
  styleUrl: './image-cropper.component.css',
  // The picture to crop belongs to the cropping view, which has no limit for its height.
  encapsulation: ViewEncapsulation.None,
})
export class ImageCropperComponent {
  /** Of the preview inside the dialog. */
  readonly width = input('30%');
  readonly aspectRatio = input(1);
  readonly cropped = output<File>();

  protected readonly format = signal<string>('jpeg');
  protected readonly scale = signal(1);
  protected readonly transform = signal<ImageTransform>({});
  protected readonly imageChangedEvent = signal<Event | undefined>(undefined);
  /** The latest crop as a data URL; none until the new image has been cropped for the first time. */
  protected readonly croppedImage = signal('');
  protected readonly hasFailed = signal(false);
  protected readonly unreadable = UNREADABLE;

  private readonly dialog = viewChild.required(DialogComponent);

  openImageCropper({ format, imageChangedEvent }: PickedImage): void {
    this.format.set(format);
    this.croppedImage.set('');
    this.hasFailed.set(false);
    this.dialog().open();
    this.imageChangedEvent.set(imageChangedEvent);
  }

  protected get outputFormat(): OutputFormat {
    return this.format() as OutputFormat;
  }

  protected zoom(slider: HTMLInputElement): void {
    const scale = slider.valueAsNumber;
    this.scale.set(scale);
    this.transform.update((transform) => ({ ...transform, scale }));
  }

  protected imageCropped({ base64 }: ImageCroppedEvent): void {
    this.croppedImage.set(base64 ?? '');
  }

  protected confirmCrop(): void {
    const [head, payload] = this.croppedImage().split(',');
    if (!head || !payload) return;

    const type = head.replace('data:', '').replace(';base64', '');
    const bytes = Uint8Array.from(atob(payload), (character) => character.charCodeAt(0));
    // The file has no media type of its own: its name tells the format.
    this.cropped.emit(new File([new Blob([bytes], { type })], `cropped-image.${this.format()}`));
    this.dialog().close();
  }
}
