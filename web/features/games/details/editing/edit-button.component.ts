/*
 * Shows a pencil button that toggles a field's form in the shared editor, with a label for screen
 * readers taken from the field's name. If the editor does not let the user edit the field, nothing
 * is rendered.
 */
import { Component, inject, input } from '@angular/core';
import { LucidePencil } from '@ui-kit/icons';
import { takeOverFocus } from './edit-place.directive';
import { GameEditor } from './game-editor';
import { EDIT_LABELS, type EditedField } from './texts';

/** Opens the form of a field, for those who may edit the game. */
@Component({
  selector: 'app-edit-button',
  imports: [LucidePencil],
  styles: `
    :host {
      flex: none;
    }

    .button {
      width: 2.25rem;
      padding: 0;
      border-radius: var(--radius-round);
      background: var(--color-raised);
    }

    /* Small buttons are taller there. */
    @media (pointer: coarse) {
      .button {
        width: 2.5rem;
      }
    }
  `,
  template: `
    @if (editor.canEdit(field())) {
      <button
        type="button"
        class="button button--small"
        [attr.aria-label]="labels[field()]"
        (click)="editor.toggle(field())"
      >
        <svg lucidePencil [size]="16"></svg>
      </button>
    }
  `,
})
export class EditButtonComponent {
  readonly field = input.required<EditedField>();

  protected readonly editor = inject(GameEditor);
  protected readonly labels = EDIT_LABELS;

  constructor() {
    // When the form closes, this button is created anew and can take the focus back. Without edit
    // rights there is no control inside to focus.
    takeOverFocus();
  }
}
