/*
 * Draws the reasons as buttons and carries a report through from the click to the toast. The
 * parent dialog supplies what differs: the texts, the send function and the explain function. A
 * state signal locks the buttons and shows the loader while send is pending. On success the dialog
 * closes; on failure it stays open so that the user can try again.
 */
import { Component, inject, input, signal } from '@angular/core';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { ToastService } from '@kernel/toasts/toast.service';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';
import { LoaderComponent } from '@ui-kit/loader/loader.component';

/**
 * One button: label is what it shows, while reason is sent and also serves as the track key, so it
 * must be unique within a list.
 */
export interface Reason {
  readonly label: string;
  /** What the moderators read: always English. */
  readonly reason: string;
}

export interface Explanation {
  readonly title: string;
  readonly text: string;
}

/** Content of a dialog that reports something: one click on a reason sends it. */
@Component({
  selector: 'app-report-reasons',
  imports: [DialogHeaderComponent, LoaderComponent],
  styles: `
    .reasons {
      position: relative;
      display: grid;
      gap: var(--space-2);
    }

    footer {
      position: absolute;
      inset: 0;
      display: grid;
      place-items: center;
    }
  `,
  template: `
    <qg-dialog-header [dialog]="dialog()">{{ title() }}</qg-dialog-header>
    <p>{{ prompt() }}</p>
    <div class="reasons">
      @for (reason of reasons(); track reason.reason) {
        <button
          type="button"
          class="button"
          [disabled]="state() === 'loading'"
          (click)="report(reason.reason)"
        >
          {{ reason.label }}
        </button>
      }
      @if (state() === 'loading') {
        <footer><qg-loader /></footer>
      }
    </div>
  `,
})
export class ReportReasonsComponent {
  readonly dialog = input.required<DialogComponent>();
  readonly title = input.required<string>();
  readonly prompt = input.required<string>();
  readonly reasons = input.required<readonly Reason[]>();
  /**
   * An input that holds a function, hence the double call this.send()(reason). It should report
   * failure by rejecting: a synchronous throw would escape before toResultPair gets a promise, and
   * the state would stay 'loading'.
   */
  readonly send = input.required<(reason: string) => Promise<void>>();
  /** The words for a failure that this report expects. */
  readonly explain = input.required<(error: Error) => Explanation | undefined>();

  private readonly toasts = inject(ToastService);
  protected readonly state = signal<'idle' | 'loading'>('idle');

  protected async report(reason: string): Promise<void> {
    this.state.set('loading');
    // Turns a rejection into the second element of the pair, so both outcomes continue below
    // without a try block.
    const [, error] = await toResultPair(this.send()(reason));
    // Reset before the outcome is examined, so the buttons come back after a failure too.
    this.state.set('idle');
    if (error) {
      const known = this.explain()(error);
      if (known) this.toasts.error(known.title, known.text);
      else this.toasts.failure(error);
    } else {
      this.toasts.success(
        $localize`:@@reports.done.title:Report Completed`,
        $localize`:@@reports.done.text:Thanks for your report!`,
      );
      // Reached on success alone; closing after an error would take away the chance to retry.
      this.dialog().close();
    }
  }
}
