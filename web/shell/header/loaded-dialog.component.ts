/*
 * Shows a component type that it is given in a dialog 600px wide and hands it that dialog as the
 * input `dialog`, which the content therefore has to declare; `open` passes the call on.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, type Type, input, viewChild } from '@angular/core';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';

/** A dialog whose content is loaded while the page runs. */
@Component({
  selector: 'qg-loaded-dialog',
  imports: [DialogComponent, NgComponentOutlet],
  template: `
    <qg-dialog #dialog width="600px">
      <ng-container *ngComponentOutlet="content(); inputs: { dialog }" />
    </qg-dialog>
  `,
})
export class LoadedDialogComponent {
  readonly content = input.required<Type<unknown>>();
  private readonly dialog = viewChild.required(DialogComponent);

  open(): void {
    this.dialog().open();
  }
}
