import type { Role } from '@kernel/environment/app-constants';
import type { UserRef } from './user';

/** A comment on a game or a profile. */
export interface Comment {
  id: number;
  /** HTML. */
  comment: string;
  date: string;
  user: UserRef & { role: Role };
  /** One level: a reply has none of its own. */
  replies: Comment[];
}

export interface CommentPage {
  comments: Comment[];
  /** With replies. */
  totalComments: number;
  totalNoRepliesComments: number;
}
