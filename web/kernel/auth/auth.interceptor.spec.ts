import { HTTP_INTERCEPTORS, HttpClient, provideHttpClient } from '@angular/common/http';
import { withInterceptorsFromDi } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';
import { IpcService } from '@kernel/desktop/ipc.service';
import { environment } from '@kernel/environment/environment';
import { AuthInterceptor } from './auth.interceptor';
import { JwtService } from './jwt.service';

describe('AuthInterceptor', () => {
  const API = `${environment.SERVER}/api/games`;
  // Provided by reference, so a test changes the platform by setting the flag, and does so before
  // setUp.
  const desktop = { isDesktop: false };
  const ipc = { send: vi.fn() };

  // Called inside each test rather than in beforeEach, so that a test can first prepare
  // localStorage and the desktop flag.
  function setUp() {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(withInterceptorsFromDi()),
        provideHttpClientTesting(),
        { provide: HTTP_INTERCEPTORS, useClass: AuthInterceptor, multi: true },
        { provide: DesktopEnvironmentService, useValue: desktop },
        { provide: IpcService, useValue: ipc },
      ],
    });
    // The token is a multi provider and so resolves to an array, here with one element. It is the
    // same instance that HttpClient uses, which is why spying on its goHome takes effect. The stub
    // also keeps the test page from being navigated away.
    const [interceptor] = TestBed.inject(HTTP_INTERCEPTORS) as AuthInterceptor[];
    return {
      http: TestBed.inject(HttpClient),
      network: TestBed.inject(HttpTestingController),
      jwt: TestBed.inject(JwtService),
      goHome: vi.spyOn(interceptor as AuthInterceptor, 'goHome').mockReturnValue(),
      navigate: vi.spyOn(TestBed.inject(Router), 'navigate').mockResolvedValue(true),
    };
  }

  // Runs before setUp creates JwtService, so every test starts signed in with the token 'old'.
  beforeEach(() => localStorage.setItem('access_token', 'old'));
  afterEach(() => {
    localStorage.clear();
    desktop.isDesktop = false;
    // Forgets the recorded calls of ipc.send, which outlives the single test.
    vi.clearAllMocks();
  });

  // The last two rows rule out loose matching of the address: one has all of SERVER as its prefix
  // but continues with a 0, so its origin differs, and the other carries the API address in its
  // query. A null header means that none was set.
  it.each([
    ['the back end', API, 'Bearer old'],
    ['the bucket', `${environment.BUCKET_ENDPOINT}/games/1.webp`, null],
    ['an origin that only begins alike', `${environment.SERVER}0/api/games`, null],
    ['an address that mentions the back end', `https://host.example/?from=${API}`, null],
  ])('shows the token to nobody but the back end: %s', (_name, url, header) => {
    const { http, network } = setUp();
    http.get(url).subscribe();
    expect(network.expectOne(url).request.headers.get('Authorization')).toBe(header);
  });

  // The rows give the reply's body and the token expected afterwards. A token counts as renewed
  // when the back end sends a non-empty one; the same field from another origin leaves 'old' in
  // place.
  it.each([
    ['takes a renewed token', API, { access_token: 'new' }, 'new'],
    ['keeps its token when an empty one comes', API, { access_token: '' }, 'old'],
    ['takes no token from others', 'https://host.example/', { access_token: 'new' }, 'old'],
  ])('%s', (_name, url, reply, token) => {
    const { http, network, jwt } = setUp();
    http.get(url).subscribe();
    network.expectOne(url).flush(reply);
    expect(jwt.webToken).toBe(token);
  });

  // Signing out clears both the token and the stored 'auth' entry, yet the error still has to
  // reach the subscriber, so that a caller waiting for the reply can finish.
  it('signs out after a 401, and still tells the caller', () => {
    localStorage.setItem('auth', '{}');
    const { http, network, jwt, goHome } = setUp();
    const outcome = { next: vi.fn(), error: vi.fn() };
    http.get(API).subscribe(outcome);
    network.expectOne(API).flush({}, { status: 401, statusText: 'Unauthorized' });

    expect(outcome.next).not.toHaveBeenCalled();
    expect(outcome.error).toHaveBeenCalledWith(expect.objectContaining({ status: 401 }));
    expect([jwt.loggedIn, localStorage.getItem('auth')]).toEqual([false, null]);
    expect(goHome).toHaveBeenCalledOnce();
    expect(ipc.send).not.toHaveBeenCalled();
  });

  // In the desktop case the router and an IPC message take the place of goHome.
  it('leads back to the login window in the launcher', () => {
    desktop.isDesktop = true;
    const { http, network, goHome, navigate } = setUp();
    // The empty handler matters: without one, RxJS would rethrow the error asynchronously and fail
    // the run.
    http.get(API).subscribe({ error: () => undefined });
    network.expectOne(API).flush({}, { status: 401, statusText: 'Unauthorized' });
    // Comparing the whole call list checks the count as well as the arguments: one call, with one
    // argument, which is the array of route commands.
    expect(navigate.mock.calls).toEqual([[['/login-desktop']]]);
    expect(ipc.send.mock.calls).toEqual([['logout']]);
    expect(goHome).not.toHaveBeenCalled();
  });

  // Signing out takes both conditions together, the back end's address and the status 401; each
  // row meets just one of them.
  it.each([
    ['another failure of the back end', API, 403],
    ['a 401 of somebody else', 'https://host.example/', 401],
  ])('stays signed in after %s', (_name, url, status) => {
    const { http, network, jwt } = setUp();
    http.get(url).subscribe({ error: () => undefined });
    network.expectOne(url).flush({}, { status, statusText: 'no' });
    expect(jwt.loggedIn).toBe(true);
  });
});
