import { Component, inject, input, output } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IncorrectPasswordError } from '@kernel/errors/domain-errors';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';
import { errorTexts } from '@ui-kit/field/error-texts';
import { DeleteJamDialogStore } from './delete-jam-dialog.store';

/** Deletes a jam, once its host has confirmed it with the password. */
@Component({
  selector: 'qg-delete-confirm-jam-dialog',
  imports: [DialogHeaderComponent, ReactiveFormsModule],
  providers: [DeleteJamDialogStore],
  templateUrl: './delete-confirm-jam-dialog.component.html',
})
export class DeleteConfirmJamDialog {
  readonly dialog = input.required<DialogComponent>();
  readonly userHasPassword = input.required<boolean>();
  readonly jamId = input.required<number>();
  readonly deleted = output<void>();

  protected readonly store = inject(DeleteJamDialogStore);
  protected readonly form = new FormGroup({
    password: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, Validators.minLength(8)],
    }),
  });
  protected readonly errorOf = errorTexts({
    required: $localize`:@@ui-kit.confirm.required:You must enter a value`,
    minlength: $localize`:@@ui-kit.confirm.shortPassword:Your password should be 8 characters min`,
  });

  private readonly toasts = inject(ToastService);

  protected deleteJam(): void {
    const { password } = this.form.getRawValue();
    void this.store.deleteJam(
      { id: this.jamId(), password: this.userHasPassword() ? password : '' },
      { onSuccess: () => this.finish(), onError: (error) => this.explain(error) },
    );
  }

  private finish(): void {
    this.toasts.success(SUCCESS, $localize`:@@ui-kit.confirm.deleted.text:Jam Game deleted`);
    this.deleted.emit();
    this.dialog().close();
  }

  private explain(error: Error): void {
    if (error instanceof IncorrectPasswordError) {
      this.toasts.error(
        $localize`:@@ui-kit.confirm.wrong.title:Incorrect Password`,
        $localize`:@@ui-kit.confirm.wrong.text:The password you typed is not correct`,
      );
    } else {
      this.toasts.failure(error);
    }
  }
}
