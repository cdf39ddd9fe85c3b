/*
 * Keeps the signed-in user's profile, notifications, unread count and push subscription flag in
 * one signal store. Profile and notification pages are read over the query bus inside `load`,
 * which wraps each read in the loading state. The socket adds new notifications at the front once
 * `hearNotifications` has been called. Deletions touch the list only after the back end has
 * accepted them. The unread count and the entries' own `isRead` flags are separate: clearing the
 * count leaves the flags alone, and marking as read goes by the flags.
 */
import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  patchState,
  signalStore,
  withHooks,
  withMethods,
  withProps,
  withState,
} from '@ngrx/signals';
import {
  CreatePushSubscriptionUseCase,
  DELETE_NOTIFICATION_USE_CASES,
  DeleteAllNotificationsUseCase,
  DeletePushSubscriptionUseCase,
  MarkNotificationsAsReadUseCase,
} from '@backend/notifications/notifications.use-cases';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';
import type { Role } from '@kernel/environment/app-constants';
import { deleteOperations } from '@kernel/ports/notifications.service';
import { GetNotificationsQuery, GetPersonalProfileQuery } from '@kernel/queries/account.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { Notification } from '@kernel/records/notification';
import { WebsocketService } from '@kernel/socket/websocket.service';
import { UpdateHeaderService } from '../personal-profile/update-header.service';
import { endSubscriptions } from '../web-push/held-subscriptions';
import { WebpushService } from '../web-push/webpush.service';

/** The signed-in user; until the profile is loaded, at most what the settings page has saved. */
interface HeaderUser {
  readonly id?: number;
  readonly nick?: string;
  readonly role?: Role;
  readonly avatar: string;
  readonly banner: string;
  readonly urlIdentifier?: string | null;
}

interface HeaderState {
  readonly state: 'idle' | 'loading';
  /** The newest ones; older ones come as the user scrolls. */
  readonly notifications: readonly Notification[];
  /**
   * Besides telling whether there is more to fetch, a false here makes a page of older entries
   * that is still on its way be dropped.
   */
  readonly hasOlderNotifications: boolean;
  /**
   * Starts from the server's total, which may exceed the entries loaded: 250 unread with two in
   * the list is possible. It can't be worked out from `notifications`.
   */
  readonly unreadNotificationsNumber: number;
  /**
   * Changes together with the count and is true just when that is 0.
   */
  readonly allNotificationsRead: boolean;
  readonly notificationsSubscribed: boolean;
  readonly userData: HeaderUser | undefined;
}

interface Hooks {
  readonly onSuccess?: () => void;
  readonly onError?: (error: unknown) => void;
}

/** Makes the browser load a picture anew that may have changed under its old name. */
const fresh = (picture: string) => picture && `${picture}?${Date.now()}`;

/** What the header shows of the signed-in user: profile, notifications, push subscription. */
export const HeaderStore = signalStore(
  withState<HeaderState>({
    state: 'idle',
    notifications: [],
    hasOlderNotifications: false,
    unreadNotificationsNumber: 0,
    allNotificationsRead: true,
    notificationsSubscribed: false,
    userData: undefined,
  }),
  withProps(() => ({ isDesktop: inject(DesktopEnvironmentService).isDesktop })),

  withMethods((store, queryBus = inject(QueryBus)) => {
    // Kept outside the state, since it only guards `getOlderNotifications` and nothing displays
    // it.
    let isLoadingOlder = false;

    // Runs one read between the states loading and idle. An error goes to `onError`, or is dropped
    // without one, and is not thrown again, so callers need no catch of their own.
    async function load(read: () => Promise<void>, { onError }: Hooks): Promise<void> {
      patchState(store, { state: 'loading' });
      try {
        await read();
      } catch (error) {
        onError?.(error);
      } finally {
        patchState(store, { state: 'idle' });
      }
    }

    return {
      getUserData: (hooks: Hooks = {}) =>
        load(async () => {
          const { personal, user } = await queryBus.execute(new GetPersonalProfileQuery());
          patchState(store, {
            userData: {
              id: personal.id,
              role: personal.role,
              nick: user.nick,
              avatar: fresh(user.avatar),
              banner: fresh(user.banner),
              urlIdentifier: user.urlIdentifier,
            },
          });
        }, hooks),

      getNotifications: (hooks: Hooks = {}) =>
        load(async () => {
          const page = await queryBus.execute(new GetNotificationsQuery());
          patchState(store, {
            notifications: page.notifications,
            hasOlderNotifications: page.hasOlder,
            unreadNotificationsNumber: page.unread,
            allNotificationsRead: page.unread === 0,
          });
        }, hooks),

      async getOlderNotifications(hooks: Hooks = {}): Promise<void> {
        // Scrolling may ask again before the answer is there. A second request would start from
        // the same last entry and append the same page twice.
        if (isLoadingOlder) return;
        isLoadingOlder = true;
        await load(async () => {
          // The id of the last entry marks where the next page begins: with [9, 8] loaded, the
          // query asks for what comes before 8.
          const before = store.notifications().at(-1)?.id;
          const page = await queryBus.execute(new GetNotificationsQuery({ before }));
          // All of them may have been deleted meanwhile.
          if (!store.hasOlderNotifications()) return;
          // Builds on the list as it is now, not as it was before the request, so notifications
          // heard in the meantime are kept.
          patchState(store, ({ notifications }) => ({
            notifications: [...notifications, ...page.notifications],
            hasOlderNotifications: page.hasOlder,
          }));
        }, hooks);
        // Reached after a failed read too, because `load` catches the error; otherwise no older
        // page could be asked for again.
        isLoadingOlder = false;
      },
    };
  }),

  withMethods((store, socket = inject(WebsocketService)) => {
    // `takeUntilDestroyed` without an argument needs an injection context, which exists here but
    // no longer when `hearNotifications` is called.
    const heard = socket.hearNotifications().pipe(takeUntilDestroyed());

    return {
      connectSocket: () => void socket.connect(),
      disconnectSocket: () => socket.disconnect(),

      // To be called once for each store: every call subscribes anew, and a second one would add
      // each notification twice.
      hearNotifications(): void {
        heard.subscribe((notification) =>
          patchState(store, ({ notifications, unreadNotificationsNumber }) => ({
            notifications: [notification, ...notifications],
            unreadNotificationsNumber: unreadNotificationsNumber + 1,
            allNotificationsRead: false,
          })),
        );
      },
    };
  }),

  withMethods(
    (
      store,
      markAsRead = inject(MarkNotificationsAsReadUseCase),
      deleteAll = inject(DeleteAllNotificationsUseCase),
    ) => {
      // Goes by the loaded entries, not by the count, and is true for an empty list.
      const allRead = () => store.notifications().every(({ isRead }) => isRead);

      return {
        allRead,

        thereIsUnreadApprovedGameNotification: () =>
          store.notifications().some(({ isRead, type }) => !isRead && type === 'gameApproved'),

        /** The user has seen them; the back end learns it through `markNotificationsAsRead`. */
        clearUnread: () =>
          patchState(store, { allNotificationsRead: true, unreadNotificationsNumber: 0 }),

        /** The entries keep their unread look until the list is loaded again. */
        async markNotificationsAsRead(): Promise<void> {
          // `clearUnread` doesn't change the flags that are tested here, so it may run first
          // without suppressing this request.
          if (allRead()) return;
          await markAsRead.execute().catch((error) => console.error(error));
        },

        async deleteAllNotifications(): Promise<void> {
          try {
            await deleteAll.execute();
            // With `hasOlderNotifications` false, a `getOlderNotifications` that is still waiting
            // throws its page away instead of bringing deleted entries back.
            patchState(store, { notifications: [], hasOlderNotifications: false });
          } catch (error) {
            console.error(error);
          }
        },

        ...deleteOperations((type) => {
          // Injected out here because the function returned below runs later, outside the
          // injection context.
          const deletion = inject(DELETE_NOTIFICATION_USE_CASES[type]);
          return async ({ id }: { id: number }, { onError }: Hooks = {}): Promise<void> => {
            try {
              await deletion.execute({ id });
              patchState(store, ({ notifications }) => ({
                notifications: notifications.filter((notification) => notification.id !== id),
              }));
            } catch (error) {
              // The entry stays in the list, as it was to be removed only after the server's
              // answer.
              onError?.(error);
            }
          };
        }),
      };
    },
  ),

  withMethods(
    (
      store,
      webpush = inject(WebpushService),
      create = inject(CreatePushSubscriptionUseCase),
      remove = inject(DeletePushSubscriptionUseCase),
    ) => {
      /** A browser or a back end that refuses changes nothing here and needs no word. */
      async function register(
        subscribing: Promise<PushSubscriptionJSON | undefined>,
        locale: string,
      ): Promise<void> {
        // The promise is awaited inside the `try`, so a refusal by the browser ends in the same
        // `catch` as one by the back end.
        try {
          const subscription = await subscribing;
          // Without a subscription there is nothing to register, and the flag keeps its value.
          if (!subscription) return;
          await create.execute({ subscription, locale });
          patchState(store, { notificationsSubscribed: true });
        } catch (error) {
          console.warn(error);
          // One that the back end doesn't know would stay silent; the next page tries again.
          void endSubscriptions();
        }
      }

      return {
        requestNotificationPermission: (locale: string) =>
          register(webpush.requestPermission(), locale),

        getNotificationSubscription: (locale: string) =>
          register(webpush.getCurrentSubscription(), locale),

        async unsubscribePushNotifications({ onSuccess }: Hooks = {}): Promise<void> {
          webpush.removeSubscription();
          try {
            await remove.execute();
            // Lowered only once the back end has removed the subscription; if that fails, the flag
            // stays and `onSuccess` isn't called.
            patchState(store, { notificationsSubscribed: false });
            onSuccess?.();
          } catch (error) {
            console.warn(error);
          }
        },
      };
    },
  ),

  withHooks({
    onInit(store, webpush = inject(WebpushService), updates = inject(UpdateHeaderService)) {
      // Gives the flag a value from what is stored, before any request has been made.
      patchState(store, { notificationsSubscribed: Boolean(webpush.storedPushSubscription) });
      // Changes may arrive before the profile is loaded. Spreading an undefined `userData` adds
      // nothing, so the three saved fields then stand alone.
      updates.subscriber$
        .pipe(takeUntilDestroyed())
        .subscribe(({ avatar, banner, urlIdentifier }) =>
          patchState(store, ({ userData }) => ({
            userData: { ...userData, avatar, banner, urlIdentifier },
          })),
        );
    },
  }),
);
