/*
 * Sends comments on games over REST: new ones and replies go through `postComment` and so share
 * its failure rules and reply, while deleting is a plain request.
 */
import { Service } from '@angular/core';
import { restPort } from '@backend/rest/rest-port';
import { GameCommentsService } from '@kernel/ports/game-comments.service';
import { postComment } from './post-comment';

@Service()
export class HttpGameCommentsService extends restPort(GameCommentsService, (rest) => ({
  create: ({ gameId, comment }) => postComment(rest, `game-comments/${gameId}`, comment),

  reply: ({ gameId, commentId, comment }) =>
    postComment(rest, `game-comments/${gameId}/reply/${commentId}`, comment),

  delete: ({ commentId }) => rest.delete(`game-comments/${commentId}`),
})) {}
