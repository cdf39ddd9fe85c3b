/*
 * Lets a host write a mail to all participants, to the hosts or to chosen users. The draft lives
 * in the store: the form starts from it, and every change of the form is written back, so the text
 * is still there when the component is made again. The chosen users are no part of the form and go
 * to the store directly. Whether the mail can be sent is judged from the store's draft, which
 * holds both.
 */
import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { LucideMail } from '@ui-kit/icons';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { UserChipsComponent } from '@ui-kit/user-picker/user-chips.component';
import { UserPickerComponent } from '@ui-kit/user-picker/user-picker.component';
import { ChoicePillsComponent } from '../fields/choice-pills.component';
import { JamModerationStore } from './jam-moderation.store';

/** Writes to the people of the jam; each gets a mail of their own. */
@Component({
  selector: 'app-jam-email',
  imports: [
    ChoicePillsComponent,
    LucideMail,
    ReactiveFormsModule,
    UserChipsComponent,
    UserPickerComponent,
  ],
  styles: `
    .card {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--space-4);
    }

    h2,
    .field {
      margin: 0;
    }

    textarea {
      field-sizing: content;
      min-height: 16rem;
    }

    .button {
      justify-self: start;
    }
  `,
  template: `
    <!-- No form of the browser's: Enter in a field would write to everybody. -->
    <div class="card" [formGroup]="form">
      <h2 i18n="@@jam-hosting.email.title">Send email to participants of the jam</h2>
      <app-choice-pills
        name="emailTo"
        aria-label="Recipients"
        i18n-aria-label="@@jam-hosting.email.to"
        [options]="audiences"
        [control]="form.controls.emailTo"
      />
      @if (store.mail().emailTo === 'custom') {
        @if (store.mail().customUsers.length) {
          <qg-user-chips
            [users]="store.mail().customUsers"
            [removeLabel]="removeLabel"
            (removed)="store.removeCustomUser($event)"
          />
        }
        <qg-user-picker
          [results]="store.usersSearchResult()"
          [isLoading]="store.isLoading('search')"
          (searched)="store.searchCustomUsers($event)"
          (picked)="store.addUser($event)"
        />
      }
      <div class="field">
        <label for="emailTitle" i18n="@@jam-hosting.email.subject">Title of the email</label>
        <input
          id="emailTitle"
          class="input"
          formControlName="title"
          maxlength="200"
          autocomplete="off"
          placeholder="Example: Jam is about to end!"
          i18n-placeholder="@@jam-hosting.email.subject.example"
        />
      </div>
      <div class="field">
        <label for="emailBody" i18n="@@jam-hosting.email.body">Body of the email</label>
        <textarea
          id="emailBody"
          class="input"
          formControlName="body"
          maxlength="20000"
          rows="10"
          placeholder="The body of the email"
          i18n-placeholder="@@jam-hosting.email.body.example"
        ></textarea>
      </div>
      <button
        type="button"
        class="button button--primary"
        [disabled]="!isComplete()"
        (click)="sendEmail()"
      >
        <svg lucideMail [size]="18"></svg>
        <ng-container i18n="@@jam-hosting.email.send">Send</ng-container>
      </button>
    </div>
  `,
})
export class JamEmailComponent {
  /**
   * Has to stand above the form, since fields are set in order and the form takes its first values
   * from this store.
   */
  protected readonly store = inject(JamModerationStore);
  private readonly toasts = inject(ToastService);

  protected readonly removeLabel = $localize`:@@jam-hosting.email.removeUser:Remove user`;
  /**
   * The value custom is tied to the code: the template shows the user picker for it, and
   * isComplete then asks for chosen users.
   */
  protected readonly audiences = [
    { value: 'all', label: $localize`:@@jam-hosting.email.all:All participants` },
    { value: 'hosts', label: $localize`:@@jam-hosting.hostsOnly:Hosts only` },
    { value: 'custom', label: $localize`:@@jam-hosting.email.custom:Custom users` },
  ];
  /**
   * These are starting values. A later change of the draft in the store does not reach the
   * controls by itself, which is why sendEmail copies it back.
   */
  protected readonly form = inject(NonNullableFormBuilder).group({
    title: this.store.mail().title,
    body: this.store.mail().body,
    emailTo: this.store.mail().emailTo,
  });

  /**
   * The store is written on every change and not when the component is destroyed, so the button's
   * state follows the typing.
   */
  constructor() {
    // What is written outlives a look at the other tabs.
    this.form.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.store.write(this.form.getRawValue()));
  }

  /**
   * Also false while a mail is being sent, which keeps a second press from sending it twice.
   */
  protected isComplete(): boolean {
    const { title, body, emailTo, customUsers } = this.store.mail();
    // All and hosts name their recipients by themselves. With a title and a body, hosts can be
    // sent at once, but custom with an empty customUsers cannot until somebody is picked.
    const hasRecipients = emailTo !== 'custom' || customUsers.length > 0;
    return !!title && !!body && hasRecipients && !this.store.isLoading('email');
  }

  /**
   * Passes no mail along, as the store has the draft already. On failure the form is left as it
   * is, so the text can be sent again.
   */
  protected sendEmail(): void {
    void this.store.sendJamEmail({
      onSuccess: () => {
        // Brings the form in line with the draft as the store has it after sending. The draft also
        // carries customUsers, which patchValue skips for want of such a control. The patch fires
        // valueChanges, so the same values are written to the store once more.
        this.form.patchValue(this.store.mail());
        this.toasts.success(SUCCESS, $localize`:@@jam-hosting.email.sent:Email sent to users`);
      },
    });
  }
}
