/*
 * Works out what the reader may do with the comment it is given, and whether its text is long
 * enough to fold. The rights are computed from the comment's author and from the profile store, so
 * they follow a change in either. The class deletes nothing itself; `deleted` is there to tell the
 * parent.
 */
import { Component, LOCALE_ID, computed, inject, input, output, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideEllipsis, LucideFlag, LucideTrash2 } from '@lucide/angular';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { TimeAgoPipe } from '@kernel/pipes/time-ago.pipe';
import type { Comment } from '@kernel/records/comment';
import { DialogReportComment } from '@features/reports/index';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { MenuComponent } from '@ui-kit/menu/menu.component';
import { ProfileStore } from '../profile.store';
import { RoleBadgeComponent } from '../role-badge.component';

/** A longer comment is folded. */
const FOLD_LENGTH = 700;

/** What a comment and a reply have in common: who wrote what and when, and the menu. */
@Component({
  selector: 'app-comment-body',
  imports: [
    DialogComponent,
    DialogReportComment,
    LucideEllipsis,
    LucideFlag,
    LucideTrash2,
    MenuComponent,
    RoleBadgeComponent,
    RouterLink,
    SrcsetPipe,
    TimeAgoPipe,
  ],
  templateUrl: './comment-body.component.html',
  styleUrl: './comment-body.component.css',
})
export class CommentBodyComponent {
  readonly comment = input.required<Comment>();
  readonly deleted = output<void>();

  protected readonly store = inject(ProfileStore);
  protected readonly locale = inject(LOCALE_ID);
  protected readonly pictures = `${AppConstants.BUCKET}/users/`;
  protected readonly expanded = signal(false);
  /**
   * Counts the markup too: a text of 770 characters inside <p></p> has a length of 777 and is
   * long. Exactly 700 is not.
   */
  protected readonly isLong = computed(() => this.comment().comment.length > FOLD_LENGTH);

  private readonly isOwn = computed(() => this.store.loggedUserId() === this.comment().user.id);
  /**
   * Anyone but the author, with no question whether the reader is signed in.
   */
  protected readonly mayReport = computed(() => !this.isOwn());
  /**
   * One ground is enough: having written the comment, being an administrator, or owning the
   * profile it stands on. Being a moderator is not among them.
   */
  protected readonly mayDelete = computed(
    () =>
      this.isOwn() ||
      this.store.permissions.isAdmin() ||
      this.store.permissions.isPersonalProfile(),
  );
}
