import { Component, input, linkedSignal, model, output } from '@angular/core';
import { LucideX } from '@ui-kit/icons';
import { ValueWidget } from '@ui-kit/forms/value-widget';
import { afterPress } from '@ui-kit/pointer/after-press';

type Chips = readonly string[] | null | undefined;

/** Edits a list of short texts. */
@Component({
  selector: 'qg-chip-input',
  imports: [LucideX],
  host: { '[style.--main]': 'mainColor()', '[style.--border]': 'borderColor()' },
  templateUrl: './chip-input.component.html',
  styleUrl: './chip-input.component.css',
})
export class ChipInputComponent extends ValueWidget<Chips> {
  readonly placeholder = input('');
  /** Of one text. */
  readonly maxlength = input(60);
  readonly mainColor = input('#1a1a1a');
  readonly borderColor = input('var(--color-field-line)');
  readonly chipChange = output<readonly string[]>();

  /** What the form holds: the chips, and a text that is about to become one. */
  readonly value = model<Chips>([]);
  readonly chips = linkedSignal<Chips, Chips>({
    source: this.value,
    // Some forms give back what they have just heard, while the text is still being typed.
    computation: (value, previous) =>
      previous && JSON.stringify(value) === JSON.stringify(previous.source)
        ? previous.value
        : value,
  });

  /** Pages hear of a text at once: what saves it would else be out of use until the field is left. */
  protected hear(field: HTMLInputElement): void {
    const chips = this.withTyped(field);
    if (chips !== this.value()) this.report(chips, this.chips());
  }

  /** On the release of a key, when a typed comma is part of the text. */
  protected addChip({ key }: KeyboardEvent, field: HTMLInputElement): void {
    const text = field.value.trim();
    // On-screen keyboards don't name the comma's key.
    const isComma = key === ',' || (key === 'Unidentified' && text.endsWith(','));
    if (isComma || key === 'Enter') this.addTyped(field);
  }

  protected leave(field: HTMLInputElement): void {
    afterPress(() => this.addTyped(field));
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
    this.report(chips, chips);
    this.chipChange.emit(chips);
  }

  private report(value: Chips, chips: Chips): void {
    this.value.set(value);
    this.chips.set(chips);
  }
}
