/*
 * Edits a jam's text, look, url and questions on the JamForm that it shares with the other fields.
 * While the url is typed, its kebab-case form goes to the fields store, which checks whether it is
 * taken. The same form of the url is compared with the known one to tell whether the jam would
 * move.
 */
import { Component, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { AppConstants } from '@kernel/environment/app-constants';
import { ChipInputComponent } from '@ui-kit/chip-input/chip-input.component';
import { ColorPickerInputComponent } from '@ui-kit/color-picker/color-picker-input.component';
import { ExplainedFieldComponent } from '@ui-kit/field/explained-field.component';
import { RichTextComponent } from '@ui-kit/rich-text/rich-text.component';
import { TEXT_TOOLS } from '@ui-kit/rich-text/rich-text-tools';
import { toKebabCase } from '@kernel/forms/to-kebab-case';
import { debounceTime } from 'rxjs';
import { errorOf } from '../field-errors';
import { JamFieldsStore } from '../jam-fields.store';
import { JamForm } from '../jam-form';
import { redrawWith } from '../redraw-with';
import { QuestionsComponent } from './questions.component';

/** What a jam tells about itself, where it is found, and what it asks of submissions. */
@Component({
  selector: 'app-jam-advanced-fields',
  imports: [
    ChipInputComponent,
    ColorPickerInputComponent,
    ExplainedFieldComponent,
    QuestionsComponent,
    ReactiveFormsModule,
    RichTextComponent,
  ],
  templateUrl: './advanced-fields.component.html',
  styleUrls: ['../fields.css', './advanced-fields.component.css'],
})
export class AdvancedFieldsComponent {
  readonly textLabel = input.required<string>();

  protected readonly store = inject(JamFieldsStore);
  protected readonly form = inject(JamForm);
  protected readonly errorOf = errorOf;
  protected readonly tools = [...TEXT_TOOLS, 'media'] as const;
  /**
   * Keeps the host, with its port if there is one, and leaves out the protocol.
   */
  protected readonly folder = `${new URL(AppConstants.SERVER).host}/jams/`;
  /**
   * Reads folder, so it has to be declared after it.
   */
  protected readonly urlInfo = $localize`:@@jam-hosting.url.info:The url slug that will appear for the page [${this.folder}:folder:your-custom-url-slug], it usually is the same as the name. kebab-case`;

  constructor() {
    redrawWith(this.form);
    // Waits for a pause of 300 ms, so that not every keystroke starts a check.
    // takeUntilDestroyed() without an argument works here because the constructor is an injection
    // context.
    this.form.controls.url.valueChanges
      .pipe(debounceTime(300), takeUntilDestroyed())
      .subscribe((url) => void this.store.checkIfUrlExists(toKebabCase(url)));
  }

  /** Whether the jam is to leave the address that people know. */
  protected isMoving(): boolean {
    // Both sides are compared as slugs: with 'my-kites' known, typing 'My Kites' is no move.
    // Without a known url, or with an invalid one typed, the answer is false.
    const { value, valid } = this.form.controls.url;
    const known = this.store.jamUrl();
    return !!known && valid && toKebabCase(value) !== known;
  }
}
