/*
 * Holds what posting a comment has in common for games and profiles; the caller brings the path.
 */
import { on } from '@backend/rest/failure-rules';
import type { RestClient } from '@backend/rest/rest-client';
import type { NonEmptyString } from '@kernel/domain/non-empty-string';
import {
  BannedCommenterError,
  CommentRateLimitError,
  CommentTooLongError,
} from '@kernel/errors/domain-errors';
import type { Comment } from '@kernel/records/comment';

/**
 * The order counts: a message with `wait 30 seconds` can contain `Invalid comment`, too, and the
 * first rule that fits decides.
 */
const catchCommentErrors = [
  on(403, BannedCommenterError),
  on(400, CommentRateLimitError, 'wait 30 seconds'),
  on(400, CommentTooLongError, 'Invalid comment'),
];

/** Posts a comment and gives it as a page shows it: nobody has answered it yet. */
export const postComment = (rest: RestClient, path: string, comment: NonEmptyString) =>
  rest.post(path, {
    body: { comment },
    // Whatever the reply has for `replies`, null included, gives way to an empty list.
    reply: ({ newComment }: { newComment: Comment }) => ({
      newComment: { ...newComment, replies: [] },
    }),
    failures: catchCommentErrors,
  });
