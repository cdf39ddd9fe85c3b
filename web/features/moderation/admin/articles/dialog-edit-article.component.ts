/*
 * Edits one stored article in a dialog and hands the result to the row that opened it. The form
 * follows the article input through an effect. On saving, the newest stored article is fetched
 * first, then the form's changes are sent, and on success they are settled before the dialog
 * closes and the merged article is emitted.
 */
import { Component, effect, inject, input, output } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { OthersChanges } from '@kernel/forms/others-changes';
import { RecordForm } from '@kernel/forms/record-form';
import type { Article } from '@kernel/records/article';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { errorTexts } from '@ui-kit/field/error-texts';
import { FieldComponent } from '@ui-kit/field/field.component';
import { AdminPanelStore } from '../admin-panel.store';
import { EditFrameComponent } from '../forms/edit-frame.component';
import { EditStore } from '../forms/edit.store';
import { FilePickerComponent } from '../forms/file-picker.component';

/**
 * Turns an article into the form's fields, so its keys must match the controls below. The stored
 * cover is a name and not a File, so the picker's field is null whatever cover the article has.
 */
const fieldsOf = ({ title, content, author }: Article) => ({
  title,
  content,
  author,
  imageCover: null,
});

@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'edit-article-dialog',
  imports: [EditFrameComponent, FieldComponent, FilePickerComponent, ReactiveFormsModule],
  providers: [EditStore],
  template: `
    <app-edit-frame
      title="Edit Article"
      i18n-title="@@administration.editArticle.title"
      [dialog]="dialog()"
      [isSaving]="store.isLoading('saving')"
      [canSave]="form.valid && form.hasChanges"
      [form]="form"
      [record]="'article ' + article().id"
      (saved)="editArticle()"
    >
      @let id = article().id;
      <form [formGroup]="form">
        <qg-field label="Title" [for]="'title-' + id" [error]="errorOf(form.controls.title)">
          <input
            class="input"
            formControlName="title"
            maxlength="50"
            autocomplete="off"
            [id]="'title-' + id"
          />
        </qg-field>
        <qg-field label="Content" [for]="'content-' + id" [error]="errorOf(form.controls.content)">
          <textarea
            class="input"
            formControlName="content"
            rows="15"
            placeholder="You can use HTML styles"
            i18n-placeholder="@@administration.editArticle.html"
            [id]="'content-' + id"
          ></textarea>
        </qg-field>
        <qg-field label="Author" [for]="'author-' + id" [error]="errorOf(form.controls.author)">
          <input
            class="input"
            formControlName="author"
            maxlength="60"
            autocomplete="off"
            [id]="'author-' + id"
          />
        </qg-field>
        <app-file-picker label="select cover" formControlName="imageCover" />
      </form>
    </app-edit-frame>
  `,
})
export class DialogEditArticle {
  readonly dialog = input.required<DialogComponent>();
  readonly article = input.required<Article>();
  readonly articleEdited = output<Article>();

  /**
   * Provided by this component, so each dialog gets its own instance and does not share its saving
   * state with another row's dialog.
   */
  protected readonly store = inject(EditStore);
  private readonly panel = inject(AdminPanelStore);
  private readonly others = inject(OthersChanges);
  /**
   * The values given here last only until the effect in the constructor passes the article's own
   * to follow.
   */
  protected readonly form = new RecordForm(
    inject(NonNullableFormBuilder).group({
      title: ['', [Validators.required, Validators.maxLength(50)]],
      content: ['', Validators.required],
      author: ['Quorvel Games', Validators.required],
      imageCover: [null as File | null],
    }).controls,
  );
  protected readonly errorOf = errorTexts({
    required: $localize`:@@administration.required:You must enter a value`,
  });

  constructor() {
    // Runs again whenever the article input changes, for instance after the list has replaced the
    // row, so the form is compared with the current article and not with the one it was opened on.
    effect(() => this.form.follow(fieldsOf(this.article())));
  }

  /**
   * Stops without sending when latest gives no article. Otherwise the changes are sent, and the
   * dialog stays open unless the save succeeds and nothing more was typed.
   */
  protected async editArticle(): Promise<void> {
    const article = await this.store.latest(this.article(), this.panel.articles, (stored) =>
      this.others.mayReplace(this.form, fieldsOf(stored)),
    );
    if (!article) return;
    // Read after the wait above, so what was typed meanwhile is sent as well. The same object goes
    // to settle later, which marks exactly what was sent.
    const changes = this.form.changes();
    // The file is split off because the service calls it cover, and null becomes undefined, which
    // stands for no new cover. With only title 'Update' changed on article 4, the edit is id 4,
    // title 'Update' and cover undefined.
    const { imageCover, ...texts } = changes;
    void this.store.editArticle(
      { id: article.id, ...texts, cover: imageCover ?? undefined },
      {
        onSuccess: ({ newCover }) => {
          // Must come before hasChanges is read, or the changes just saved would still count and
          // keep the dialog open.
          this.form.settle(changes);
          // What was typed during the save is another change.
          if (!this.form.hasChanges) this.dialog().close();
          // Built on the article from latest and not on the input, so newer values of fields not
          // edited here survive. Without newCover in the answer the former cover stays.
          this.articleEdited.emit({ ...article, ...texts, cover: newCover ?? article.cover });
        },
      },
    );
  }
}
