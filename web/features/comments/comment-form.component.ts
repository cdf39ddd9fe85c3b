import { Component, booleanAttribute, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { map, startWith, switchMap } from 'rxjs';
import {
  BannedCommenterError,
  CommentRateLimitError,
  CommentTooLongError,
} from '@kernel/errors/domain-errors';
import { HtmlReader } from '@kernel/browser/html-reader';
import type { Hooks } from '@kernel/domain/hooks';
import { ToastService } from '@kernel/toasts/toast.service';
import type { RichTextEditor } from '@ui-kit/rich-text/rich-text-editor';
import { RichTextComponent } from '@ui-kit/rich-text/rich-text.component';

const MAX_LENGTH = 2000;

/** An editor for a comment or a reply, with its length and the button that sends it. */
@Component({
  selector: 'app-comment-form',
  imports: [ReactiveFormsModule, RichTextComponent],
  styles: `
    footer {
      display: flex;
      align-items: center;
      justify-content: space-between;
      margin-top: var(--space-2);
      color: var(--color-text-faint);
      font-size: var(--text-sm);
    }
  `,
  template: `
    <qg-rich-text
      [formControl]="draft()"
      [placeholder]="placeholder()"
      [autofocus]="autofocus()"
      (contentChange)="textChanged($event)"
    />
    <footer>
      <span>{{ length() }}/2000</span>
      <button
        type="button"
        class="button button--primary"
        [disabled]="length() === 0 || isBusy()"
        (click)="sendComment()"
        i18n="@@comments.send"
      >
        Send
      </button>
    </footer>
  `,
})
export class CommentFormComponent {
  /** The HTML so far; it outlives this form. */
  readonly draft = input.required<FormControl<string>>();
  readonly placeholder = input.required<string>();
  readonly autofocus = input(false, { transform: booleanAttribute });
  readonly isBusy = input.required<boolean>();
  readonly send = input.required<(html: string, hooks: Hooks) => unknown>();

  private readonly toasts = inject(ToastService);
  private readonly reader = inject(HtmlReader);
  protected readonly length = toSignal(
    toObservable(this.draft).pipe(
      switchMap((draft) => draft.valueChanges.pipe(startWith(draft.value))),
      map((html) => this.reader.read(html).textContent.length),
    ),
    { initialValue: 0 },
  );

  protected textChanged(editor: RichTextEditor): void {
    // The editor counts the line break at the end as well.
    const surplus = editor.getLength() - 1 - MAX_LENGTH;
    if (surplus > 0) editor.deleteText(MAX_LENGTH, surplus);
  }

  protected sendComment(): void {
    const draft = this.draft();
    this.send()(draft.value, {
      onSuccess: () => draft.reset(),
      onError: (error) => this.handleCommentErrors(error),
    });
  }

  private handleCommentErrors(error: Error): void {
    if (error instanceof BannedCommenterError) {
      this.toasts.error(
        $localize`:@@comments.banned.title:Banned users can't comment`,
        $localize`:@@comments.banned.text:Users with an active ban are not able to comment`,
      );
    } else if (error instanceof CommentTooLongError) {
      this.toasts.error(
        $localize`:@@comments.long.title:Invalid comment`,
        $localize`:@@comments.long.text:Comments must be under 2000 chars`,
      );
    } else if (error instanceof CommentRateLimitError) {
      this.toasts.error(
        $localize`:@@comments.fast.title:Slow down, cowboy`,
        $localize`:@@comments.fast.text:You must wait 30 seconds between comments!`,
      );
    } else {
      this.toasts.failure(error);
    }
  }
}
