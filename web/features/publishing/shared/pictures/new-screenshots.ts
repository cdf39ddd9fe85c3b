import { computed, signal } from '@angular/core';
import { PictureChoice } from '@ui-kit/forms/picture-choice';

const MAX_SCREENSHOT_SIZE = 4 * 1024 * 1024;

/** Screenshots that were chosen and not sent yet, in the order chosen. */
export class NewScreenshots {
  readonly pictures = signal<readonly PictureChoice[]>([]);
  readonly isValid = computed(() => this.pictures().every(({ isInvalid }) => !isInvalid()));
  /** Of those chosen last, one was no picture. It is gone again. */
  readonly isOneUnreadable = signal(false);

  /** As forms send them; nothing while there are none. */
  get files(): FileList | undefined {
    if (!this.pictures().length) return undefined;
    const transfer = new DataTransfer();
    for (const picture of this.pictures()) transfer.items.add(picture.file()!);
    return transfer.files;
  }

  add(files: Iterable<File>): void {
    this.isOneUnreadable.set(false);
    const added = Array.from(files, (file) => {
      const picture = new PictureChoice(MAX_SCREENSHOT_SIZE);
      void this.take(picture, file);
      return picture;
    });
    this.pictures.update((pictures) => [...pictures, ...added]);
  }

  remove(picture: PictureChoice): void {
    this.pictures.update((pictures) => pictures.filter((other) => other !== picture));
  }

  drop(): void {
    this.pictures.set([]);
  }

  private async take(picture: PictureChoice, file: File): Promise<void> {
    await picture.take(file);
    if (!picture.isUnreadable()) return;
    this.remove(picture);
    this.isOneUnreadable.set(true);
  }
}
