import { Component, input, output, signal } from '@angular/core';
import { LucideX } from '@ui-kit/icons';
import { FormWidget, asFormControl } from '@ui-kit/forms/form-widget';

type Chips = readonly string[] | null | undefined;

/** Edits a list of short texts. */
@Component({
  selector: 'qg-chip-input',
  imports: [LucideX],
  providers: [asFormControl(() => ChipInputComponent)],
  host: { '[style.--main]': 'mainColor()', '[style.--border]': 'borderColor()' },
  templateUrl: './chip-input.component.html',
  styleUrl: './chip-input.component.css',
})
export class ChipInputComponent extends FormWidget<Chips> {
  readonly placeholder = input('');
  /** Of one text. */
  readonly maxlength = input<number | null>(null);
  readonly mainColor = input('#1a1a1a');
  readonly borderColor = input('var(--color-field-line)');
  readonly chipChange = output<readonly string[]>();

  readonly chips = signal<Chips>([]);
  /** What the form holds: the chips, and a text that is about to become one. */
  private reported: Chips = this.chips();

  get value(): Chips {
    return this.chips();
  }

  override writeValue(chips: Chips): void {
    // Some forms give back what they have just heard, while the text is still being typed.
    if (JSON.stringify(chips) === JSON.stringify(this.reported)) return;
    this.reported = chips;
    this.chips.set(chips);
  }

  /** Pages hear of a text at once: what saves it would else be out of use until the field is left. */
  protected hear(field: HTMLInputElement): void {
    const chips = this.withTyped(field);
    if (chips !== this.reported) this.report(chips);
  }

  /** On the release of a key, when a typed comma is part of the text. */
  protected addChip({ key }: KeyboardEvent, field: HTMLInputElement): void {
    const text = field.value.trim();
    // On-screen keyboards don't name the comma's key.
    const isComma = key === ',' || (key === 'Unidentified' && text.endsWith(','));
    if (isComma || key === 'Enter') this.addTyped(field);
  }

  /** The page grows with the chip: what is being pressed must not move away before it is let go. */
  protected leave(field: HTMLInputElement): void {
    const isPressing = document.documentElement.matches(':active');
    if (!isPressing) return this.addTyped(field);
    const add = () => this.addTyped(field);
    document.addEventListener('mouseup', add, { once: true, capture: true });
  }

  protected removeChip(removed: string): void {
    this.change((this.chips() ?? []).filter((chip) => chip !== removed));
  }

  protected removeLabel(chip: string): string {
    return $localize`:@@ui-kit.chips.remove:Remove ${chip}:chip:`;
  }

  private addTyped(field: HTMLInputElement): void {
    const chips = this.withTyped(field);
    if (!chips || chips === this.chips()) return;
    field.value = '';
    this.change(chips);
  }

  private withTyped({ value }: HTMLInputElement): Chips {
    const text = value.trim();
    if (text.length < 2) return this.chips();
    return [...(this.chips() ?? []), text.replace(',', '').trim()];
  }

  private change(chips: readonly string[]): void {
    this.chips.set(chips);
    this.report(chips);
    this.chipChange.emit(chips);
  }

  private report(chips: Chips): void {
    this.reported = chips;
    this.reportChange(chips);
  }
}
