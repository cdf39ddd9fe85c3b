/*
 * Swaps projected content and its edit button for the field's form, as the editor's edition mode
 * says. The edit place directive sits on the host, so that the button and the form inside can both
 * inject it to decide about the focus. A deferred block stays once it was triggered, hence the
 * second check inside it, which removes the form again when editing ends.
 */
import { Component, inject, input } from '@angular/core';
import { EditButtonComponent } from './edit-button.component';
import { EditPlaceDirective } from './edit-place.directive';
import { FieldFormComponent } from './field-form.component';
import type { DraftField } from './game-draft';
import { GameEditor } from './game-editor';

/** A part of the game's page whose place a form takes while a developer edits it. */
@Component({
  selector: 'app-editable',
  hostDirectives: [EditPlaceDirective],
  imports: [EditButtonComponent, FieldFormComponent],
  styles: `
    :host {
      display: flex;
      align-items: start;
      gap: var(--space-2);
      min-width: 0;
    }

    .value {
      flex: var(--value-grow, 1) 1 auto;
      min-width: 0;
    }

    app-field-form {
      flex: 1;
      min-width: 0;
      margin-bottom: var(--space-3);
    }
  `,
  template: `
    @let isEdited = editor.editionMode()[field()];
    @if (!isEdited) {
      <div class="value"><ng-content /></div>
      <app-edit-button [field]="field()" />
    }
    <!-- Fetched before it is asked for: the text would else be gone until it comes. -->
    @defer (when isEdited; prefetch when editor.canEdit(field())) {
      @if (isEdited) {
        <app-field-form [field]="field()" />
      }
    }
  `,
})
export class EditableComponent {
  /**
   * Limited to the fields of the draft, since the form inside binds to the draft's entry of this
   * name.
   */
  readonly field = input.required<DraftField>();
  protected readonly editor = inject(GameEditor);
}
