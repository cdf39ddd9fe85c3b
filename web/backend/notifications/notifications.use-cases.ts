/*
 * Declares the operations on a user's notifications and push subscription, each as an injectable
 * class over NotificationsService. Deletion of a single notification has the same shape for every
 * kind, so one factory builds the base classes and a table maps each NotificationType to its
 * class. The table is checked with satisfies: a new kind does not compile until it has an entry,
 * while each entry keeps its exact class type for callers.
 */
import { Service } from '@angular/core';
import { unchecked, wholeNumber } from '@backend/use-case/checks';
import { useCase } from '@backend/use-case/use-case';
import { NotificationsService, deleteOperation } from '@kernel/ports/notifications.service';
import type { NotificationType } from '@kernel/records/notification';

/**
 * Builds a fresh base class for one kind. The type is fixed when the class is declared, and
 * deleteOperation turns it into the name of the service method, which is looked up when the use
 * case runs. Calling it as a member of the service keeps this bound to the service inside that
 * method.
 */
const deletionOf = (type: NotificationType) =>
  useCase(NotificationsService, { id: wholeNumber }, (notificationsService, { id }) =>
    notificationsService[deleteOperation(type)](id),
  );

/**
 * Each kind needs a class of its own because the class itself is the injection token; the body
 * stays empty since the base does the work.
 */
@Service()
export class DeleteJamBannedNotificationUseCase extends deletionOf('jamBanned') {}

@Service()
export class DeleteJamFinishedNotificationUseCase extends deletionOf('jamFinished') {}

@Service()
export class DeleteJamWinnerNotificationUseCase extends deletionOf('jamWinner') {}

@Service()
export class DeleteJamUserAcceptedNotificationUseCase extends deletionOf('jamUserAccepted') {}

@Service()
export class DeleteJamGameUploadedNotificationUseCase extends deletionOf('jamGameUploaded') {}

@Service()
export class DeleteGameBannedNotificationUseCase extends deletionOf('gameBanned') {}

@Service()
export class DeleteProfileCommentReplyNotificationUseCase extends deletionOf(
  'profileCommentReply',
) {}

@Service()
export class DeleteProfileCommentNotificationUseCase extends deletionOf('profileComment') {}

@Service()
export class DeleteGameCommentReplyNotificationUseCase extends deletionOf('gameCommentReply') {}

@Service()
export class DeleteGameCommentNotificationUseCase extends deletionOf('gameComment') {}

@Service()
export class DeleteGameApprovedNotificationUseCase extends deletionOf('gameApproved') {}

@Service()
export class DeleteGameRejectedNotificationUseCase extends deletionOf('gameRejected') {}

@Service()
export class DeleteUserBannedNotificationUseCase extends deletionOf('userBanned') {}

@Service()
export class DeleteUserStrikeNotificationUseCase extends deletionOf('userStrike') {}

@Service()
export class DeleteGameUploadedNotificationUseCase extends deletionOf('gameUploaded') {}

/** The use case that deletes a notification of each kind. */
export const DELETE_NOTIFICATION_USE_CASES = {
  jamBanned: DeleteJamBannedNotificationUseCase,
  jamFinished: DeleteJamFinishedNotificationUseCase,
  jamWinner: DeleteJamWinnerNotificationUseCase,
  jamUserAccepted: DeleteJamUserAcceptedNotificationUseCase,
  jamGameUploaded: DeleteJamGameUploadedNotificationUseCase,
  gameBanned: DeleteGameBannedNotificationUseCase,
  profileCommentReply: DeleteProfileCommentReplyNotificationUseCase,
  profileComment: DeleteProfileCommentNotificationUseCase,
  gameCommentReply: DeleteGameCommentReplyNotificationUseCase,
  gameComment: DeleteGameCommentNotificationUseCase,
  gameApproved: DeleteGameApprovedNotificationUseCase,
  gameRejected: DeleteGameRejectedNotificationUseCase,
  userBanned: DeleteUserBannedNotificationUseCase,
  userStrike: DeleteUserStrikeNotificationUseCase,
  gameUploaded: DeleteGameUploadedNotificationUseCase,
} satisfies Record<NotificationType, unknown>;

/**
 * The empty table means that callers give no input, so whose notifications go is settled behind
 * the port.
 */
@Service()
export class DeleteAllNotificationsUseCase extends useCase(
  NotificationsService,
  {},
  (notificationsService) => notificationsService.deleteAll(),
) {}

@Service()
export class MarkNotificationsAsReadUseCase extends useCase(
  NotificationsService,
  {},
  (notificationsService) => notificationsService.markAsRead(),
) {}

/**
 * The browser's subscription comes in its JSON form, and the port takes it and the locale as
 * separate arguments.
 */
@Service()
export class CreatePushSubscriptionUseCase extends useCase(
  NotificationsService,
  { subscription: unchecked<PushSubscriptionJSON>(), locale: unchecked<string>() },
  (notificationsService, { subscription, locale }) =>
    notificationsService.createPushSubscription(subscription, locale),
) {}

/**
 * No subscription is named here, unlike in creation, so the service has to know which one to drop.
 */
@Service()
export class DeletePushSubscriptionUseCase extends useCase(
  NotificationsService,
  {},
  (notificationsService) => notificationsService.deletePushSubscription(),
) {}
