import {
  Component,
  ElementRef,
  PendingTasks,
  ViewEncapsulation,
  afterNextRender,
  effect,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { FormWidget, asFormControl } from '@ui-kit/forms/form-widget';
import { UNREADABLE } from '@ui-kit/forms/picture-error.component';
import type { QuillEditor } from './quill-editor';
import type { PictureRefusal, RichTextEditor, RichTextFormats } from './rich-text-editor';
import { RichTextToolbarComponent } from './rich-text-toolbar.component';
import { TEXT_TOOLS } from './rich-text-tools';

/** A text with headings, pictures and the like; its value is HTML. The editor is loaded when one is first shown. */
@Component({
  selector: 'qg-rich-text',
  imports: [RichTextToolbarComponent],
  providers: [asFormControl(() => RichTextComponent)],
  host: { '(document:click)': 'hearLabel($event)' },
  encapsulation: ViewEncapsulation.None,
  styleUrl: './rich-text.component.css',
  template: `
    <qg-rich-text-toolbar
      [groups]="toolbar()"
      [formats]="formats()"
      [disabled]="disabled() || !editor()"
      (formatted)="editor()?.format($event.format, $event.value)"
      (imagesPicked)="editor()?.addImages($event)"
      (linked)="editor()?.link($event)"
      (videoAdded)="editor()?.addVideo($event)"
      (left)="editor()?.goOn()"
    />
    @switch (refusal()) {
      @case ('unreadable') {
        <p class="field-error" role="alert">{{ unreadable }}</p>
      }
      @case ('left-behind') {
        <p class="field-error" role="alert" i18n="@@ui-kit.text.leftBehind">
          Some images did not come along with the text. Please add them one by one.
        </p>
      }
      @case ('no-room') {
        <p class="field-error" role="alert" i18n="@@ui-kit.text.noRoom">
          There is no room left here for this image. Try a smaller one, or remove another.
        </p>
      }
    }
    <div #place></div>
  `,
})
export class RichTextComponent extends FormWidget<string> {
  readonly placeholder = input('');
  readonly toolbar = input(TEXT_TOOLS);
  /** Of the HTML, with the images in it: no longer text can be saved. */
  readonly maxlength = input(5_000_000);
  /** Takes the caret as soon as the editor is loaded. */
  readonly autofocus = input(false);
  /** Each change, after the form has heard of it. */
  readonly contentChange = output<RichTextEditor>();

  protected readonly editor = signal<QuillEditor | undefined>(undefined);
  /** What holds at the caret. */
  protected readonly formats = signal<RichTextFormats>({});

  protected readonly unreadable = UNREADABLE;
  /** About the image that was added last. */
  protected readonly refusal = signal<PictureRefusal | undefined>(undefined);

  private readonly place = viewChild.required<ElementRef<HTMLElement>>('place');
  private written = '';
  /** What the editor has made of it. */
  private shown = '';

  constructor() {
    super();
    const tasks = inject(PendingTasks);
    afterNextRender(() => tasks.run(() => this.load()));

    effect(() => {
      const root = this.editor()?.root;
      if (!root) return;
      root.id = this.customId() ?? '';
      root.dataset['placeholder'] = this.placeholder();
      root.ariaLabel = this.ariaLabel() ?? this.placeholder();
    });
    effect(() => this.editor()?.enable(!this.disabled()));
    effect(() => {
      const editor = this.editor();
      if (editor) editor.maxlength = this.maxlength();
    });
  }

  override writeValue(html: string | null | undefined): void {
    this.written = html ?? '';
    const editor = this.editor();
    if (editor) this.show(editor);
  }

  /** Browsers lead from a label to their own kinds of fields alone. */
  protected hearLabel({ target }: Event): void {
    const label = target instanceof Element && target.closest('label');
    if (label && label.htmlFor === this.customId()) this.editor()?.goOn();
  }

  private show(editor: QuillEditor): void {
    editor.html = this.written;
    this.shown = editor.html;
  }

  private async load(): Promise<void> {
    const { QuillEditor } = await import('./quill-editor');
    const editor = new QuillEditor(this.place().nativeElement);
    editor.root.classList.add('rich-text');
    editor.root.role = 'textbox';
    editor.root.ariaMultiLine = 'true';
    // A browser that translates pages would change this text as well, as if its user had.
    editor.root.translate = false;
    editor.root.addEventListener('blur', () => this.reportTouched());
    this.show(editor);
    editor.onCaret((formats) => this.formats.set(formats));
    editor.onPictureRefused((why) => this.refusal.set(why));
    editor.onChange(() => {
      this.refusal.set(undefined);
      // Who takes back what they typed has changed nothing.
      const { html } = editor;
      this.reportChange(html === this.shown ? this.written : html);
      this.contentChange.emit(editor);
    });
    this.editor.set(editor);
    if (this.autofocus()) editor.focus();
  }
}
