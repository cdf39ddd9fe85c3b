import { InjectionToken, type Signal } from '@angular/core';
import type { Hooks } from '@kernel/domain/hooks';
import type { Comment, CommentPage } from '@kernel/records/comment';

export const COMMENTS_PER_PAGE = 18;

/** A page that people comment on, as its store knows it. */
export interface CommentedPage {
  readonly kind: 'profile' | 'game';
  /** Nothing until the page has loaded. */
  readonly id: () => number | undefined;
  readonly ownerId: () => number | undefined;
  /** New comments are welcome. */
  readonly isOpen: () => boolean;
  readonly isLoggedIn: () => boolean;
  readonly visitorId: () => number | undefined;
  /** The visitor may delete every comment, and sees them while the page is closed to new ones. */
  readonly isKeptByVisitor: () => boolean;

  load(id: number, page: number): Promise<CommentPage>;
  create(id: number, comment: string): Promise<{ newComment: Comment }>;
  reply(id: number, commentId: number, comment: string): Promise<{ newComment: Comment }>;
  delete(commentId: number): Promise<void>;
}

/** What the comments need of the store of the page they stand on. */
export interface CommentsStore {
  readonly commented: CommentedPage;
  /** A page of them is on its way, or a new one. */
  readonly areCommentsBusy: Signal<boolean>;
  readonly comments: Signal<readonly Comment[]>;
  readonly commentsPage: Signal<number>;
  readonly maxCommentsPages: Signal<number>;
  readonly totalComments: Signal<number>;
  readonly seesComments: Signal<boolean>;

  isLoaded(name: 'comments'): boolean;
  hasFailed(name: 'comments'): boolean;
  retry(name: 'comments'): void;
  getCommentsPage(wanted: number | string): void;
  createComment(comment: string, hooks: Hooks): Promise<void>;
  replyComment(comment: string, commentId: number, hooks: Hooks): Promise<void>;
  deleteComment(commentId: number, hooks: Hooks): Promise<void>;
  deleteReply(reply: { commentId: number; parentId: number }, hooks: Hooks): Promise<void>;
}

/** Each page provides its own store under this name. */
export const COMMENTS_STORE = new InjectionToken<CommentsStore>('CommentsStore');
