/*
 * Shows the dialog for the games folder and leaves the work to a store of its own, which it asks
 * for the current path as soon as it is created. When a new path is applied, the component adds
 * only what follows success: a toast and the closing of the dialog.
 */
import { Component, inject, input } from '@angular/core';
import { LucideRefreshCw } from '@ui-kit/icons';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { DialogOptionsStore } from './dialog-options.store';

/** Where the launcher keeps its games, and how many it finds there. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'options-dialog',
  imports: [DialogHeaderComponent, LoaderComponent, LucideRefreshCw],
  providers: [DialogOptionsStore],
  templateUrl: './dialog-options.component.html',
  styles: `
    .folder {
      display: flex;
      align-items: center;
      gap: var(--space-4);
    }

    .folder .button {
      flex: none;
    }

    .path {
      overflow: hidden;
      color: var(--color-text-soft);
      text-overflow: ellipsis;
      white-space: nowrap;
    }

    .notice {
      margin: var(--space-4) 0 0;
    }

    .scan-games {
      width: 100%;
      margin-top: var(--space-4);
    }

    .found {
      margin: var(--space-4) 0 0;
      text-align: center;
    }
  `,
})
export class DialogOptions {
  /**
   * Not yet set while the constructor runs, so it is read only when the dialog is to be closed.
   */
  readonly dialog = input.required<DialogComponent>();

  /**
   * Provided by this component, so its state begins anew with each dialog.
   */
  protected readonly store = inject(DialogOptionsStore);
  private readonly toasts = inject(ToastService);

  constructor() {
    void this.store.getCurrentPath();
  }

  /**
   * Closes the dialog only from onSuccess, so a refused folder leaves it open for another try.
   */
  updatePath(): void {
    void this.store.updatePath({
      onSuccess: () => {
        this.toasts.success(SUCCESS, $localize`:@@launcher.folder.updated:Games directory updated`);
        this.dialog().close();
      },
    });
  }
}
