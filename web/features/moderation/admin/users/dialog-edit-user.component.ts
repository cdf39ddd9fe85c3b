/*
 * Edits a user's nick, email and role in a form that follows the user input. A save first asks
 * EditStore for the latest user, with OthersChanges judging whether the form may replace the
 * stored fields, and then sends the form's changes with the id. Success settles those changes in
 * the form, closes the dialog if nothing else was typed meanwhile, and emits the merged user.
 */
import { Component, effect, inject, input, output } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { AppConstants, type Role } from '@kernel/environment/app-constants';
import { emailValidator } from '@kernel/forms/control-validators';
import { OthersChanges } from '@kernel/forms/others-changes';
import { RecordForm } from '@kernel/forms/record-form';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import { errorTexts } from '@ui-kit/field/error-texts';
import { FieldComponent } from '@ui-kit/field/field.component';
import type { AdminUser } from '../data/admin.records';
import { AdminPanelStore } from '../admin-panel.store';
import { EditFrameComponent } from '../forms/edit-frame.component';
import { EditStore } from '../forms/edit.store';

const { USER, ADMIN, MODERATOR, FOUNDER } = AppConstants.ROLES;

/**
 * The form's three controls have the same names, so this shape serves both follow() and
 * mayReplace().
 */
const fieldsOf = ({ nick, email, role }: AdminUser) => ({ nick, email, role });

@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'edit-user-dialog',
  imports: [DropdownComponent, EditFrameComponent, FieldComponent, ReactiveFormsModule],
  providers: [EditStore],
  template: `
    <app-edit-frame
      title="Edit User"
      i18n-title="@@administration.editUser.title"
      [dialog]="dialog()"
      [isSaving]="store.isLoading('saving')"
      [canSave]="form.valid && form.hasChanges"
      [form]="form"
      [record]="'user ' + user().id"
      (saved)="updateUser()"
    >
      @let id = user().id;
      <form [formGroup]="form">
        <qg-field label="Nick" [for]="'nick-' + id" [error]="errorOf(form.controls.nick)">
          <input
            class="input"
            formControlName="nick"
            maxlength="30"
            autocomplete="off"
            [id]="'nick-' + id"
          />
        </qg-field>
        <qg-field label="Email" [for]="'email-' + id" [error]="errorOf(form.controls.email)">
          <input
            type="email"
            class="input"
            formControlName="email"
            autocomplete="off"
            [id]="'email-' + id"
          />
        </qg-field>
        <qg-field label="Role" [for]="'role-' + id">
          <qg-dropdown formControlName="role" [customId]="'role-' + id" [data]="roles" />
        </qg-field>
      </form>
    </app-edit-frame>
  `,
})
export class DialogEditUser {
  readonly dialog = input.required<DialogComponent>();
  readonly user = input.required<AdminUser>();
  readonly userEdited = output<AdminUser>();

  /**
   * The component provides EditStore itself, so the saving state belongs to this dialog alone.
   */
  protected readonly store = inject(EditStore);
  private readonly panel = inject(AdminPanelStore);
  private readonly others = inject(OthersChanges);
  protected readonly roles = [USER, ADMIN, MODERATOR, FOUNDER].map((role) => ({
    label: role,
    value: role,
  }));
  /**
   * These starting values stand only until the effect in the constructor first hands over the
   * user's own fields.
   */
  protected readonly form = new RecordForm(
    inject(NonNullableFormBuilder).group({
      nick: ['', Validators.required],
      email: ['', [Validators.required, emailValidator]],
      role: [USER as Role, Validators.required],
    }).controls,
  );
  protected readonly errorOf = errorTexts({
    required: $localize`:@@administration.required:You must enter a value`,
  });

  constructor() {
    // Runs again whenever the user input changes, so a newer record reaches the form while the
    // dialog exists.
    effect(() => this.form.follow(fieldsOf(this.user())));
  }

  protected async updateUser(): Promise<void> {
    const user = await this.store.latest(this.user(), this.panel.users, (stored) =>
      this.others.mayReplace(this.form, fieldsOf(stored)),
    );
    // Without a user from latest() nothing is sent, and the dialog and what was typed stay as they
    // are.
    if (!user) return;
    // Taken once, before the request: settle() must get what was sent, not what the form holds
    // when the answer arrives. If user 7 has the changes { nick: 'ana' }, the request is { id: 7,
    // nick: 'ana' }.
    const changes = this.form.changes();
    void this.store.editUser(
      { id: user.id, ...changes },
      {
        onSuccess: () => {
          this.form.settle(changes);
          // What was typed during the save is another change.
          if (!this.form.hasChanges) this.dialog().close();
          // Built on the user that latest() gave rather than on the input, with the saved changes
          // laid over it.
          this.userEdited.emit({ ...user, ...changes });
        },
      },
    );
  }
}
