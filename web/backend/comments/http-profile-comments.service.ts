/*
 * Sends comments on profiles over REST: new ones and replies differ only in the path they give to
 * `postComment`, and deleting takes nothing but the comment's id.
 */
import { Service } from '@angular/core';
import { restPort } from '@backend/rest/rest-port';
import { ProfileCommentsService } from '@kernel/ports/profile-comments.service';
import { postComment } from './post-comment';

@Service()
export class HttpProfileCommentsService extends restPort(ProfileCommentsService, (rest) => ({
  create: ({ profileId, comment }) => postComment(rest, `profile-comments/${profileId}`, comment),

  reply: ({ profileId, commentId, comment }) =>
    postComment(rest, `profile-comments/${profileId}/reply/${commentId}`, comment),

  delete: ({ commentId }) => rest.delete(`profile-comments/${commentId}`),
})) {}
