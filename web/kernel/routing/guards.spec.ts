/*
 * Opens addresses as different visitors and checks where the router ends, with the real guards and
 * only the server, the launcher and the page loader replaced. `open` signs the visitor in,
 * prepares the server's answers, starts at `/home` and follows the link; its result is the final
 * address. Tests that go on from there use the router of the same `TestBed`. Requests are noted in
 * `asked`, so that a test can also tell that none was made.
 */
import { Location } from '@angular/common';
import { HttpClient, HttpErrorResponse, HttpResponse } from '@angular/common/http';
import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Route, Router, provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';
import { environment } from '@kernel/environment/environment';
import { of, throwError } from 'rxjs';
import { desktopGuard, desktopMatchGuard } from './desktop.guards';
import {
  eventManagerGuard,
  eventManagerMatchGuard,
  jamManagerGuard,
  jamManagerMatchGuard,
} from './manager.guards';
import { PageLoader } from './page-loader';
import { roleGuard, roleMatchGuard } from './role.guards';
import { RETURN_AFTER_LOGIN, authGuard, noAuthGuard } from './sign-in.guards';

@Component({ template: '' })
class Page {}

const page = (path: string, guards: Partial<Route> = {}): Route => ({
  path,
  component: Page,
  ...guards,
});
/**
 * `authGuard` stands in both places: it is asked while routes are matched and again before the
 * page opens.
 */
const signedIn = { canActivate: [authGuard], canMatch: [authGuard] };

/**
 * The order matters: what a match guard declines falls through to the wildcard at the end and so
 * becomes `/404`.
 */
const routes = [
  page('home'),
  page('login', { canActivate: [noAuthGuard] }),
  page('settings', signedIn),
  page('cli-auth', { ...signedIn, data: RETURN_AFTER_LOGIN }),
  page('library', { canActivate: [desktopGuard], canMatch: [desktopMatchGuard] }),
  page('staff', {
    data: { role: ['MODERATOR', 'ADMIN'] },
    canActivate: [authGuard, roleGuard],
    canMatch: [roleMatchGuard],
  }),
  page('staff/news', {
    data: { role: ['MODERATOR', 'ADMIN'] },
    canActivate: [authGuard, roleGuard],
    canMatch: [roleMatchGuard],
  }),
  page('jams/:url'),
  page('jams/:url/edit', {
    canActivate: [authGuard, jamManagerGuard],
    canMatch: [jamManagerMatchGuard],
  }),
  page('events/:url'),
  page('events/:url/edit', {
    canActivate: [authGuard, eventManagerGuard],
    canMatch: [eventManagerMatchGuard],
  }),
  page('404'),
  { path: '**', redirectTo: '/404' },
];

/**
 * Without a `role` a visitor is signed out.
 */
interface Visitor {
  readonly role?: string;
  /** The jam or event that this visitor hosts. */
  readonly hosts?: string;
  readonly launcher?: boolean;
}

const nobody: Visitor = {};
const player: Visitor = { role: 'USER' };
/**
 * Has a role of its own, but not one that the staff pages list.
 */
const founder: Visitor = { role: 'FOUNDER' };
/**
 * The space makes sure that the name is encoded exactly once on its way from the address to the
 * request.
 */
const host: Visitor = { role: 'USER', hosts: 'game off' };
const moderator: Visitor = { role: 'MODERATOR' };
const launcher: Visitor = { launcher: true };

describe('guards', () => {
  let asked: string[];
  const [loadHome, reload] = [vi.fn(), vi.fn()];

  /** Where a visitor ends who follows a link from the home page. */
  async function open(visitor: Visitor, address: string, isLineBroken = false): Promise<string> {
    // Visitors without a role get no token, which goes for the one in the launcher too.
    if (visitor.role) localStorage.setItem('access_token', 'token');
    const { role, hosts, launcher = false } = visitor;
    // Answers by path. The jam `fun` exists but is hosted by somebody else, and `lost` is missing
    // on purpose. For the host the last two keys contain `game%20off`; for visitors who host
    // nothing they have an empty segment, which no guard asks for.
    const answers: Record<string, object> = {
      '/api/auth/personal-data': { userData: { role } },
      '/api/jams/fun/personal-data-about-jam': { isCreator: false, isHost: false, role },
      '/api/events/fun/personal-data-about-event': { isHost: false, role },
      [`/api/jams/${encodeURIComponent(hosts ?? '')}/personal-data-about-jam`]: { isHost: true },
      [`/api/events/${encodeURIComponent(hosts ?? '')}/personal-data-about-event`]: {
        isHost: true,
      },
    };
    TestBed.configureTestingModule({
      providers: [
        provideRouter(routes),
        { provide: PageLoader, useValue: { loadHome, reload } },
        { provide: DesktopEnvironmentService, useValue: { isDesktop: launcher } },
        provideHttpClient(
          withInterceptors([
            ({ url }) => {
              const path = url.replace(environment.SERVER, '');
              asked.push(path);
              const body = answers[path];
              // A path without an answer fails: with 404 the server has said no, with 0 the line
              // is broken. The guards treat the two differently.
              return body
                ? of(new HttpResponse({ body }))
                : throwError(() => new HttpErrorResponse({ status: isLineBroken ? 0 : 404, url }));
            },
          ]),
        ),
      ],
    });
    // Starting at home gives the history an entry to which a test can go back.
    const harness = await RouterTestingHarness.create('/home');
    // A guard that sends the visitor elsewhere ends this navigation early.
    await harness.navigateByUrl(address).catch(() => undefined);
    // Guards don't wait for the navigation that they start, so the address is final only once all
    // is stable.
    await harness.fixture.whenStable();
    return TestBed.inject(Router).url;
  }

  beforeEach(() => (asked = []));
  // A token left behind would sign in the visitor of the next test.
  afterEach(() => localStorage.clear());

  // Each row has a name, the visitor, the address opened and the address reached. In the row of
  // `/cli-auth` the whole address becomes one parameter, so its `%26` turns into `%2526` and the
  // code survives the way back. A jam that exists sends a player to its page, while `lost` is
  // refused, doesn't match and ends at `/404`.
  it.each<[string, Visitor, string, string]>([
    ['a visitor', nobody, '/settings', '/login'],
    ['a visitor', nobody, '/cli-auth?code=a%26b', '/login?redirectTo=%2Fcli-auth%3Fcode%3Da%2526b'],
    ['a visitor', nobody, '/staff', '/login'],
    ['a visitor', nobody, '/jams/fun/edit', '/login'],
    ['a visitor', nobody, '/library', '/404'],
    ['a visitor in the launcher', launcher, '/library', '/library'],
    ['a player', player, '/settings', '/settings'],
    ['a player', player, '/staff', '/home'],
    ['a founder', founder, '/staff', '/home'],
    ['a moderator', moderator, '/staff', '/staff'],
    ['a player', player, '/jams/fun/edit', '/jams/fun'],
    ['a player', player, '/events/fun/edit', '/events/fun'],
    ['a moderator', moderator, '/jams/fun/edit', '/jams/fun/edit'],
    ['a moderator', moderator, '/events/fun/edit', '/events/fun/edit'],
    ['the host', host, '/jams/game%20off/edit', '/jams/game%20off/edit'],
    ['the host', host, '/events/game%20off/edit', '/events/game%20off/edit'],
    ['a player', player, '/jams/lost/edit', '/404'],
  ])('%s (%o) who opens %s ends at %s', async (_name, visitor, address, end) => {
    expect(await open(visitor, address)).toBe(end);
    // Signed-out visitors are turned away without asking the server.
    if (!visitor.role) expect(asked).toEqual([]);
  });

  it('loads the home page anew for a player who still finds a link to the login', async () => {
    await open(player, '/settings');
    const router = TestBed.inject(Router);
    // As an address that the browser has gone to itself.
    await router.navigateByUrl('/login', { replaceUrl: true });
    // The promise above belongs to the navigation that was cut short, so the address is polled
    // until the next one has ended.
    await expect.poll(() => router.url).toBe('/home');
    expect(loadHome).not.toHaveBeenCalled();
    // Without `replaceUrl` this counts as a click on a link: home is loaded anew, and with a
    // `redirectTo` the page is reloaded.
    await router.navigateByUrl('/login');
    expect(loadHome).toHaveBeenCalledOnce();
    await router.navigateByUrl('/login?redirectTo=/settings');
    expect(reload).toHaveBeenCalledOnce();
  });

  // The same kind of address ends at `/404` when the server refuses. Here the status is 0, which
  // is no refusal, so `manages` lets the visitor in.
  it.each([
    ['/jams/lost/edit', '/jams/lost/edit'],
    ['/events/lost/edit', '/events/lost/edit'],
  ])('lets a host whose line breaks open %s, for another try there', async (address, end) => {
    expect(await open(player, address, true)).toBe(end);
  });

  it('leaves the way back open after an address that the browser has gone to itself', async () => {
    await open(nobody, '/jams/fun');
    const router = TestBed.inject(Router);
    // Without this listener the router would not follow `back()`.
    router.setUpLocationChangeListener();
    // The login must take the place of `/jams/fun` in the history, so that one step back leads
    // home. As an entry of its own it would lead back to `/jams/fun`.
    await router.navigateByUrl('/settings', { replaceUrl: true });
    await expect.poll(() => router.url).toBe('/login');
    TestBed.inject(Location).back();
    await expect.poll(() => router.url).toBe('/home');
  });

  it('leaves staff in their panel when the line breaks, and lets nobody else in', async () => {
    expect(await open(moderator, '/staff')).toBe('/staff');
    // Replaced only after the first visit, which needs a real answer to let the moderator in.
    const network = vi.spyOn(TestBed.inject(HttpClient), 'get');
    const router = TestBed.inject(Router);
    network.mockReturnValue(throwError(() => new HttpErrorResponse({ status: 0 })));
    // Goes from one staff page to another, which must work although the role can't be asked for
    // now.
    await router.navigateByUrl('/staff/news');
    expect(router.url).toBe('/staff/news');
    await router.navigateByUrl('/home');
    // Coming from outside the panel, the same failure keeps the route from matching.
    await router.navigateByUrl('/staff');
    expect(router.url).toBe('/404');
  });
});
