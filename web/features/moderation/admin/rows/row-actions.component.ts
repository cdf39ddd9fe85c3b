import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  type TemplateRef,
  afterNextRender,
  contentChild,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { typedFinder } from '@kernel/forms/typed-work';
import { LucidePencil, LucideTrash2 } from '@ui-kit/icons';
import { DeleteConfirmDialog } from '@ui-kit/confirm-dialogs/delete-confirm-dialog.component';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { dialogOpener } from '@ui-kit/dialog/dialog-opener';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { editingOf } from '../forms/edit-frame.component';

/**
 * Edits or deletes a row. The dialogs are made when they are first opened, and then keep what was
 * typed. The one for editing stands inside, in a template that receives its shell.
 */
@Component({
  selector: 'app-row-actions',
  imports: [
    DeleteConfirmDialog,
    DialogComponent,
    LucidePencil,
    LucideTrash2,
    NgTemplateOutlet,
    TooltipDirective,
  ],
  styles: `
    :host {
      display: flex;
      gap: var(--space-1);
    }

    .name {
      margin: 0;
      overflow-wrap: anywhere;
    }
  `,
  template: `
    <button
      type="button"
      class="button button--icon button--quiet"
      [attr.aria-label]="'edit this ' + kind()"
      [tooltip]="'edit this ' + kind()"
      [disabled]="isBusy()"
      (click)="isEditing.set(true); openEditor()"
    >
      <svg lucidePencil [size]="18"></svg>
    </button>
    @if (canDelete()) {
      <button
        type="button"
        class="button button--icon button--quiet"
        [attr.aria-label]="'delete this ' + kind()"
        [tooltip]="'delete this ' + kind()"
        [disabled]="isBusy()"
        (click)="isDeleting.set(true); openDeletion()"
      >
        <svg lucideTrash2 [size]="18"></svg>
      </button>
    }

    @if (isEditing()) {
      <qg-dialog #editor [width]="width()">
        <ng-container *ngTemplateOutlet="form(); context: { $implicit: editor }" />
      </qg-dialog>
    }
    @if (isDeleting()) {
      <qg-dialog #deletion width="300px">
        <qg-delete-confirm-dialog [dialog]="deletion" (confirmed)="deleted.emit()">
          <p class="name">{{ name() }}</p>
        </qg-delete-confirm-dialog>
      </qg-dialog>
    }
  `,
})
export class RowActionsComponent {
  /** What the row is, such as "user". */
  readonly kind = input.required<string>();
  readonly id = input.required<number>();
  /** Whom or what the deletion is about. */
  readonly name = input.required<string>();
  /** Of the dialog for editing. */
  readonly width = input.required<string>();
  readonly isBusy = input(false);
  readonly canDelete = input(true);
  readonly deleted = output<void>();

  protected readonly form =
    contentChild.required<TemplateRef<{ readonly $implicit: DialogComponent }>>('edit');
  protected readonly isEditing = signal(false);
  protected readonly isDeleting = signal(false);
  private readonly editor = viewChild<DialogComponent>('editor');
  private readonly deletion = viewChild<DialogComponent>('deletion');
  protected readonly openEditor = dialogOpener(this.editor);
  protected readonly openDeletion = dialogOpener(this.deletion);

  constructor() {
    const isKept = typedFinder();
    // The dialog that a reload has closed opens itself, once it is made.
    afterNextRender(() => {
      if (isKept(editingOf(`${this.kind()} ${this.id()}`))) this.isEditing.set(true);
    });
  }
}
