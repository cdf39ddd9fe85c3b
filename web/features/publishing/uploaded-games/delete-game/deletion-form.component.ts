/*
 * Shows a warning and asks for the password, the 2FA code or both, depending on what the account
 * has. The two inputs write to form controls, and the confirming button hands their values to the
 * parent as one Proof through the confirmed output. Nothing is deleted here: the parent makes the
 * request and reports its progress back through isLoading, which locks the button meanwhile.
 */
import { Component, input, output, viewChild } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { CodeInputComponent } from '@ui-kit/code-input/code-input.component';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';
import { errorTexts } from '@ui-kit/field/error-texts';
import { FieldComponent } from '@ui-kit/field/field.component';

/** What shows that the user may delete a game; empty where the account has none. */
export interface Proof {
  readonly password: string;
  readonly twoFactorCode: string;
}

/**
 * Shared by all instances of the form, so that two of them on one page never get the same element
 * ids.
 */
let forms = 0;

/** Asks for the proof before a game is deleted. The text of the confirming button stands inside. */
@Component({
  selector: 'app-deletion-form',
  imports: [CodeInputComponent, DialogHeaderComponent, FieldComponent, ReactiveFormsModule],
  template: `
    <qg-dialog-header [dialog]="dialog()" i18n="@@uploaded-games.delete.title"
      >Are you sure?</qg-dialog-header
    >
    <p class="notice notice--danger" i18n="@@uploaded-games.delete.warning">
      This action is permanent!
    </p>

    @if (userHasPassword()) {
      <qg-field
        label="Enter your password"
        i18n-label="@@uploaded-games.delete.password"
        [for]="id + '-password'"
        [error]="errorOf(password)"
      >
        <input
          type="password"
          class="input"
          autocomplete="current-password"
          placeholder="Enter your password"
          i18n-placeholder="@@uploaded-games.delete.password"
          [id]="id + '-password'"
          [formControl]="password"
        />
      </qg-field>
    }
    @if (userHas2FA()) {
      <qg-field
        label="Enter 2FA code"
        i18n-label="@@uploaded-games.delete.code"
        [for]="id + '-code'"
        [error]="errorOf(auth2faCode)"
      >
        <qg-code-input [customId]="id + '-code'" [formControl]="auth2faCode" />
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
  readonly dialog = input.required<DialogComponent>();
  readonly userHasPassword = input.required<boolean>();
  readonly userHas2FA = input(false);
  readonly isLoading = input.required<boolean>();
  readonly confirmed = output<Proof>();

  /** There, where the account asks for a code. */
  readonly code = viewChild(CodeInputComponent);

  /**
   * Counts up before it reads, so the first form is game-deletion-1 and its inputs are
   * game-deletion-1-password and game-deletion-1-code. The labels point at these ids.
   */
  protected readonly id = `game-deletion-${++forms}`;
  /**
   * Seven characters keep the button disabled, eight free it. Without a password on the account
   * the control stays empty and invalid, which is why the template looks at its validity only when
   * userHasPassword is true.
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
   * The keys must be the names under which the Angular validators report their errors, required
   * and minlength.
   */
  protected readonly errorOf = errorTexts({
    required: $localize`:@@uploaded-games.delete.required:You must enter a value`,
    minlength: $localize`:@@uploaded-games.delete.shortPassword:Your password should be 8 characters min`,
  });

  /**
   * Sends an empty password when the account has none. The code needs no such choice: its control
   * starts out empty and stays so while its field is not rendered.
   */
  protected confirm(): void {
    this.confirmed.emit({
      password: this.userHasPassword() ? this.password.value : '',
      twoFactorCode: this.auth2faCode.value,
    });
  }
}
