/*
 * Implements the notifications port with REST calls, one request per operation. The deletions by
 * kind are generated, with the name of the kind in kebab case as part of the path.
 */
import { Service } from '@angular/core';
import { restPort } from '@backend/rest/rest-port';
import { toKebabCase } from '@kernel/forms/to-kebab-case';
import { NotificationsService, deleteOperations } from '@kernel/ports/notifications.service';
import { heldSubscriptions } from '../web-push/held-subscriptions';

@Service()
export class HttpNotificationsService extends restPort(NotificationsService, (rest) => ({
  createPushSubscription: (subscription, locale) =>
    rest.post('push-subscriptions/create', { body: { subscription, locale } }),

  // The user's other browsers go on.
  deletePushSubscription: async () => {
    const endpoints = (await heldSubscriptions()).map(({ endpoint }) => endpoint);
    // All endpoints travel as one JSON string; with none held it is [], and the request is still
    // sent.
    return rest.delete('push-subscriptions', { query: { endpoints: JSON.stringify(endpoints) } });
  },

  markAsRead: () => rest.put('notifications/mark-as-read'),

  deleteAll: () => rest.delete('notifications/all'),

  ...deleteOperations(
    (type) => (id: number) => rest.delete(`notifications/${toKebabCase(type)}/${id}`),
  ),
})) {}
