/*
 * Keeps the draft of a new article and shows the form that sends it. The draft is a separate
 * injectable holding the form, the open state and the name of the attempt, so they outlive the
 * form component, which is destroyed each time the form closes. Creating reads the form, calls the
 * store and clears the draft only on success.
 */
import { Component, Injectable, inject, signal } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { RecordForm } from '@kernel/forms/record-form';
import { nameAttempt } from '@kernel/requests/name-attempt';
import { FieldComponent } from '@ui-kit/field/field.component';
import { AdminPanelStore } from '../admin-panel.store';
import { FilePickerComponent } from '../forms/file-picker.component';
import { lookAfterDraft } from '../forms/look-after-draft';

/** A new article while it is written. The page keeps it when another of its views is opened. */
@Injectable()
export class ArticleDraft {
  /**
   * Not readonly, as each created article is followed by a new name. After a failure it stays, so
   * that sending again counts as the same attempt.
   */
  attempt = nameAttempt();
  readonly isOpen = signal(false);
  readonly form = new RecordForm(
    inject(NonNullableFormBuilder).group({
      title: ['', [Validators.required, Validators.maxLength(50)]],
      content: ['', Validators.required],
      cover: [null as File | null],
    }).controls,
  );

  constructor() {
    // The fields above are initialized before this body runs, so the form is complete when it is
    // passed on. What restore returns decides whether the form starts open.
    this.isOpen.set(lookAfterDraft(this.form, 'new-article', this).restore());
  }
}

@Component({
  selector: 'app-new-article',
  imports: [FieldComponent, FilePickerComponent, ReactiveFormsModule],
  styleUrl: '../forms/new-record.css',
  template: `
    <form class="card" [formGroup]="form" [inert]="isSending()">
      <h3>New article</h3>
      <qg-field for="newArticleTitle" label="Title">
        <input
          id="newArticleTitle"
          class="input"
          formControlName="title"
          maxlength="50"
          autocomplete="off"
        />
      </qg-field>
      <qg-field for="newArticleContent" label="Content">
        <textarea
          id="newArticleContent"
          class="input"
          formControlName="content"
          rows="15"
          placeholder="You can use html styling"
        ></textarea>
      </qg-field>
      <app-file-picker label="select cover" formControlName="cover" />
      <footer>
        <button
          type="button"
          class="button"
          [disabled]="isSending()"
          (click)="draft.isOpen.set(false)"
        >
          Cancel
        </button>
        <button
          type="button"
          class="button button--primary"
          [disabled]="isSending() || form.invalid"
          (click)="createNewArticle()"
        >
          Create
        </button>
      </footer>
    </form>
  `,
})
export class NewArticleComponent {
  private readonly store = inject(AdminPanelStore);
  protected readonly draft = inject(ArticleDraft);
  /**
   * Must stand below draft, since field initializers run in order.
   */
  protected readonly form = this.draft.form;

  /**
   * Asks the store and not a local flag, so a form closed and opened again during a request is
   * still inert, with both its buttons disabled.
   */
  protected isSending(): boolean {
    return this.store.isLoading('article');
  }

  protected createNewArticle(): void {
    // An unchosen cover is null in the form and becomes undefined for the service. The date is a
    // local day as text, such as 'Thu Jan 01 2026'.
    const { title, content, cover } = this.form.getRawValue();
    void this.store.createArticle(
      {
        title,
        content,
        cover: cover ?? undefined,
        author: 'Quorvel Games',
        date: new Date().toDateString(),
        attempt: this.draft.attempt,
      },
      {
        // Reset empties the texts and the cover, and the new attempt name keeps the next article
        // from being taken for a repeat of this one. On failure none of this runs, so the text
        // stays for another try.
        onSuccess: () => {
          this.form.reset();
          this.draft.attempt = nameAttempt();
          this.draft.isOpen.set(false);
        },
      },
    );
  }
}
