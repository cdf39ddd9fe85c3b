import { Service, inject } from '@angular/core';
import { RestClient } from '@backend/rest/rest-client';
import { handlerFor } from '@kernel/domain/query-handler';
import { GetNotificationsQuery } from '@kernel/queries/account.queries';
import type { Notification } from '@kernel/records/notification';

@Service()
export class GetNotificationsHandler extends handlerFor(GetNotificationsQuery) {
  private readonly rest = inject(RestClient);

  handle(): Promise<Notification[]> {
    return this.rest.get('notifications', {
      reply: ({ notifications }: { notifications: Notification[] }) => notifications,
    });
  }
}
