/*
 * Tests the header's store against a fake HTTP back end, with real query handlers and a `Subject`
 * in place of the socket. `start` builds a new store, `startWith` also loads a first page into it,
 * and `answer` replies to a request once it has been sent. A test therefore starts an operation
 * without awaiting it, answers its request and only then awaits the operation. The tests follow
 * the unread count, paging, marking as read, deletion and the profile.
 */
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { SwPush } from '@angular/service-worker';
import { Subject } from 'rxjs';
import { AppConstants } from '@kernel/environment/app-constants';
import { NotificationsService } from '@kernel/ports/notifications.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import type { Notification } from '@kernel/records/notification';
import { WebsocketService } from '@kernel/socket/websocket.service';
import { GetNotificationsHandler } from '../notifications/get-notifications.handler';
import { HttpNotificationsService } from '../notifications/http-notifications.service';
import { GetPersonalProfileHandler } from '../personal-profile/get-personal-profile.handler';
import { UpdateHeaderService } from '../personal-profile/update-header.service';
import { WebpushService } from '../web-push/webpush.service';
import { HeaderStore } from './header.store';

const notification = (id: number, isRead: boolean) =>
  ({ id, isRead, type: 'gameApproved', date: '2026-01-01' }) as Notification;

const personal = { id: 7, role: 'USER', email: 'a@b.co', isEmailVerified: true };

describe('HeaderStore', () => {
  // Emits synchronously, so a test can check the store right after `next`.
  const heard = new Subject<Notification>();
  let server: HttpTestingController;

  function start() {
    // A value left over in the browser's storage must not reach the next store.
    localStorage.removeItem('push_subscription');
    TestBed.configureTestingModule({
      providers: [
        HeaderStore,
        WebpushService,
        provideHttpClientTesting(),
        provideQueryBus([GetNotificationsHandler, GetPersonalProfileHandler]),
        { provide: NotificationsService, useExisting: HttpNotificationsService },
        { provide: SwPush, useValue: { isEnabled: false } },
        { provide: WebsocketService, useValue: { hearNotifications: () => heard } },
      ],
    });
    server = TestBed.inject(HttpTestingController);
    return TestBed.inject(HeaderStore);
  }

  // The request may go out only some ticks after the call. `expectOne` throws until exactly one
  // request matches, and `waitFor` keeps trying until then. A status such as 500 makes the request
  // fail.
  async function answer(method: string, path: string, body: object, status = 200): Promise<void> {
    await vi.waitFor(() =>
      server
        .expectOne({ method, url: `${AppConstants.SERVER}/api/${path}` })
        .flush(body, { status, statusText: `${status}` }),
    );
  }

  async function startWith(...notifications: Notification[]) {
    const store = start();
    const loading = store.getNotifications();
    // The count is part of the page that the server sends, so it is worked out here to fit the
    // entries.
    const unread = notifications.filter(({ isRead }) => !isRead).length;
    await answer('GET', 'notifications', { notifications, hasOlder: false, unread });
    await loading;
    return store;
  }

  it('counts unread notifications as they are loaded, heard and seen', async () => {
    const store = await startWith(notification(1, true), notification(2, false));
    expect([store.unreadNotificationsNumber(), store.allNotificationsRead()]).toEqual([1, false]);

    store.hearNotifications();
    heard.next(notification(3, true));
    heard.next(notification(4, false));
    // Each heard entry goes to the front: 3 before [1, 2], then 4 before that.
    expect(store.notifications().map(({ id }) => id)).toEqual([4, 3, 1, 2]);
    // One was loaded as unread and two were heard. A heard notification adds one whatever its own
    // `isRead` says, as number 3 shows.
    expect(store.unreadNotificationsNumber()).toBe(3);

    store.clearUnread();
    expect([store.unreadNotificationsNumber(), store.allNotificationsRead()]).toEqual([0, true]);
  });

  it('counts all unread notifications, and gets older ones when they are wanted', async () => {
    const store = start();
    const loading = store.getNotifications();
    const newest = [notification(9, false), notification(8, false)];
    await answer('GET', 'notifications', { notifications: newest, hasOlder: true, unread: 250 });
    await loading;
    // The count is the server's total, not the number of unread entries in the list, which holds
    // only two.
    expect(store.unreadNotificationsNumber()).toBe(250);

    // The second call comes while the first is still loading and must return without a request of
    // its own; two equal requests would make `expectOne` throw.
    const older = [store.getOlderNotifications(), store.getOlderNotifications()];
    const rest = { notifications: [notification(7, true)], hasOlder: false, unread: 250 };
    // The last entry loaded has the id 8, so the next page is asked for from there.
    await answer('GET', 'notifications?before=8', rest);
    await Promise.all(older);
    expect(store.notifications().map(({ id }) => id)).toEqual([9, 8, 7]);
    expect(store.hasOlderNotifications()).toBe(false);
  });

  it('marks as read whenever the list still holds an unread entry, and only then', async () => {
    const store = await startWith(notification(1, false));
    // Sets the count to 0 but leaves the entry's own `isRead` false, which is why the PUT request
    // is still expected.
    store.clearUnread();
    const marking = store.markNotificationsAsRead();
    await answer('PUT', 'notifications/mark-as-read', {});
    await marking;

    // The second half needs a new injector, and with it a new store and a new `server`.
    TestBed.resetTestingModule();
    const read = await startWith(notification(1, true));
    await read.markNotificationsAsRead();
    // Fails if a request is still open, which shows that a list of read entries sent nothing.
    server.verify();
  });

  it('deletes a notification on the server first', async () => {
    const store = await startWith(notification(1, true), notification(2, true));
    const deleting = store.deleteGameApprovedNotification({ id: 1 });
    // While the request is open the entry is still in the list.
    expect(store.notifications()).toHaveLength(2);
    await answer('DELETE', 'notifications/game-approved/1', {});
    await deleting;
    expect(store.notifications()).toEqual([notification(2, true)]);

    const onError = vi.fn();
    const refused = store.deleteGameApprovedNotification({ id: 2 }, { onError });
    await answer('DELETE', 'notifications/game-approved/2', { message: 'no' }, 500);
    await refused;
    expect(onError).toHaveBeenCalledOnce();
    // Entry 1 is gone and entry 2 stays, because the server refused to delete it.
    expect(store.notifications()).toHaveLength(1);
  });

  it('has no picture where the profile has none, and follows saved changes', async () => {
    const store = start();
    const loading = store.getUserData();
    await answer('GET', 'auth/personal-profile', {
      personal,
      user: { nick: 'Ana', avatar: 'a-large.webp', banner: '', urlIdentifier: null },
    });
    await loading;
    // A picture gets the time as its query, while an empty banner stays empty instead of turning
    // into a bare query.
    expect(store.userData()).toEqual({
      id: 7,
      role: 'USER',
      nick: 'Ana',
      avatar: expect.stringMatching(/^a-large\.webp\?\d+$/),
      banner: '',
      urlIdentifier: null,
    });

    const saved = { avatar: 'b.webp', banner: 'c.webp', urlIdentifier: 'ana' };
    TestBed.inject(UpdateHeaderService).emitData(saved);
    // Saved changes replace the three fields exactly as they were sent, with no time added; id,
    // role and nick remain.
    expect(store.userData()).toEqual({ id: 7, role: 'USER', nick: 'Ana', ...saved });
  });
});
