/*
 * Checks the input for comments and hands it to one of two ports, one for games and one for
 * profiles. The calls look alike, but a use case is bound to a single port, so each kind has its
 * own three. The checked fields go on as one object.
 */
import { Service } from '@angular/core';
import { number, text, wholeNumber } from '@backend/use-case/checks';
import { useCase } from '@backend/use-case/use-case';
import { GameCommentsService } from '@kernel/ports/game-comments.service';
import { ProfileCommentsService } from '@kernel/ports/profile-comments.service';

@Service()
export class CreateGameCommentUseCase extends useCase(
  GameCommentsService,
  { gameId: number, comment: text },
  (commentsService, comment) => commentsService.create(comment),
) {}

/**
 * Both ids are needed, because the path names the game as well as the comment that is answered.
 */
@Service()
export class ReplyGameCommentUseCase extends useCase(
  GameCommentsService,
  { gameId: wholeNumber, commentId: wholeNumber, comment: text },
  (commentsService, comment) => commentsService.reply(comment),
) {}

@Service()
export class DeleteGameCommentUseCase extends useCase(
  GameCommentsService,
  { commentId: wholeNumber },
  (commentsService, comment) => commentsService.delete(comment),
) {}

@Service()
export class CreateProfileCommentUseCase extends useCase(
  ProfileCommentsService,
  { profileId: wholeNumber, comment: text },
  (commentsService, comment) => commentsService.create(comment),
) {}

@Service()
export class ReplyProfileCommentUseCase extends useCase(
  ProfileCommentsService,
  { profileId: wholeNumber, commentId: wholeNumber, comment: text },
  (commentsService, comment) => commentsService.reply(comment),
) {}

/**
 * The comment's id is enough: the path for deleting doesn't name the profile.
 */
@Service()
export class DeleteProfileCommentUseCase extends useCase(
  ProfileCommentsService,
  { commentId: wholeNumber },
  (commentsService, comment) => commentsService.delete(comment),
) {}
