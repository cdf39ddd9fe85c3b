/*
 * Draws the form for one field of the game and decides whether it may be saved. What is typed goes
 * into the editor's draft, which all fields share, and not into this component, so destroying the
 * form does not by itself discard it. The store, the labels and the edit place are there for the
 * template.
 */
import { Component, computed, inject, input } from '@angular/core';
import { FormField, provideSignalFormsConfig } from '@angular/forms/signals';
import { NG_STATUS_CLASSES } from '@angular/forms/signals/compat';
import {
  GenreBoxesComponent,
  MadeWithFieldsComponent,
  RequirementsFieldsComponent,
} from '@features/publishing/shared/index';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import { RichTextComponent } from '@ui-kit/rich-text/rich-text.component';
import type { RichTextGroup } from '@ui-kit/rich-text/rich-text-tools';
import { GameDetailsStore } from '../game-details.store';
import { EditActionsComponent } from './edit-actions.component';
import type { DraftField } from './game-draft';
import { EditPlaceDirective, takeOverFocus } from './edit-place.directive';
import { GameEditor } from './game-editor';
import { gameForm } from './game-form';
import { EDIT_LABELS } from './texts';

/**
 * The tool groups offered for the long description.
 */
const DESCRIPTION_TOOLS: readonly RichTextGroup[] = [
  'marks',
  'code',
  'headings',
  'indents',
  'size',
  'levels',
  'font',
  'alignment',
  'media',
];

/** The form in which one field of the game is changed. */
@Component({
  selector: 'app-field-form',
  imports: [
    DropdownComponent,
    EditActionsComponent,
    FormField,
    GenreBoxesComponent,
    MadeWithFieldsComponent,
    RequirementsFieldsComponent,
    RichTextComponent,
  ],
  // By them the page tells which fields are wrong.
  providers: [provideSignalFormsConfig({ classes: NG_STATUS_CLASSES })],
  styles: `
    :host {
      display: grid;
      gap: var(--space-3);
    }
  `,
  templateUrl: './field-form.component.html',
})
export class FieldFormComponent {
  readonly field = input.required<DraftField>();

  protected readonly editor = inject(GameEditor);
  protected readonly place = inject(EditPlaceDirective);
  protected readonly store = inject(GameDetailsStore);
  /**
   * Built from the editor's draft, so the editor must be injected above it: field initialisers run
   * in order.
   */
  protected readonly form = gameForm(this.editor.draft);
  /**
   * Looks at this field alone, so an invalid title does not stop the team size from being saved.
   * The editor must agree as well.
   */
  protected readonly canSave = computed(
    () => this.form[this.field()]().valid() && this.editor.canSave(this.field()),
  );
  protected readonly labels = EDIT_LABELS;
  protected readonly toolbar = DESCRIPTION_TOOLS;
  /**
   * The numbers are those of the draft: a private game is stored as 1, and only 1 is sent back as
   * private.
   */
  protected readonly visibilityDropdownData = [
    { label: $localize`:@@games.edit.public:Public`, value: 0 },
    { label: $localize`:@@games.edit.private:Private`, value: 1 },
  ];

  constructor() {
    takeOverFocus();
  }
}
