import {
  Component,
  ElementRef,
  OnInit,
  afterNextRender,
  booleanAttribute,
  input,
  output,
  signal,
  viewChildren,
} from '@angular/core';
import { FormWidget, asFormControl } from '@ui-kit/forms/form-widget';

const digitsOf = (text: string) => text.replace(/\D/g, '');

/** Takes a one-time code, one box for each digit. */
@Component({
  selector: 'qg-code-input',
  providers: [asFormControl(() => CodeInputComponent)],
  host: {
    role: 'group',
    '[attr.aria-label]': 'ariaLabel()',
    '[style.--main]': 'mainColor()',
    '[style.--border]': 'borderColor()',
  },
  templateUrl: './code-input.component.html',
  styleUrl: './code-input.component.css',
})
export class CodeInputComponent extends FormWidget<string> implements OnInit {
  /** The number of boxes, read once. */
  readonly length = input(6);
  readonly mainColor = input('#1a1a1a');
  readonly borderColor = input('var(--color-field-line)');
  /** Takes the caret as soon as it is shown. */
  readonly autofocus = input(false, { transform: booleanAttribute });
  readonly codeChange = output<string>();

  /** What each box holds: one character or none. */
  readonly value = signal<readonly string[]>([]);

  private readonly boxes = viewChildren<string, ElementRef<HTMLInputElement>>('box', {
    read: ElementRef,
  });

  constructor() {
    super();
    afterNextRender(() => {
      if (this.autofocus()) this.focus(0);
    });
  }

  ngOnInit(): void {
    this.writeValue('');
  }

  override writeValue(code: string | null | undefined): void {
    this.value.set(Array.from({ length: this.length() }, (_, index) => code?.[index] ?? ''));
  }

  /** With its digit selected, so that the next code can be typed over the last one. */
  focus(index: number): void {
    const box = this.boxes()[index]?.nativeElement;
    box?.focus();
    box?.select();
  }

  protected onInput(index: number, box: HTMLInputElement): void {
    const digits = digitsOf(box.value);
    // The caret may stand before the old digit or behind it.
    const digit = digits.length > 1 ? digits.replace(this.value()[index]!, '').slice(-1) : digits;
    box.value = digit;
    this.fill(index, digit);
    if (digit) this.focus(index + 1);
    this.emitChange();
  }

  protected onKeyDown(index: number, event: KeyboardEvent): void {
    if (event.key !== 'Backspace' || index === 0 || this.value()[index]) return;

    event.preventDefault();
    this.focus(index - 1);
    this.fill(index - 1, '');
    this.emitChange();
  }

  protected onPaste(paste: ClipboardEvent): void {
    this.take(paste.clipboardData?.getData('text/plain') ?? '', paste);
  }

  /** On-screen keyboards offer a copied code, which they then type in one go. */
  protected onBeforeInput(typing: InputEvent): void {
    const { data, inputType } = typing;
    if (inputType === 'insertText' && data && data.length > 1) this.take(data, typing);
  }

  protected labelOf(index: number): string {
    return $localize`:@@ui-kit.code.digit:Digit ${index + 1}:digit: of ${this.length()}:digits:`;
  }

  private take(text: string, event: Event): void {
    event.preventDefault();
    const digits = digitsOf(text);
    this.value.update((boxes) => boxes.map((digit, index) => digits[index] ?? digit));
    this.emitChange();
    if (digits) this.focus(Math.min(digits.length, this.length()) - 1);
  }

  /** At once, since the next key may follow before the page is drawn again. */
  private fill(index: number, digit: string): void {
    this.value.update((boxes) => boxes.with(index, digit));
    this.view.detectChanges();
  }

  private emitChange(): void {
    const code = this.value().join('');
    this.reportChange(code);
    this.reportTouched();
    this.codeChange.emit(code);
  }
}
