/** What holds at the caret, by the names of the editor's library. */
export type RichTextFormats = Readonly<Record<string, unknown>>;

/** Why a picture could not be added. */
export type PictureRefusal = 'unreadable' | 'left-behind' | 'no-room';

/** What a page may do about a text that grows too long. */
export interface RichTextEditor {
  /** The number of characters, the line break at the end included. */
  getLength(): number;
  deleteText(index: number, length: number): void;
}
