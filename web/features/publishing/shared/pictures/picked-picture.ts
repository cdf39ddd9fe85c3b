import { computed, signal } from '@angular/core';

/** The file as an address that pictures can show. */
export function readAsDataUrl(file: Blob): Promise<string> {
  return new Promise((done, fail) => {
    const reader = new FileReader();
    reader.onload = () => done(reader.result as string);
    reader.onerror = () => fail(reader.error);
    reader.readAsDataURL(file);
  });
}

/** A picture that was chosen for the game and not sent yet. */
export class PickedPicture {
  readonly file = signal<File | undefined>(undefined);
  readonly preview = signal<string | undefined>(undefined);
  readonly isValid = computed(() => (this.file()?.size ?? 0) < this.limit);

  /** The file must be smaller than `limit` bytes. */
  constructor(private readonly limit: number) {}

  async take(file: File): Promise<void> {
    this.file.set(file);
    const preview = await readAsDataUrl(file);
    // Another one may have been chosen by now.
    if (this.file() === file) this.preview.set(preview);
  }

  drop(): void {
    this.file.set(undefined);
    this.preview.set(undefined);
  }
}
