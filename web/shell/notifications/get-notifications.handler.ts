import { Service } from '@angular/core';
import { restHandler } from '@backend/rest/rest-handler';
import { GetNotificationsQuery } from '@kernel/queries/account.queries';
import type { Notification } from '@kernel/records/notification';

@Service()
export class GetNotificationsHandler extends restHandler(GetNotificationsQuery, (rest) =>
  rest.get('notifications', {
    reply: ({ notifications }: { notifications: Notification[] }) => notifications,
  }),
) {}
