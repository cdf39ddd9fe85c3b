import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { EditButtonComponent } from './edit-button.component';
import { FieldFormComponent } from './field-form.component';
import type { DraftField } from './game-draft';
import { GameEditor } from './game-editor';

/** A part of the game's page whose place a form takes while a developer edits it. */
@Component({
  selector: 'app-editable',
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
    @if (isOpen()) {
      @defer (on immediate) {
        <app-field-form [field]="field()" [takesFocus]="wasOpenedHere()" />
      }
    } @else {
      <div class="value"><ng-content /></div>
      <app-edit-button [field]="field()" (click)="wasOpenedHere.set(true)" />
    }
  `,
})
export class EditableComponent {
  readonly field = input.required<DraftField>();
  private readonly editor = inject(GameEditor);

  protected readonly isOpen = computed(() => Boolean(this.editor.editionMode()[this.field()]));
  /** Another copy of the section may have opened the form. */
  protected readonly wasOpenedHere = linkedSignal({
    source: this.isOpen,
    computation: () => false,
  });
}
