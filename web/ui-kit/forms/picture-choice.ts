import { signal } from '@angular/core';
import { PICTURES, toKnownPicture } from '@kernel/browser/picture-file';
import { readAsDataUrl } from '@kernel/browser/read-as-data-url';

const CROPPED_TYPES = ['png', 'jpeg', 'jpg', 'webp'];

/** The part of a picture's media type that names its format, such as "png". */
const formatOf = ({ type }: File) => type.split('/')[1] ?? '';

/** A picture that a form changes: the one in use, and the file that shall replace it. */
export class PictureChoice {
  /** Stored name of the picture in use: empty when there is none, absent until it is known. */
  readonly current = signal<string | undefined>(undefined);
  readonly file = signal<File | undefined>(undefined);
  /** The chosen file as a data URL. */
  readonly preview = signal<string | undefined>(undefined);
  /** The chosen file is too large; only another choice helps. */
  readonly isInvalid = signal(false);
  /** The last choice was no picture, whatever its name says. Dropped, it keeps nobody from saving. */
  readonly isUnreadable = signal(false);

  constructor(
    private readonly maxBytes: number,
    private readonly known = PICTURES,
  ) {}

  /** What to save: the chosen file, or else the name of the picture in use. */
  get value(): File | string | undefined {
    return this.file() ?? this.current();
  }

  /** Without a name the picture in use stays. The browser fetches it anew, for it may have changed. */
  assign(name: string | null | undefined): void {
    const kept = name ?? this.current()?.split('?')[0] ?? '';
    this.current.set(kept && `${kept}?${Date.now()}`);
    this.preview.set(undefined);
  }

  /** What was sent is stored under that name now; a file chosen since is still to be sent. */
  settle(name: string, sent: File | undefined): void {
    if (this.file() !== sent) return;
    this.file.set(undefined);
    this.assign(name);
  }

  /**
   * Takes a picked file. Answers with the format in which it is to be cropped first; an animated
   * picture stays whole, and an unsupported one is refused.
   */
  pick(file: File): string | undefined {
    const format = formatOf(file);
    if (CROPPED_TYPES.includes(format)) return format;
    if (format.includes('gif')) void this.take(file);
    else this.refuse();
    return undefined;
  }

  async take(file: File): Promise<void> {
    this.keep(file);
    const picture = await toKnownPicture(file, this.known).catch(() => undefined);
    // Another one may have been chosen by now.
    if (this.file() !== file) return;
    if (!picture) return this.refuse();
    this.keep(picture);
    const preview = await readAsDataUrl(picture);
    if (this.file() === picture) this.preview.set(preview);
  }

  drop(): void {
    this.file.set(undefined);
    this.preview.set(undefined);
    this.isInvalid.set(false);
    this.isUnreadable.set(false);
  }

  private keep(file: File): void {
    this.file.set(file);
    this.isInvalid.set(file.size > this.maxBytes);
    this.isUnreadable.set(false);
  }

  private refuse(): void {
    this.drop();
    this.isUnreadable.set(true);
  }
}
