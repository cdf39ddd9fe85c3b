import {
  ChangeDetectorRef,
  ElementRef,
  Injector,
  afterNextRender,
  inject,
  runInInjectionContext,
} from '@angular/core';
import { type ChangedRecord, type TypedForm, lookAfter } from '@kernel/forms/typed-work';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';

interface RowDialog {
  readonly dialog: () => DialogComponent;
  readonly form: () => TypedForm & ChangedRecord;
  /** What the dialog does, and to which row. */
  readonly place: () => string;
}

/**
 * Looks after what is typed in the dialog of a row as long as it is open. After a reload or an
 * expired sign-in the dialog opens by itself, once its row is there again.
 */
export function lookAfterDialog({ dialog, form, place }: RowDialog): void {
  const injector = inject(Injector);
  const view = inject(ChangeDetectorRef);
  const content = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const isOpen = () => content.closest('dialog')?.open;

  const begin = () => {
    const typed = lookAfter(
      {
        changes: () => (isOpen() ? form().changes() : {}),
        patchValue: (changes) => form().patchValue(changes),
        record: form(),
      },
      { place: place() },
    );
    if (!typed.restore()) return;
    // The button that saves it was drawn before.
    view.markForCheck();
    dialog().open();
  };
  // Only now is the row known.
  afterNextRender(() => runInInjectionContext(injector, begin));
}
