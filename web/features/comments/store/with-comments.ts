/*
 * Adds to a signal store one page of comments together with the requests that load, create, answer
 * and delete them. What differs between kinds of pages comes in through `commented`, and the
 * request methods come from the feature that has to stand before this one. A load replaces the
 * list and the totals, while creating, replying and deleting change the held list directly without
 * fetching again. The second `withMethods` block needs `fetchComments` from the first, so the two
 * can't change places.
 */
import { computed } from '@angular/core';
import {
  patchState,
  signalStoreFeature,
  type,
  withComputed,
  withMethods,
  withProps,
  withState,
} from '@ngrx/signals';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import type { Comment } from '@kernel/records/comment';
import type { Outcome } from '@kernel/requests/with-requests';
import { isGone } from '@kernel/toasts/failure-reason';
import { COMMENTS_PER_PAGE, type CommentedPage } from './comments-store';

interface CommentsState {
  readonly comments: readonly Comment[];
  readonly commentsPage: number;
  readonly commentsPerPage: number;
  readonly maxCommentsPages: number;
  readonly totalComments: number;
  /**
   * The page count is worked out from this number, not from `totalComments`.
   */
  readonly totalNoRepliesComments: number;
}

const NONE_YET: CommentsState = {
  comments: [],
  commentsPage: 1,
  commentsPerPage: COMMENTS_PER_PAGE,
  maxCommentsPages: 1,
  totalComments: 0,
  totalNoRepliesComments: 0,
};

/** Who sends a comment again because no answer came may see it already. */
const newestFirst = (newest: Comment, others: readonly Comment[]) => [
  newest,
  ...others.filter(({ id }) => id !== newest.id),
];

/** Store feature of the pages that people comment on: one page of the comments, and what is done about them. */
export const withComments = (commented: CommentedPage) =>
  signalStoreFeature(
    {
      // Those of `withRequests<'comments' | 'commenting'>`, which stands before this feature.
      methods: type<{
        /**
         * A store without these methods doesn't compile with this feature.
         */
        isLoading(name: 'comments' | 'commenting'): boolean;
        load<Result>(
          name: 'comments',
          ask: () => Promise<Result>,
          outcome: Outcome<Result>,
        ): Promise<void>;
        send<Result>(
          name: 'commenting',
          work: Promise<Result>,
          outcome: Outcome<Result>,
        ): Promise<void>;
      }>(),
    },
    withState(NONE_YET),
    withProps(() => ({ commented })),

    withComputed((store) => ({
      areCommentsBusy: computed(() => store.isLoading('comments') || store.isLoading('commenting')),
      /** While comments are off, those who keep the page still see and answer the old ones. */
      seesComments: computed(() => commented.isKeptByVisitor() || commented.isOpen()),
    })),

    withMethods((store) => {
      /** Loads the open page of comments. When others have emptied it meanwhile, the last one is shown. */
      async function fetchComments(): Promise<void> {
        const id = commented.id();
        // There is nothing to ask for until the page has an id.
        if (id === undefined) return;
        await store.load('comments', () => commented.load(id, store.commentsPage()), {
          onSuccess: (found) => {
            // With 18 per page, 37 comments make ceil(37 / 18) = 3 pages, and none make 0.
            const maxCommentsPages = Math.ceil(
              found.totalNoRepliesComments / store.commentsPerPage(),
            );
            patchState(store, { ...found, maxCommentsPages });
            // Without this lower bound, an empty list would move the reader from page 1 to page 0
            // and load that.
            const lastPage = Math.max(maxCommentsPages, 1);
            if (store.commentsPage() <= lastPage) return;
            // Someone on page 3 when only 36 comments are left has 2 pages, so page 2 is opened
            // and fetched. The page has to be set first, because `fetchComments` reads it from the
            // store.
            patchState(store, { commentsPage: lastPage });
            void fetchComments();
          },
        });
      }

      return { fetchComments };
    }),

    withMethods((store) => {
      // `place` runs only once the answer is there, so it works on the list as it is then and
      // keeps what changed during the wait.
      const send = (
        sending: Promise<{ newComment: Comment }>,
        place: (comment: Comment) => readonly Comment[],
        hooks: Hooks,
      ) =>
        store.send('commenting', sending, {
          onSuccess: ({ newComment }) => {
            patchState(store, { comments: place(newComment) });
            hooks.onSuccess();
          },
          onError: hooks.onError,
        });

      return {
        getCommentsPage(commentsPage: number): void {
          patchState(store, { commentsPage });
          void store.fetchComments();
        },

        // The id must be known by now. The new comment goes on top of whichever page is open.
        createComment: (comment: string, hooks: Hooks) =>
          send(
            commented.create(commented.id()!, comment),
            (newComment) => newestFirst(newComment, store.comments()),
            hooks,
          ),

        // Only the parent is copied, with the reply first among its replies. If it is no longer on
        // the open page, the list keeps its content.
        replyComment: (comment: string, commentId: number, hooks: Hooks) =>
          send(
            commented.reply(commented.id()!, commentId, comment),
            (newReply) =>
              store
                .comments()
                .map((parent) =>
                  parent.id === commentId
                    ? { ...parent, replies: newestFirst(newReply, parent.replies) }
                    : parent,
                ),
            hooks,
          ),

        /** The comment leaves at once; a refused deletion brings it back to its place. */
        async deleteComment(commentId: number, hooks: Hooks): Promise<void> {
          // List, page and position are remembered before the removal, as a refusal needs all
          // three.
          const before = store.comments();
          const page = store.commentsPage();
          const index = before.findIndex(({ id }) => id === commentId);
          patchState(store, { comments: before.filter(({ id }) => id !== commentId) });
          const [, failure] = await toResultPair(commented.delete(commentId));
          // A comment that is already gone counts as deleted.
          if (!failure || isGone(failure)) return hooks.onSuccess();

          const comments = store.comments();
          const isThere = comments.some(({ id }) => id === commentId);
          // After a change of page, or when a reload has brought the comment back, inserting it
          // would misplace or double it.
          if (page === store.commentsPage() && !isThere) {
            // The place is found by neighbours, since the index may have shifted. If 4 was removed
            // from 5, 4, 3 and the list is now 6, 5, 3, the first one from behind it is 3, which
            // gives 6, 5, 4, 3. With none of them left, it goes to the end.
            const behind = before.slice(index + 1).map(({ id }) => id);
            const next = comments.findIndex(({ id }) => behind.includes(id));
            const place = next < 0 ? comments.length : next;
            patchState(store, { comments: comments.toSpliced(place, 0, before[index]!) });
          }
          hooks.onError(failure);
        },

        async deleteReply(
          { commentId, parentId }: { commentId: number; parentId: number },
          hooks: Hooks,
        ): Promise<void> {
          // Unlike a comment, a reply stays in view until the answer comes, so a refusal has
          // nothing to put back.
          const [, failure] = await toResultPair(commented.delete(commentId));
          if (failure && !isGone(failure)) return hooks.onError(failure);
          const comments = store
            .comments()
            .map((comment) =>
              comment.id === parentId
                ? { ...comment, replies: comment.replies.filter(({ id }) => id !== commentId) }
                : comment,
            );
          patchState(store, { comments });
          hooks.onSuccess();
        },
      };
    }),
  );
