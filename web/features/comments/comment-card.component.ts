/*
 * Ties a comment to the store: it sends replies, deletes the comment or one of its replies, and
 * reports the outcome of a deletion in a toast. The text of a reply lives in a signal that the
 * parent hands in, so it can outlast the card. Signals derived from that text and from the
 * measured height decide whether the form is open and whether the replies are cut.
 */
import {
  Component,
  ElementRef,
  Injector,
  type WritableSignal,
  afterNextRender,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { Router } from '@angular/router';
import { LucideChevronDown, LucideChevronUp, LucideReply } from '@ui-kit/icons';
import type { Hooks } from '@kernel/domain/hooks';
import type { CssDeclarations } from '@kernel/records/appearance';
import type { Comment } from '@kernel/records/comment';
import { loginParams } from '@kernel/routing/sign-in.guards';
import { ToastService } from '@kernel/toasts/toast.service';
import { elementHeight } from '@ui-kit/layout/element-height';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { COMMENTS_STORE } from './store/comments-store';
import { CommentBodyComponent } from './comment-body.component';
import { CommentFormComponent } from './comment-form.component';

/** From this height on, the replies offer to be shown in full. */
const TALL_REPLIES = 370;

/** A comment with its replies. */
@Component({
  selector: 'app-comment-card',
  imports: [
    CommentBodyComponent,
    CommentFormComponent,
    LucideChevronDown,
    LucideChevronUp,
    LucideReply,
    TooltipDirective,
  ],
  templateUrl: './comment-card.component.html',
  styleUrl: './comment-card.component.css',
})
export class CommentCardComponent {
  readonly comment = input.required<Comment>();
  /** The reply that the visitor is writing. */
  readonly draft = input.required<WritableSignal<string>>();
  /** The owner's style for comments. */
  readonly look = input<CssDeclarations>({});

  protected readonly store = inject(COMMENTS_STORE);
  private readonly toasts = inject(ToastService);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);
  private readonly loginParams = loginParams();

  protected readonly areRepliesExpanded = signal(true);
  /** A reply that was begun before a reload shows itself. */
  protected readonly isReplyOpen = linkedSignal<string, boolean>({
    source: () => this.draft()(),
    // Text opens the form, but its absence doesn't close it: after a reply is sent the draft
    // becomes '', and the previous value, true, keeps the form open. One that was closed by hand
    // stays closed then.
    computation: (text, previous) => Boolean(text || previous?.value),
  });
  protected readonly viewAllReplies = signal(false);
  private readonly replies = viewChild<ElementRef<HTMLElement>>('replies');
  protected readonly height = elementHeight(this.replies);
  /**
   * At 369 the replies are whole, at 370 they are cut, unless they are folded away or the visitor
   * asked for all.
   */
  protected readonly isCut = computed(
    () => this.areRepliesExpanded() && !this.viewAllReplies() && this.height() >= TALL_REPLIES,
  );

  /**
   * An arrow function in a field keeps `this` when it is passed on as a value, which is how the
   * form takes its `send`.
   */
  protected readonly sendReply = (html: string, hooks: Hooks) =>
    this.store.replyComment(html, this.comment().id, {
      ...hooks,
      onSuccess: () => {
        // The form's own hook goes first: it empties the draft and sees to the focus. The
        // scrolling waits for the rendering that follows.
        hooks.onSuccess();
        // It becomes the first of them all, while its writer is at the end of the form below.
        afterNextRender(() => this.showReplies(), { injector: this.injector });
      },
    });

  /**
   * Shared by the deletion of the comment and that of a reply.
   */
  private readonly deletion: Hooks = {
    onSuccess: () =>
      this.toasts.success(
        $localize`:@@comments.deleted.title:Comment deleted`,
        $localize`:@@comments.deleted.text:Comment was deleted correctly`,
      ),
    onError: (error) => this.toasts.failure(error),
  };

  private showReplies(): void {
    // Goes by position: the first child has to be the toggle and the second the list. Without
    // replies on the page both are undefined and nothing scrolls.
    const [toggle, list] = this.replies()?.nativeElement.children ?? [];
    toggle?.scrollIntoView({ block: 'nearest' });
    // Many replies scroll by themselves.
    list?.scrollTo(0, 0);
  }

  protected deleteComment(): void {
    void this.store.deleteComment(this.comment().id, this.deletion);
  }

  protected reply(): void {
    // Without a login the form stays as it is, and the visitor is sent to the login page.
    if (this.store.commented.isLoggedIn()) this.isReplyOpen.update((isOpen) => !isOpen);
    else void this.router.navigate(['/login'], { queryParams: this.loginParams });
  }

  protected deleteReply(commentId: number): void {
    // The store needs both ids: that of the reply and that of the comment it belongs to.
    void this.store.deleteReply({ commentId, parentId: this.comment().id }, this.deletion);
  }
}
