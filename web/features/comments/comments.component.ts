import {
  Component,
  type WritableSignal,
  effect,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import type { Hooks } from '@kernel/domain/hooks';
import { lookAfter } from '@kernel/forms/typed-work';
import type { CssDeclarations } from '@kernel/records/appearance';
import { loginParams } from '@kernel/routing/sign-in.guards';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { PagerComponent } from '@ui-kit/pager/pager.component';
import { COMMENTS_STORE } from './store/comments-store';
import { CommentCardComponent } from './comment-card.component';
import { CommentFormComponent } from './comment-form.component';

/** What others say on a profile or a game, page by page. */
@Component({
  selector: 'app-comments',
  imports: [
    CommentCardComponent,
    CommentFormComponent,
    LoadFailedComponent,
    PagerComponent,
    RouterLink,
  ],
  templateUrl: './comments.component.html',
  styleUrl: './comments.component.css',
})
export class CommentsComponent {
  /** The owner's style for comments. */
  readonly look = input<CssDeclarations>({});

  protected readonly store = inject(COMMENTS_STORE);
  protected readonly loginParams = loginParams();
  protected readonly sendComment = (html: string, hooks: Hooks) =>
    this.store.createComment(html, hooks);

  /** What the visitor is writing: a comment, and a reply to each. It outlives the form it stands in. */
  private readonly drafts = new Map<string, WritableSignal<string>>();

  constructor() {
    const { kind, id, isLoggedIn } = this.store.commented;
    if (!isLoggedIn()) return;
    const typed = lookAfter(
      {
        changes: () => {
          const texts = [...this.drafts].map(([name, draft]) => [name, draft()] as const);
          return Object.fromEntries(texts.filter(([, text]) => text));
        },
        patchValue: (texts) => {
          for (const [name, text] of Object.entries(texts)) this.draftOf(name).set(text);
        },
      },
      { place: `comments on ${kind} ${id()}` },
    );
    // What was typed before the owner turned comments off waits until it can be seen.
    effect(() => {
      if (this.store.seesComments()) untracked(() => typed.restore());
    });
  }

  protected draftOf(name: string): WritableSignal<string> {
    const draft = this.drafts.get(name) ?? signal('');
    this.drafts.set(name, draft);
    return draft;
  }
}
