/*
 * Collects the password and, where asked for, a two-factor code, then emits both as one `Proof`.
 * It deletes nothing: the host listens to `confirmed`, runs its request and feeds `isLoading` back
 * in. Which fields appear depends on `userHasPassword` and `userHas2FA`, yet both controls exist
 * from the start.
 */
import { Component, input, output, viewChild } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { CodeInputComponent } from '@ui-kit/code-input/code-input.component';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';
import { errorTexts } from '@ui-kit/field/error-texts';
import { FieldComponent } from '@ui-kit/field/field.component';

/** What shows that the user may delete something; empty where the account has none. */
export interface Proof {
  readonly password: string;
  readonly twoFactorCode: string;
}

/**
 * Asks for the proof before something is deleted for good. Inside stand the text of the confirming
 * button and, in a notice, what else is to be said.
 */
@Component({
  selector: 'qg-deletion-form',
  imports: [CodeInputComponent, DialogHeaderComponent, FieldComponent, ReactiveFormsModule],
  template: `
    <qg-dialog-header [dialog]="dialog()" i18n="@@ui-kit.confirm.title">
      Are you sure?
    </qg-dialog-header>
    <ng-content select=".notice">
      <p class="notice notice--danger" i18n="@@ui-kit.confirm.permanent">
        This action is permanent!
      </p>
    </ng-content>

    @if (userHasPassword()) {
      <qg-field
        label="Enter your password"
        i18n-label="@@ui-kit.confirm.password"
        [for]="customId() + '-password'"
        [error]="errorOf(password)"
      >
        <input
          type="password"
          class="input"
          autocomplete="current-password"
          placeholder="Enter your password"
          i18n-placeholder="@@ui-kit.confirm.password"
          [id]="customId() + '-password'"
          [formControl]="password"
        />
      </qg-field>
    }
    @if (userHas2FA()) {
      <qg-field
        label="Enter 2FA code"
        i18n-label="@@ui-kit.confirm.code"
        [for]="customId() + '-code'"
        [error]="errorOf(auth2faCode)"
      >
        <qg-code-input [customId]="customId() + '-code'" [formControl]="auth2faCode" />
      </qg-field>
    }

    <footer class="dialog-footer">
      <button type="button" class="button" (click)="dialog().close()">No</button>
      <button
        type="button"
        class="button button--danger"
        [disabled]="isLoading() || (userHasPassword() && password.invalid)"
        (click)="confirm()"
      >
        <ng-content />
      </button>
    </footer>
  `,
  styles: `
    /* Both stand side by side on phones too. */
    .dialog-footer {
      flex-wrap: nowrap;
      gap: var(--space-2);
    }

    @media (max-width: 599px) {
      .button {
        padding-inline: var(--space-3);
      }
    }
  `,
})
export class DeletionFormComponent {
  /**
   * Closed here by "No" and passed on to the header; after a confirmation, closing it is up to the
   * host.
   */
  readonly dialog = input.required<DialogComponent>();
  /** Begins the identifiers of its fields, where a page has several. */
  readonly customId = input('deletion');
  readonly userHasPassword = input.required<boolean>();
  /**
   * Off by default, so a host that does not bind it gets no code field.
   */
  readonly userHas2FA = input(false);
  /**
   * Disables the confirming button while the host's request runs, so that one deletion is not sent
   * twice.
   */
  readonly isLoading = input.required<boolean>();
  readonly confirmed = output<Proof>();

  /** There, where the account asks for a code. */
  readonly code = viewChild(CodeInputComponent);

  /**
   * Starts out invalid because it is empty, even where its field is not shown. The button
   * therefore looks at its validity only together with `userHasPassword()`; otherwise a user
   * without a password could not confirm. `minLength` accepts an empty text, so '' gives just
   * `required`, seven characters give `minlength`, and eight pass.
   */
  protected readonly password = new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, Validators.minLength(8)],
  });
  protected readonly auth2faCode = new FormControl('', {
    nonNullable: true,
    validators: Validators.required,
  });
  /**
   * The keys are the names under which Angular's validators report their errors, hence `minlength`
   * in lower case.
   */
  protected readonly errorOf = errorTexts({
    required: $localize`:@@ui-kit.confirm.required:You must enter a value`,
    minlength: $localize`:@@ui-kit.confirm.shortPassword:Your password should be 8 characters min`,
  });

  /**
   * The password control outlives its field, so its value is sent only while the account has a
   * password; otherwise the proof holds ''.
   */
  protected confirm(): void {
    this.confirmed.emit({
      password: this.userHasPassword() ? this.password.value : '',
      twoFactorCode: this.auth2faCode.value,
    });
  }
}
