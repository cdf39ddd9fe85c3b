/*
 * Draws the Cancel and Save buttons shared by the edit forms. Cancel toggles the field in the
 * editor itself, whereas Save only emits, and the form around it decides what is sent. Both are
 * disabled while the store has an update under way, so a form cannot be left or saved twice during
 * a save.
 */
import { Component, inject, input, output } from '@angular/core';
import { GameDetailsStore } from '../game-details.store';
import { GameEditor } from './game-editor';
import type { EditedField } from './texts';

/** The end of each form on the game's page: leave it, or save it. */
@Component({
  selector: 'app-edit-actions',
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      justify-content: flex-end;
      gap: var(--space-2);
    }
  `,
  template: `
    <button
      type="button"
      class="button button--small"
      [disabled]="store.loading.update()"
      (click)="editor.toggle(field())"
      i18n="@@games.cancel"
    >
      Cancel
    </button>
    <button
      type="button"
      class="button button--small button--primary"
      [disabled]="!canSave() || store.loading.update()"
      (click)="saved.emit()"
      i18n="@@games.save"
    >
      Save
    </button>
  `,
})
export class EditActionsComponent {
  readonly field = input.required<EditedField>();
  /**
   * Judged by the form; Save needs it to be true.
   */
  readonly canSave = input.required<boolean>();
  readonly saved = output<void>();

  protected readonly editor = inject(GameEditor);
  protected readonly store = inject(GameDetailsStore);
}
