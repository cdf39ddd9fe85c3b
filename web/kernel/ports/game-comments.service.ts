import type { NonEmptyString } from '@kernel/domain/non-empty-string';
import { Port } from '@kernel/domain/port';
import type { Comment } from '@kernel/records/comment';

/** Comments on games. Their texts are HTML. */
export abstract class GameCommentsService extends Port {
  abstract create(comment: {
    gameId: number;
    comment: NonEmptyString;
  }): Promise<{ newComment: Comment }>;
  /** `commentId` is the comment that the new one answers. */
  abstract reply(comment: {
    gameId: number;
    commentId: number;
    comment: NonEmptyString;
  }): Promise<{ newComment: Comment }>;
  abstract delete(comment: { commentId: number }): Promise<void>;
}
