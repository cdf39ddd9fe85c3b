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

  get value(): Chips {
    return this.chips();
  }

  override writeValue(chips: Chips): void {
    this.chips.set(chips);
  }

  /** On the release of a key, when a typed comma is part of the text. */
  protected addChip({ key }: KeyboardEvent, field: HTMLInputElement): void {
    const text = field.value.trim();
    // On-screen keyboards don't name the comma's key.
    const isComma = key === ',' || (key === 'Unidentified' && text.endsWith(','));
    if (isComma || key === 'Enter') this.addTyped(field);
  }

  /** Also when the field is left. */
  protected addTyped(field: HTMLInputElement): void {
    const text = field.value.trim();
    if (text.length < 2) return;
    field.value = '';
    this.change([...(this.chips() ?? []), text.replace(',', '').trim()]);
  }

  protected removeChip(removed: string): void {
    this.change((this.chips() ?? []).filter((chip) => chip !== removed));
  }

  protected removeLabel(chip: string): string {
    return $localize`:@@ui-kit.chips.remove:Remove ${chip}:chip:`;
  }

  private change(chips: readonly string[]): void {
    this.chips.set(chips);
    this.reportChange(chips);
    this.chipChange.emit(chips);
  }
}
