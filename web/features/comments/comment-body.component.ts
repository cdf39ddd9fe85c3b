import {
  Component,
  ElementRef,
  LOCALE_ID,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { TimeAgoPipe } from '@kernel/pipes/time-ago.pipe';
import type { Comment } from '@kernel/records/comment';
import { COMMENTS_STORE } from './store/comments-store';
import { RoleBadgeComponent } from '@ui-kit/role-badge/role-badge.component';
import { CommentMenuComponent } from './comment-menu.component';

/** A longer comment is folded. */
const FOLD_LENGTH = 700;

/** What a comment and a reply have in common: who wrote what and when, and the menu. */
@Component({
  selector: 'app-comment-body',
  imports: [CommentMenuComponent, RoleBadgeComponent, RouterLink, SrcsetPipe, TimeAgoPipe],
  templateUrl: './comment-body.component.html',
  styleUrl: './comment-body.component.css',
})
export class CommentBodyComponent {
  readonly comment = input.required<Comment>();
  readonly deleted = output<void>();

  protected readonly store = inject(COMMENTS_STORE);
  protected readonly locale = inject(LOCALE_ID);
  protected readonly pictures = `${AppConstants.BUCKET}/users/`;
  protected readonly expanded = signal(false);
  protected readonly isLong = computed(() => this.comment().comment.length > FOLD_LENGTH);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected turnFold(): void {
    // Its reader is at its end, which goes. Where they see its start, too, nothing has to move.
    if (this.expanded()) this.host.firstElementChild!.scrollIntoView({ block: 'nearest' });
    this.expanded.update((isExpanded) => !isExpanded);
  }
}
