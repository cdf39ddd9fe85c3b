/*
 * Checks which request each operation on notifications sends, and that unfit ids are refused. The
 * cases are data: each pairs a call with what is expected of it, and the shared helpers run them.
 * The use cases are tested together with the HTTP service, which the providers put in place of the
 * port.
 */
import { inject } from '@angular/core';
import * as useCases from '@backend/notifications/notifications.use-cases';
import { testOperations, testRefusals } from '@backend/testing/operations';
import { NOTIFICATION_TYPES } from '@kernel/notifications/notification-types';
import { NotificationsService } from '@kernel/ports/notifications.service';
import { GetNotificationsQuery } from '@kernel/queries/account.queries';
import { GetNotificationsHandler } from './get-notifications.handler';
import { HttpNotificationsService } from './http-notifications.service';

/**
 * With useExisting, the port and the HTTP service resolve to one and the same instance.
 */
const providers = [{ provide: NotificationsService, useExisting: HttpNotificationsService }];

/** The resource of each kind of notification, in the order of the kinds. */
const resources = [
  'jam-banned',
  'jam-finished',
  'jam-winner',
  'jam-user-accepted',
  'jam-game-uploaded',
  'game-banned',
  'profile-comment-reply',
  'profile-comment',
  'game-comment-reply',
  'game-comment',
  'game-approved',
  'game-rejected',
  'user-banned',
  'user-strike',
  'game-uploaded',
];
const subscription = { endpoint: 'https://push.example/1', keys: { auth: 'a', p256dh: 'b' } };

describe('notifications', () => {
  testOperations(providers, [
    ...NOTIFICATION_TYPES.map((type, index) => ({
      // Kinds and resources are matched by position, so a new kind needs its resource at the same
      // index.
      call: () => inject(useCases.DELETE_NOTIFICATION_USE_CASES[type]).execute({ id: 12 }),
      sends: `DELETE notifications/${resources[index]}/12`,
    })),
    {
      call: () => inject(useCases.DeleteAllNotificationsUseCase).execute(),
      sends: 'DELETE notifications/all',
    },
    {
      call: () => inject(useCases.MarkNotificationsAsReadUseCase).execute(),
      sends: 'PUT notifications/mark-as-read',
    },
    {
      call: () =>
        inject(useCases.CreatePushSubscriptionUseCase).execute({ subscription, locale: 'es' }),
      sends: 'POST push-subscriptions/create',
      body: { subscription, locale: 'es' },
    },
    {
      // No push subscription is held during the test, so the list is empty: %5B%5D is [] in URL
      // encoding.
      call: () => inject(useCases.DeletePushSubscriptionUseCase).execute(),
      sends: 'DELETE push-subscriptions?endpoints=%5B%5D',
    },
    {
      // The reply and the result are equal because the handler passes the page on as it is.
      call: () => inject(GetNotificationsHandler).handle(new GetNotificationsQuery({ before: 7 })),
      sends: 'GET notifications?before=7',
      reply: { notifications: [], hasOlder: false, unread: 0 },
      gives: { notifications: [], hasOlder: false, unread: 0 },
    },
  ]);

  // A fraction, a string and 2 ** 53, the first integer beyond Number.MAX_SAFE_INTEGER, get the
  // same message.
  testRefusals(
    providers,
    [12.5, '12' as never, 2 ** 53].map((id) => [
      'id must be a number',
      () => inject(useCases.DeleteGameApprovedNotificationUseCase).execute({ id }),
    ]),
  );
});
