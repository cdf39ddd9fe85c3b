/*
 * Gives an image element a temporary address for its file and replaces it when the file changes.
 */
import { Directive, effect, input, signal } from '@angular/core';

/** Shows a picked file that is a picture. */
@Directive({ selector: 'img[qgFilePicture]', host: { '[src]': 'address()' } })
export class FilePictureDirective {
  readonly qgFilePicture = input.required<File>();

  protected readonly address = signal('');

  constructor() {
    effect((onCleanup) => {
      const address = URL.createObjectURL(this.qgFilePicture());
      this.address.set(address);
      // Until it is revoked, an address keeps its file in memory.
      onCleanup(() => URL.revokeObjectURL(address));
    });
  }
}
