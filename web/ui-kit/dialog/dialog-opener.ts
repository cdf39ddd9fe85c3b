import { type Signal, afterRenderEffect, signal } from '@angular/core';
import type { DialogComponent } from './dialog.component';

/**
 * Opens a dialog that stands in a deferred block: at once, or as soon as the block has been loaded.
 *
 *     private readonly report = viewChild<DialogComponent>('report');
 *     protected readonly openReport = dialogOpener(this.report);
 */
export function dialogOpener(shell: Signal<Pick<DialogComponent, 'open'> | undefined>): () => void {
  const isWaiting = signal(false);

  afterRenderEffect(() => {
    const dialog = shell();
    if (!dialog || !isWaiting()) return;
    isWaiting.set(false);
    dialog.open();
  });

  return () => {
    const dialog = shell();
    if (dialog) dialog.open();
    else isWaiting.set(true);
  };
}
