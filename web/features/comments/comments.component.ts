import { Component, inject, input } from '@angular/core';
import { FormControl, FormRecord } from '@angular/forms';
import { RouterLink } from '@angular/router';
import type { Hooks } from '@kernel/domain/hooks';
import type { CssDeclarations } from '@kernel/records/appearance';
import { loginParams } from '@kernel/routing/sign-in.guards';
import { PagerComponent } from '@ui-kit/pager/pager.component';
import { COMMENTS_STORE } from './comments-store';
import { CommentCardComponent } from './comment-card.component';
import { CommentFormComponent } from './comment-form.component';

/** What others say on a profile or a game, page by page. */
@Component({
  selector: 'app-comments',
  imports: [CommentCardComponent, CommentFormComponent, PagerComponent, RouterLink],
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
  private readonly drafts = new FormRecord<FormControl<string>>({});

  protected draftOf(name: string): FormControl<string> {
    return (
      this.drafts.controls[name] ??
      this.drafts.registerControl(name, new FormControl('', { nonNullable: true }))
    );
  }
}
