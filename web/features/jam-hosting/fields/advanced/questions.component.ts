/*
 * Edits the custom questions of the JamForm provided further up, working on its customFields
 * control directly. There is no copy to write back, so an added question is at once part of the
 * form's changes.
 */
import { ChangeDetectorRef, Component, type ElementRef, inject, viewChildren } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { LucidePlus, LucideTrash2 } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import type { JamCustomField } from '@kernel/records/jam-custom-field';
import { ChipInputComponent } from '@ui-kit/chip-input/chip-input.component';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import { ExplainedFieldComponent } from '@ui-kit/field/explained-field.component';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { JamForm } from '../jam-form';
import { redrawWith } from '../redraw-with';

/**
 * Sets the order in which the types are listed. A type that is missing here cannot be picked.
 */
const TYPES: readonly JamCustomField['type'][] = ['input', 'textarea', 'radio', 'check'];

/** The questions that a jam asks of each submission. */
@Component({
  selector: 'app-jam-questions',
  imports: [
    ChipInputComponent,
    DropdownComponent,
    ExplainedFieldComponent,
    LucidePlus,
    LucideTrash2,
    ReactiveFormsModule,
    TooltipDirective,
  ],
  templateUrl: './questions.component.html',
  styleUrls: ['../fields.css', './questions.component.css'],
})
export class QuestionsComponent {
  protected readonly questions = inject(JamForm).controls.customFields;
  protected readonly customFieldTypes = TYPES.map((value) => ({
    value,
    label: AppConstants.CUSTOM_FIELD_TYPE_LOCALES[value],
  }));

  /**
   * Follows the rendered rows, so a new question has an entry only after the view has been
   * updated.
   */
  private readonly names = viewChildren<ElementRef<HTMLElement>>('name');
  private readonly view = inject(ChangeDetectorRef);

  constructor() {
    redrawWith(this.questions);
  }

  /** Its name can be typed at once. */
  protected addQuestion(): void {
    this.questions.addCustomField();
    // Draws the new row right away. Without this the last name would still be that of the question
    // before, or none at all for the first one.
    this.view.detectChanges();
    this.names().at(-1)?.nativeElement.focus();
  }

  /**
   * Only these two types let people pick from given answers; the text types have nothing to list.
   */
  protected hasOptions(type: JamCustomField['type']): boolean {
    return type === 'radio' || type === 'check';
  }
}
