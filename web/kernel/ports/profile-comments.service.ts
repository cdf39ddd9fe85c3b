import type { NonEmptyString } from '@kernel/domain/non-empty-string';
import { Port } from '@kernel/domain/port';
import type { Comment } from '@kernel/records/comment';

/** Comments on users' profiles. Their texts are HTML. */
export abstract class ProfileCommentsService extends Port {
  abstract create(comment: {
    profileId: number;
    comment: NonEmptyString;
  }): Promise<{ newComment: Comment }>;
  /** `commentId` is the comment that the new one answers. */
  abstract reply(comment: {
    profileId: number;
    commentId: number;
    comment: NonEmptyString;
  }): Promise<{ newComment: Comment }>;
  abstract delete(comment: { commentId: number }): Promise<void>;
}
