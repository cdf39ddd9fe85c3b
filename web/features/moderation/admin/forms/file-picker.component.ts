/*
 * Wraps a visually hidden file input as a control for Angular forms. A value from the form arrives
 * through `writeValue`, and a picked file leaves through `reportChange`; both end in the `file`
 * signal, from which the label takes the name.
 */
import { Component, input, signal } from '@angular/core';
import { LucideUpload } from '@ui-kit/icons';
import { FormWidget, asFormControl } from '@ui-kit/forms/form-widget';

/** Picks one file, which stays chosen until another one is. */
@Component({
  selector: 'app-file-picker',
  imports: [LucideUpload],
  providers: [asFormControl(() => FilePickerComponent)],
  styles: `
    :host {
      display: block;
    }

    label {
      max-width: 100%;
      cursor: pointer;
    }

    label:has(:focus-visible) {
      outline: var(--focus-ring);
    }

    .chosen {
      border-color: var(--color-brand-bright);
    }

    svg {
      flex: none;
    }

    span {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
  `,
  template: `
    <!-- Emptied first: something new may come in the same file. -->
    <label class="button" [class.chosen]="file()">
      <svg lucideUpload [size]="18"></svg>
      <span>{{ file()?.name ?? label() }}</span>
      <input
        #picker
        type="file"
        class="visually-hidden"
        [accept]="accept()"
        [disabled]="disabled()"
        (click)="picker.value = ''"
        (change)="pick(picker.files?.item(0))"
        (blur)="reportTouched()"
      />
    </label>
  `,
})
export class FilePickerComponent extends FormWidget<File | null> {
  readonly label = input.required<string>();
  readonly accept = input('image/*');

  protected readonly file = signal<File | null>(null);

  /**
   * Null and undefined both bring the label's own text back. Nothing is reported, since the value
   * comes from the form itself.
   */
  override writeValue(file: File | null | undefined): void {
    this.file.set(file ?? null);
  }

  /**
   * Without a file nothing changes: the former one stays in the signal and in the form, although
   * the click has already emptied the native input.
   */
  protected pick(file: File | null | undefined): void {
    if (!file) return;
    this.file.set(file);
    this.reportChange(file);
  }
}
