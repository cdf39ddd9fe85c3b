/*
 * Checks the requests for comments on games and on profiles, which differ in the first part of the
 * path. The four calls that post share one expectation, `posted`, for body, reply and failures,
 * while the two deletions expect no more than a path. The last table holds input that is refused.
 */
import { inject } from '@angular/core';
import { common, testOperations, testRefusals } from '@backend/testing/operations';
import * as errors from '@kernel/errors/domain-errors';
import { GameCommentsService } from '@kernel/ports/game-comments.service';
import { ProfileCommentsService } from '@kernel/ports/profile-comments.service';
import * as useCases from './comments.use-cases';
import { HttpGameCommentsService } from './http-game-comments.service';
import { HttpProfileCommentsService } from './http-profile-comments.service';

const providers = [
  { provide: GameCommentsService, useExisting: HttpGameCommentsService },
  { provide: ProfileCommentsService, useExisting: HttpProfileCommentsService },
];

const comment = '<p>Hi!</p>';
/**
 * The reply has null for the replies of a new comment, and the caller has to get an empty list.
 * The messages for a 400 overlap: `Invalid comment, wait 30 seconds` contains `Invalid comment` as
 * well, yet it must give the error for the rate and not the one for the length.
 */
const posted = {
  body: { comment },
  reply: { newComment: { id: 5, comment, replies: null } },
  gives: { newComment: { id: 5, comment, replies: [] } },
  fails: {
    ...common,
    403: errors.BannedCommenterError,
    '400 Invalid comment, wait 30 seconds': errors.CommentRateLimitError,
    '400 Invalid comment': errors.CommentTooLongError,
  },
};

describe('comments', () => {
  testOperations(providers, [
    {
      call: () => inject(useCases.CreateGameCommentUseCase).execute({ gameId: 7, comment }),
      sends: 'POST game-comments/7',
      ...posted,
    },
    {
      call: () =>
        inject(useCases.ReplyGameCommentUseCase).execute({ gameId: 7, commentId: 4, comment }),
      sends: 'POST game-comments/7/reply/4',
      ...posted,
    },
    {
      call: () => inject(useCases.DeleteGameCommentUseCase).execute({ commentId: 4 }),
      sends: 'DELETE game-comments/4',
    },
    {
      call: () => inject(useCases.CreateProfileCommentUseCase).execute({ profileId: 3, comment }),
      sends: 'POST profile-comments/3',
      ...posted,
    },
    {
      call: () =>
        inject(useCases.ReplyProfileCommentUseCase).execute({
          profileId: 3,
          commentId: 4,
          comment,
        }),
      sends: 'POST profile-comments/3/reply/4',
      ...posted,
    },
    {
      call: () => inject(useCases.DeleteProfileCommentUseCase).execute({ commentId: 4 }),
      sends: 'DELETE profile-comments/4',
    },
  ]);

  // 2.5 is a number but not a whole one, and `wholeNumber` refuses it with the message about a
  // number.
  testRefusals(providers, [
    [
      'commentId must be a number',
      () =>
        inject(useCases.ReplyGameCommentUseCase).execute({ gameId: 7, commentId: 2.5, comment }),
    ],
    [
      'value must not be empty',
      () => inject(useCases.CreateGameCommentUseCase).execute({ gameId: 7, comment: '' }),
    ],
  ]);
});
