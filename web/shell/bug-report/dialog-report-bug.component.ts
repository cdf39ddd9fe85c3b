/*
 * Takes the text of a bug report in a signal form with one field and passes it to the store, which
 * sends it. The text is also offered to `lookAfter` as a draft, and a draft that it restores after
 * the first render opens the dialog again. Success empties the form and closes the dialog; a
 * failure only shows a toast, so the text stays for another try.
 */
import { Component, ElementRef, afterNextRender, inject, input, signal } from '@angular/core';
import { FormField, form, maxLength, required } from '@angular/forms/signals';
import { lookAfter } from '@kernel/forms/typed-work';
import { ToastService } from '@kernel/toasts/toast.service';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';
import { ReportBugStore } from './report-bug.store';

/** Tells the staff about a fault. What was typed stays for the next opening. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'report-bug-dialog',
  imports: [DialogHeaderComponent, FormField],
  providers: [ReportBugStore],
  templateUrl: './dialog-report-bug.component.html',
})
export class DialogReportBug {
  readonly dialog = input.required<DialogComponent>();

  private readonly toasts = inject(ToastService);
  protected readonly store = inject(ReportBugStore);

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly report = signal({ bug: '' });
  readonly bugForm = form(this.report, (path) => {
    required(path.bug, { message: $localize`:@@shell.bug.required:You must enter a value` });
    maxLength(path.bug, 10_000);
  });
  private readonly typed = lookAfter(
    {
      // Yields the text only while there is some and the surrounding dialog element is open;
      // otherwise an empty object stands for nothing to keep.
      changes: () => (this.report().bug && this.host.closest('dialog')?.open ? this.report() : {}),
      patchValue: (typed) => this.report.update((report) => ({ ...report, ...typed })),
    },
    { place: 'bug-report' },
  );

  constructor() {
    afterNextRender(() => {
      if (this.typed.restore()) this.dialog().open();
    });
  }

  sendBug(): void {
    void this.store.createReport(this.bugForm.bug().value(), {
      onSuccess: () => {
        this.toasts.success(
          $localize`:@@shell.bug.sent.title:Yeah!`,
          $localize`:@@shell.bug.sent.text:Thanks for your report!`,
        );
        // Emptied before the dialog closes, so that `changes` has no sent text left to offer.
        this.bugForm().reset({ bug: '' });
        this.dialog().close();
      },
      onError: (error) => this.toasts.failure(error),
    });
  }
}
