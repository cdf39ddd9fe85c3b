/*
 * Edits a draft that belongs to the parent and sends it through a function that the parent
 * supplies. Each keystroke goes into the `draft` signal, from which the length and the state of
 * the button follow. The `send` function gets the HTML and two hooks, and through them the form
 * clears the draft or explains the error. The form doesn't know whether it sends a comment or a
 * reply.
 */
import {
  Component,
  DOCUMENT,
  ElementRef,
  type WritableSignal,
  computed,
  inject,
  input,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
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

/**
 * Counts characters of text, without the markup. The template and the message for long comments
 * spell the number out again, so all of them change together.
 */
const MAX_LENGTH = 2000;

/** An editor for a comment or a reply, with its length and the button that sends it. */
@Component({
  selector: 'app-comment-form',
  host: { tabindex: '-1' },
  imports: [FormsModule, RichTextComponent],
  styles: `
    :host {
      display: block;
      outline: none;
    }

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
      [ngModel]="draft()()"
      (ngModelChange)="draft().set($event)"
      [placeholder]="placeholder()"
      [autofocus]="autofocus()"
      [maxlength]="20000"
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
  readonly draft = input.required<WritableSignal<string>>();
  readonly placeholder = input.required<string>();
  readonly autofocus = input(false);
  readonly isBusy = input.required<boolean>();
  /**
   * Has to call one of the hooks when it is done; what it returns is ignored.
   */
  readonly send = input.required<(html: string, hooks: Hooks) => unknown>();

  private readonly toasts = inject(ToastService);
  private readonly reader = inject(HtmlReader);
  private readonly document = inject(DOCUMENT);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * Tags don't count: '<p>Hi <b>you</b></p>' has a length of 6. At 0 the button is disabled, so
   * markup without text can't be sent.
   */
  protected readonly length = computed(() => this.reader.read(this.draft()()).textContent.length);

  protected textChanged(editor: RichTextEditor): void {
    // The editor counts the line break at the end as well.
    const surplus = editor.getLength() - 1 - MAX_LENGTH;
    // With a length of 2006 the surplus is 5, and the five characters from index 2000 on are
    // removed. The cut is at the end of the text, even if the typing was in the middle.
    if (surplus > 0) editor.deleteText(MAX_LENGTH, surplus);
  }

  protected sendComment(): void {
    // Signal and text are both held on to, so that the hooks, which run later, clear the very
    // draft that was sent and can tell whether it has changed since.
    const draft = this.draft();
    const sent = draft();
    this.send()(sent, {
      onSuccess: () => {
        // What was typed meanwhile stays.
        if (draft() === sent) draft.set('');
        this.keepFocus();
      },
      // The draft is left alone, so the visitor can send it again.
      onError: (error) => {
        this.handleCommentErrors(error);
        this.keepFocus();
      },
    });
  }

  /** The button has lost it, because it can't be pressed meanwhile. */
  private keepFocus(): void {
    // A focused button that becomes disabled can leave the focus on the body. Only then does the
    // form take it, which its tabindex of -1 allows; a visitor who has moved on to another element
    // isn't pulled back.
    if (this.document.activeElement === this.document.body) {
      this.host.focus({ preventScroll: true });
    }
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
      // Whatever has no message of its own here goes to the general one.
      this.toasts.failure(error);
    }
  }
}
