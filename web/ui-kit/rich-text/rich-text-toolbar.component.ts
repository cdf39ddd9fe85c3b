import {
  Component,
  ElementRef,
  afterRenderEffect,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { LucideDynamicIcon, LucideImage, LucideLink } from '@ui-kit/icons';
import { LucideVideo } from '@ui-kit/icons/tool-icons';
import type { RichTextFormats } from './rich-text-editor';
import { type RichTextGroup, TOOL_BUTTONS, TOOL_PICKERS, type ToolButton } from './rich-text-tools';

/** The tools above the text: shows what holds at the caret, and tells what the writer wants. */
@Component({
  selector: 'qg-rich-text-toolbar',
  imports: [LucideDynamicIcon, LucideImage, LucideLink, LucideVideo],
  host: { '(keydown)': 'hearKey($event)' },
  templateUrl: './rich-text-toolbar.component.html',
  styleUrl: './rich-text-toolbar.component.css',
})
export class RichTextToolbarComponent {
  readonly groups = input.required<readonly RichTextGroup[]>();
  readonly formats = input.required<RichTextFormats>();
  readonly disabled = input(false);

  readonly formatted = output<{ format: string; value: unknown }>();
  readonly imagesPicked = output<FileList>();
  readonly linked = output<string>();
  readonly videoAdded = output<string>();
  /** The writer goes on in the text. */
  readonly left = output<void>();

  protected readonly buttons = TOOL_BUTTONS;
  protected readonly pickers = TOOL_PICKERS;
  /** What the address that is being typed is for. */
  protected readonly asked = signal<'link' | 'video' | undefined>(undefined);

  /** The list that was looked at last, until the writer leaves it. */
  protected opened: EventTarget | undefined;

  private readonly address = viewChild<ElementRef<HTMLInputElement>>('address');

  constructor() {
    // Also when it is there already, for the other of the two.
    afterRenderEffect(() => this.asked() && this.address()?.nativeElement.select());
  }

  protected isActive({ format, value }: ToolButton): boolean {
    return this.formats()[format] === value;
  }

  protected press(tool: ToolButton): void {
    this.formatted.emit({ format: tool.format, value: !this.isActive(tool) && tool.value });
  }

  protected pick(format: string, value: string): void {
    this.formatted.emit({ format, value: value || false });
  }

  protected ask(what: 'link' | 'video'): void {
    if (this.asked() === what) this.close();
    else this.asked.set(what);
  }

  protected pickImages(field: HTMLInputElement): void {
    if (field.files?.length) this.imagesPicked.emit(field.files);
    field.value = '';
  }

  protected insert(address: string): void {
    const url = address.trim();
    if (this.asked() === 'link') this.linked.emit(url);
    else if (url) this.videoAdded.emit(url);
    this.close();
  }

  protected close(): void {
    this.asked.set(undefined);
    this.left.emit();
  }

  /**
   * The Tab key leads here first: whoever then types or pastes means the text, as does who has
   * looked at a list and kept its entry.
   */
  protected hearKey(event: KeyboardEvent): void {
    const { target, key } = event;
    const isText = target instanceof HTMLButtonElement ? /^\S$/ : target === this.opened && /^.$/;
    if (isText && isText.test(key)) {
      this.left.emit();
      // For a blank, Firefox would open the list again, and take the words behind it.
      if (key === ' ') {
        event.preventDefault();
        document.execCommand('insertText', false, key);
      }
      return;
    }
    if (event.ctrlKey || event.altKey || event.metaKey) return;
    // In a list that is closed, they would choose an entry, and so leave for the text.
    const chooses = /^(Arrow.*|.)$/.test(key);
    if (chooses && target instanceof HTMLSelectElement && 'showPicker' in target) {
      event.preventDefault();
      this.opened = target;
      target.showPicker();
    }
  }
}
