import { Port } from '@kernel/domain/port';
import {
  NOTIFICATION_TYPES,
  type NotificationType,
} from '@kernel/notifications/notification-types';

/** Name of the operation that deletes a notification of this kind. */
export type DeleteOperation<Type extends NotificationType> =
  `delete${Capitalize<Type>}Notification`;

/** One operation for each kind of notification, such as `deleteGameBannedNotification`. */
export type DeleteOperations<Operation> = {
  [Type in NotificationType as DeleteOperation<Type>]: Operation;
};

export const deleteOperation = <Type extends NotificationType>(type: Type) =>
  `delete${type.charAt(0).toUpperCase()}${type.slice(1)}Notification` as DeleteOperation<Type>;

export function deleteOperations<Operation>(
  make: (type: NotificationType) => Operation,
): DeleteOperations<Operation> {
  return Object.fromEntries(
    NOTIFICATION_TYPES.map((type) => [deleteOperation(type), make(type)]),
  ) as DeleteOperations<Operation>;
}

const PortThatDeletes = Port as abstract new () => Port &
  DeleteOperations<(id: number) => Promise<void>>;

/** The signed-in user's notifications and push subscription. */
export abstract class NotificationsService extends PortThatDeletes {
  /** The browser's own subscription, in its JSON form. */
  abstract createPushSubscription(
    subscription: PushSubscriptionJSON,
    locale: string,
  ): Promise<void>;
  abstract deletePushSubscription(): Promise<void>;
  abstract markAsRead(): Promise<void>;
  abstract deleteAll(): Promise<void>;
}
