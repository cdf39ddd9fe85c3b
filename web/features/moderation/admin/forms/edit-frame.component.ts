/*
 * Draws what surrounds the form of an editing dialog: the title, a loader during a save, and the
 * buttons to cancel and save. It saves nothing itself; the component around it passes its state in
 * through the inputs and acts on `saved`. The form is taken in only to be looked after together
 * with the dialog.
 */
import { Component, input, output } from '@angular/core';
import type { ChangedRecord, TypedForm } from '@kernel/forms/typed-work';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { lookAfterDialog } from '../../dialogs/look-after-dialog';

/** Where the text of such a dialog is kept; the record is named as in "user 7". */
export const editingOf = (record: string) => `edit ${record}`;

/** What every dialog that edits a record has around its form. */
@Component({
  selector: 'app-edit-frame',
  imports: [DialogHeaderComponent, LoaderComponent],
  styles: `
    qg-dialog-header {
      text-transform: uppercase;
    }
  `,
  template: `
    <qg-dialog-header [dialog]="dialog()">{{ title() }}</qg-dialog-header>
    <ng-content />
    @if (isSaving()) {
      <qg-loader />
    }
    <footer class="dialog-footer">
      <button
        type="button"
        class="button"
        (click)="dialog().close()"
        i18n="@@administration.cancel"
      >
        Cancel
      </button>
      <button
        type="button"
        class="button button--primary"
        [disabled]="isSaving() || !canSave()"
        (click)="saved.emit()"
        i18n="@@administration.save"
      >
        Save
      </button>
    </footer>
  `,
})
export class EditFrameComponent {
  readonly dialog = input.required<DialogComponent>();
  readonly title = input.required<string>();
  readonly isSaving = input.required<boolean>();
  /**
   * Save is disabled without this and also while `isSaving` is true, so a second click during a
   * save emits nothing.
   */
  readonly canSave = input.required<boolean>();
  readonly form = input.required<TypedForm & ChangedRecord>();
  /** Names the record, such as "user 7". */
  readonly record = input.required<string>();
  readonly saved = output<void>();

  constructor() {
    // A function, because a required input can't be read in the constructor: Angular sets it
    // later, and reading it now would throw. For the record "user 7" the place is "edit user 7".
    const place = () => editingOf(this.record());
    lookAfterDialog({ dialog: this.dialog, form: this.form, place });
  }
}
