import { computed, signal } from '@angular/core';
import { PickedPicture } from './picked-picture';

/** One byte more is too much. */
const MAX_SCREENSHOT_SIZE = 4 * 1024 * 1024;

/** Screenshots that were chosen and not sent yet, in the order chosen. */
export class NewScreenshots {
  readonly pictures = signal<readonly PickedPicture[]>([]);
  readonly isValid = computed(() => this.pictures().every((picture) => picture.isValid()));

  /** As forms send them; nothing while there are none. */
  get files(): FileList | undefined {
    if (!this.pictures().length) return undefined;
    const transfer = new DataTransfer();
    for (const picture of this.pictures()) transfer.items.add(picture.file()!);
    return transfer.files;
  }

  add(files: Iterable<File>): void {
    const added = Array.from(files, (file) => {
      const picture = new PickedPicture(MAX_SCREENSHOT_SIZE + 1);
      void picture.take(file);
      return picture;
    });
    this.pictures.update((pictures) => [...pictures, ...added]);
  }

  remove(picture: PickedPicture): void {
    this.pictures.update((pictures) => pictures.filter((other) => other !== picture));
  }

  drop(): void {
    this.pictures.set([]);
  }
}
