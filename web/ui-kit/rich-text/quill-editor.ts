import Quill, { Delta, type Range } from 'quill/core.js';
import Clipboard from 'quill/modules/clipboard.js';
import { AlignClass } from 'quill/formats/align.js';
import Blockquote from 'quill/formats/blockquote.js';
import Bold from 'quill/formats/bold.js';
import CodeBlock, { Code } from 'quill/formats/code.js';
import { FontClass } from 'quill/formats/font.js';
import Header from 'quill/formats/header.js';
import Image from 'quill/formats/image.js';
import Indent from 'quill/formats/indent.js';
import Italic from 'quill/formats/italic.js';
import Link from 'quill/formats/link.js';
import List from 'quill/formats/list.js';
import Script from 'quill/formats/script.js';
import { SizeClass } from 'quill/formats/size.js';
import Strike from 'quill/formats/strike.js';
import Underline from 'quill/formats/underline.js';
import Video from 'quill/formats/video.js';
import { bringsPictures, takePictures, textOf, withoutPictures } from './brought-pictures';
import type { PictureRefusal, RichTextEditor, RichTextFormats } from './rich-text-editor';
import { videoFrameAddress } from './video-frame-address';

/** A video leaves the editor as the frame that it is, and not as a link to it. */
class VideoFrame extends Video {
  override html(): string {
    return this.domNode.outerHTML;
  }
}

Quill.register(
  {
    'formats/align': AlignClass,
    'formats/blockquote': Blockquote,
    'formats/bold': Bold,
    'formats/code': Code,
    'formats/code-block': CodeBlock,
    'formats/font': FontClass,
    'formats/header': Header,
    'formats/image': Image,
    'formats/indent': Indent,
    'formats/italic': Italic,
    'formats/link': Link,
    'formats/list': List,
    'formats/script': Script,
    'formats/size': SizeClass,
    'formats/strike': Strike,
    'formats/underline': Underline,
    'formats/video': VideoFrame,
  },
  true,
);

/** The editor proper, in a file of its own so that its library is loaded only for those who write. */
export class QuillEditor implements RichTextEditor {
  readonly root: HTMLElement;
  /** Of the HTML, pictures included. */
  maxlength = Infinity;
  private readonly quill: Quill;
  private refusePicture: (why: PictureRefusal) => void = () => undefined;

  constructor(place: HTMLElement) {
    // The Tab key leaves the editor, as it leaves every other field.
    const bindings = { tab: null, indent: null, outdent: null };
    this.quill = new Quill(place, { modules: { keyboard: { bindings } } });
    this.root = this.quill.root;
    // The library brings all pictures here, whether they are chosen, pasted or dropped.
    this.quill.uploader.upload = (range, files) =>
      void this.insert(range, textOf([...files]), 'unreadable');
    this.quill.clipboard.onPaste = (range, content) => this.paste(range, content);
    this.moveByMouse();
    this.nestByTab();
  }

  /** The text as HTML; empty when there is no text, picture or video. */
  get html(): string {
    const isEmpty = this.quill
      .getContents()
      .ops.every(({ insert }) => typeof insert === 'string' && !insert.trim());
    // Every blank comes as a non-breaking one, with which no line would ever wrap.
    return isEmpty ? '' : this.quill.getSemanticHTML().replace(/&nbsp;(?!&nbsp;)/g, ' ');
  }

  /** Tells of no change. */
  set html(html: string) {
    this.quill.setContents(this.quill.clipboard.convert({ html }), 'silent');
    this.quill.history.clear();
  }

  getLength(): number {
    return this.quill.getLength();
  }

  deleteText(index: number, length: number): void {
    this.quill.deleteText(index, length);
  }

  enable(isEnabled: boolean): void {
    this.quill.enable(isEnabled);
  }

  /** Puts the caret behind the text, and the text in view. */
  focus(): void {
    this.quill.setSelection(this.quill.getLength(), 'silent');
    this.root.scrollIntoView({ block: 'nearest', behavior: 'smooth' });
  }

  /** Puts the caret where it was last. */
  goOn(): void {
    this.quill.focus();
  }

  onChange(listener: () => void): void {
    this.quill.on('text-change', listener);
  }

  /** Hears what holds at the caret. */
  onCaret(listener: (formats: RichTextFormats) => void): void {
    this.quill.on('editor-change', () => {
      const [range] = this.quill.selection.getRange();
      if (range) listener(this.quill.getFormat(range));
    });
  }

  format(name: string, value: unknown): void {
    this.quill.format(name, value, 'user');
    // The library tells of no change where nothing is selected.
    this.quill.emitter.emit('editor-change');
  }

  /**
   * Links the selected text or that of the link at the caret; without either, it writes the
   * address. An empty address takes the link away.
   */
  link(address: string): void {
    let { index, length } = this.quill.getSelection(true);
    const scheme = /^[^\s/@]+@[^\s/@]+$/.test(address) ? 'mailto:' : 'https://';
    const link = /^[a-z]+:/i.test(address) || !address ? address : scheme + address;
    const { link: here } = this.quill.getFormat(index);
    if (!length && here) {
      // A bold word in it is a link of its own to the library.
      const belongs = (place: number) => this.quill.getFormat(place, 1)['link'] === here;
      while (index && belongs(index - 1)) index--;
      while (belongs(index + length)) length++;
    }
    if (length) this.quill.formatText(index, length, { link: link || false }, 'user');
    else this.quill.insertText(index, address, { link }, 'user');
    // What is typed next would replace a selected text.
    this.quill.setSelection(index + (length || address.length));
  }

  addVideo(address: string): void {
    const { index } = this.quill.getSelection(true);
    const length = this.quill.getLength();
    this.quill.insertEmbed(index, 'video', videoFrameAddress(address), 'user');
    // Behind a text, it also begins a new line.
    this.quill.setSelection(index + this.quill.getLength() - length);
  }

  addImages(files: FileList): void {
    this.quill.uploader.upload(this.quill.getSelection(true), files);
  }

  onPictureRefused(listener: (why: PictureRefusal) => void): void {
    this.refusePicture = listener;
  }

  /** The library stops all that is dropped but files, and takes a picture that is only moved for a new one. */
  private moveByMouse(): void {
    let isMoved = false;
    this.root.addEventListener('dragstart', () => (isMoved = true));
    this.root.addEventListener('dragend', () => (isMoved = false));
    const leaveToBrowser = (event: DragEvent) => {
      const { files, types } = event.dataTransfer!;
      // Files from outside never come as HTML, and browsers would open them.
      if (!files.length || (isMoved && types.includes('text/html')))
        event.stopImmediatePropagation();
    };
    this.root.addEventListener('drop', leaveToBrowser, { capture: true });
  }

  /**
   * The Tab key makes an entry that was just begun a sub-entry of the one before, and Shift takes it
   * back: the writer's next words would press a button. Everywhere else, it leaves the editor.
   */
  private nestByTab(): void {
    this.quill.keyboard.addBinding({
      key: 'Tab',
      shiftKey: null,
      empty: true,
      format: ['list'],
      handler: (_, { event: { shiftKey }, line }) => {
        const depth = (entry: typeof line): number => entry.formats()['indent'] ?? 0;
        const above = line.prev as typeof line | null;
        const canMove = shiftKey ? depth(line) > 0 : above && depth(above) >= depth(line);
        if (canMove) this.quill.format('indent', shiftKey ? '-1' : '+1', 'user');
        return !canMove;
      },
    });
  }

  private paste(range: Range, content: { text?: string; html?: string }): void {
    // Safari takes away the addresses of pictures that lie on the writer's computer.
    const html = content.html?.replace(/<img(?![^>]* src=)/gi, '<img src="about:blank"');
    const formats = this.quill.getFormat(range.index);
    const text = this.quill.clipboard.convert({ ...content, html }, formats);
    if (bringsPictures(text)) void this.insert(range, text, 'left-behind');
    else Clipboard.prototype.onPaste.call(this.quill.clipboard, range, content);
  }

  /** Without room for its pictures, the text comes alone. `missing` is said when one can't be read. */
  private async insert(
    { index, length }: Range,
    text: Delta,
    missing: PictureRefusal,
  ): Promise<void> {
    // The writer may go on behind large pictures while they are made smaller. Of two that are added
    // in one place, the first to be ready stays in front.
    const follow = (change: Delta) => {
      index = change.transformPosition(index, !bringsPictures(change));
      length = 0;
    };
    this.quill.on('text-change', follow);
    const whole = await takePictures(text);
    this.quill.off('text-change', follow);

    const hasRoom = this.html.length + JSON.stringify(whole).length <= this.maxlength;
    const taken = hasRoom ? whole : withoutPictures(text);
    if (taken.length()) {
      // To be undone without the words that were typed just before.
      this.quill.history.cutoff();
      // Who has gone on elsewhere stays there, also in another field.
      const isHere = this.quill.getSelection()?.index === index;
      this.quill.updateContents(new Delta().retain(index).delete(length).concat(taken), 'user');
      if (isHere) this.quill.setSelection(index + taken.length(), 'silent');
    }
    if (!hasRoom) this.refusePicture('no-room');
    else if (whole.length() < text.length()) this.refusePicture(missing);
  }
}
