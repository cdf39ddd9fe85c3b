/*
 * Follows a push subscription through sign-out, a new sign-in and removal on the server, with the
 * real services and faked browser parts. The array of held endpoints is the state they share: the
 * fake workers read and clear it, and a new subscription writes to it. The copy in local storage
 * lives apart from it, and the first test depends on the two disagreeing.
 */
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { SwPush } from '@angular/service-worker';
import { HeaderComponent } from '../header/header.component';
import { HttpNotificationsService } from '../notifications/http-notifications.service';
import { WebpushService } from './webpush.service';

describe('web push', () => {
  /** What the service workers of both languages hold. */
  let held: (string | null)[];

  beforeEach(() => {
    held = ['english', null];
    const workers = held.map((_, index) => ({
      pushManager: {
        // Reads the variable at the time of the call, so a test may assign a whole new array and
        // the workers follow.
        getSubscription: async () =>
          held[index] && {
            endpoint: held[index],
            // The comma expression clears the entry and then gives true, as a successful
            // unsubscribe does.
            unsubscribe: async () => ((held[index] = null), true),
          },
      },
    }));
    vi.spyOn(navigator.serviceWorker, 'getRegistrations').mockResolvedValue(
      workers as unknown as ServiceWorkerRegistration[],
    );
    // The entry is written when toJSON is called, which the service does while it stores the
    // subscription.
    const requestSubscription = async () => ({ toJSON: () => ({ endpoint: (held[1] = 'new') }) });
    TestBed.configureTestingModule({
      providers: [
        provideRouter([]),
        provideHttpClientTesting(),
        WebpushService,
        { provide: SwPush, useValue: { isEnabled: true, requestSubscription } },
      ],
    });
  });

  // The stored copy would otherwise make the next test start as if it had subscribed before.
  afterEach(() => localStorage.clear());

  it('ends with the sign-in, and begins anew for whoever signs in next', async () => {
    localStorage.setItem('push_subscription', '{"endpoint":"english"}');
    const push = TestBed.inject(WebpushService);
    // There is a copy and one worker still holds a subscription, so nothing new is asked for.
    expect(await push.requestPermission()).toBeUndefined();

    await TestBed.createComponent(HeaderComponent).whenStable();
    await vi.waitFor(() => expect(held).toEqual([null, null]));
    // The copy is still there but no worker holds anything, which is the case that calls for a new
    // subscription.
    expect(await push.requestPermission()).toEqual({ endpoint: 'new' });
    expect(push.storedPushSubscription).toEqual({ endpoint: 'new' });
  });

  it("is given up in this browser, not in the user's others", async () => {
    const server = TestBed.inject(HttpTestingController);
    // The second one is that of a browser whose user has blocked them in its settings.
    for (const endpoints of ['["english"]', '[]']) {
      const ending = TestBed.inject(HttpNotificationsService).deletePushSubscription();
      // expectOne throws until the request has been sent, so it is tried again; the deletion can't
      // be awaited before it is answered.
      await vi.waitFor(() =>
        server.expectOne(({ params }) => params.get('endpoints') === endpoints).flush({}),
      );
      await ending;
      held = [null, null];
    }
  });
});
