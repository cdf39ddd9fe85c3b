/*
 * Shows a text box with a cancel and a confirm button, and hands the typed reason to the parent.
 * It sends nothing itself: the parent answers `confirmed`, feeds `isLoading` back while it works,
 * and closes the dialog when it is done. What has been typed is looked after under a name made
 * from the title and the subject, so the two together must tell one dialog from another.
 */
import { Component, input, output } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { RecordForm } from '@kernel/forms/record-form';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';
import { errorTexts } from '@ui-kit/field/error-texts';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { lookAfterDialog } from './look-after-dialog';

/** Asks a moderator for the reason of a decision. What it is about stands inside. */
@Component({
  selector: 'app-reason-form',
  imports: [DialogHeaderComponent, LoaderComponent, ReactiveFormsModule],
  styles: `
    qg-dialog-header {
      text-transform: uppercase;
    }

    textarea {
      width: 100%;
      margin-top: var(--space-3);
      resize: vertical;
    }

    .state {
      display: flex;
      align-items: center;
      min-height: 2.5rem;
    }

    .dialog-footer {
      margin-top: var(--space-3);
    }
  `,
  template: `
    <qg-dialog-header [dialog]="dialog()">{{ title() }}</qg-dialog-header>
    <ng-content />
    <textarea
      class="input"
      rows="10"
      [placeholder]="placeholder()"
      [attr.aria-label]="placeholder()"
      [attr.maxlength]="maxLength()"
      [formControl]="form.controls.reason"
    ></textarea>
    <div class="state">
      <span class="field-error" aria-live="polite">{{ errorOf(form.controls.reason) }}</span>
      @if (isLoading()) {
        <qg-loader />
      }
    </div>
    <footer class="dialog-footer">
      <button
        type="button"
        class="button"
        (click)="dialog().close()"
        i18n="@@moderation.dialog.cancel"
      >
        Cancel
      </button>
      <button
        type="button"
        class="button button--danger"
        [disabled]="isLoading() || form.invalid"
        (click)="confirmed.emit(form.controls.reason.value)"
      >
        {{ action() }}
      </button>
    </footer>
  `,
})
export class ReasonFormComponent {
  readonly dialog = input.required<DialogComponent>();
  readonly title = input.required<string>();
  readonly placeholder = input.required<string>();
  /** The text of the button that confirms. */
  readonly action = input.required<string>();
  readonly isLoading = input.required<boolean>();
  /**
   * Becomes the `maxlength` attribute of the textarea, which stops further typing there. The form
   * control itself checks just that something was entered.
   */
  readonly maxLength = input(10_000);
  /** What the decision is about, and nothing else in the list, such as "game 7". */
  readonly subject = input.required<string>();
  readonly confirmed = output<string>();

  /**
   * The reason starts empty and is required, so the confirm button is disabled until something is
   * typed. `nonNullable` keeps the value a string, as `confirmed` promises.
   */
  protected readonly form = new RecordForm({
    reason: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  protected readonly errorOf = errorTexts({
    required: $localize`:@@moderation.dialog.required:You must enter a value`,
  });

  /**
   * `lookAfterDialog` calls `inject`, so it has to run during construction and can't move to a
   * later hook.
   */
  constructor() {
    // A function, because required inputs can't be read yet in the constructor; it is called after
    // the first render. With the title "Ban game" and the subject "report 12" it gives "Ban game:
    // report 12".
    const place = () => `${this.title()}: ${this.subject()}`;
    lookAfterDialog({ dialog: this.dialog, form: () => this.form, place });
  }
}
