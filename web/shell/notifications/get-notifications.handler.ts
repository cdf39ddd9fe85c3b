/*
 * Answers GetNotificationsQuery with a GET request, sending before as a query parameter and
 * handing the page of notifications on unchanged.
 */
import { Service } from '@angular/core';
import { restHandler } from '@backend/rest/rest-handler';
import { GetNotificationsQuery } from '@kernel/queries/account.queries';
import type { NotificationsPage } from '@kernel/records/notification';

@Service()
export class GetNotificationsHandler extends restHandler(
  GetNotificationsQuery,
  (rest, { before }) =>
    rest.get('notifications', { query: { before }, reply: (page: NotificationsPage) => page }),
) {}
