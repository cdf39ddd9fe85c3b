/*
 * Tests sign-in and registration through the real store, reducers and effects, with the HTTP
 * testing backend in place of the server. Actions go in, and the auth state is read back after
 * each step through one subscription. A second group checks how JwtService decodes a token, using
 * a payload that plain Base64 and its URL variant write differently.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { environment } from '@kernel/environment/environment';
import { provideEffects } from '@ngrx/effects';
import { Action, Store, provideStore } from '@ngrx/store';
import { loginAction, registerAction } from './auth.actions';
import { AuthEffects } from './auth.effects';
import { AuthState, authReducers, selectAuth } from './auth.reducer';
import { JwtService } from './jwt.service';

const LOGIN = `${environment.SERVER}/api/auth/login`;
const REGISTER = `${environment.SERVER}/api/auth/register`;
const refused = { status: 400, statusText: 'Bad Request' };

describe('sign-in', () => {
  let store: Store;
  let network: HttpTestingController;
  let state: AuthState;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideStore(authReducers),
        provideEffects(AuthEffects),
      ],
    });
    store = TestBed.inject(Store);
    network = TestBed.inject(HttpTestingController);
    // The store emits its current value at once and each later one synchronously, so state is up
    // to date right after a dispatch or a flush.
    store.select(selectAuth).subscribe((next) => (state = next));
  });
  // Signing in leaves a token in localStorage, which would otherwise make the next test start
  // signed in.
  afterEach(() => localStorage.clear());

  const login = loginAction({ email: 'ana@quorvel.example', password: 'secret12' });
  const register = registerAction({ email: 'ana@quorvel.example', nick: 'Ana', password: 'x' });

  // Dispatches the action, checks the state while the request is open, then answers it. The exact
  // match on { isLoading: true } also requires that no user or error message from an earlier
  // attempt is left. Without options the reply counts as a 200.
  function attempt(action: Action, url: string, reply: object, options = {}): void {
    store.dispatch(action);
    expect(state).toEqual({ isLoading: true });
    network.expectOne(url).flush(reply, options);
  }

  // Each row gives a name, the action, its URL, the reply, the reply's options and the state
  // expected at the end.
  it.each<[string, Action, string, object, object, AuthState]>([
    [
      'signs in',
      login,
      LOGIN,
      { status: 'authorized', access_token: 't' },
      {},
      { isLoading: false, user: { status: 'authorized', access_token: 't' } },
    ],
    ['waits for a code', login, LOGIN, { status: 'pending-2fa' }, {}, { isLoading: false }],
    [
      'tells why a login failed',
      login,
      LOGIN,
      { message: 'Wrong password' },
      refused,
      { isLoading: false, errorMessage: 'Wrong password' },
    ],
    ['registers', register, REGISTER, {}, {}, { isLoading: false }],
    [
      'tells why a registration failed',
      register,
      REGISTER,
      { message: 'Taken' },
      refused,
      { isLoading: false, errorMessage: 'Taken' },
    ],
  ])('%s', (_name, action, url, reply, options, expected) => {
    attempt(action, url, reply, options);
    expect(state).toEqual(expected);
  });

  // Both attempts share one store. The second proves that an error didn't end the effect's stream,
  // and its loading check proves that 'Wrong password' was cleared.
  it('forgets the last failure and goes on serving', () => {
    attempt(login, LOGIN, { message: 'Wrong password' }, refused);
    attempt(login, LOGIN, { status: 'authorized', access_token: 't' });
    expect(TestBed.inject(JwtService).webToken).toBe('t');
  });

  // Simulates the timeout only if the request set one. Without a limit nothing ends the request,
  // isLoading stays true and the expectation fails.
  it('gives up a login that the server never answers', () => {
    store.dispatch(login);
    const waiting = network.expectOne(LOGIN);
    // Only a limit of its own ends it.
    if (waiting.request.timeout) waiting.error(new ProgressEvent('timeout'));
    expect(state).toMatchObject({ isLoading: false });
  });
});

describe('JwtService', () => {
  afterEach(() => localStorage.clear());

  it('reads the payload of the token', () => {
    TestBed.configureTestingModule({ providers: [provideHttpClient()] });
    const jwt = TestBed.inject(JwtService);
    expect([jwt.loggedIn, jwt.tokenData]).toEqual([false, undefined]);

    // The accented letters take more than one byte in UTF-8, so a decoder that treats each byte as
    // a character would garble the nick.
    const data = { id: 7, hasPassword: true, has2fa: false, nick: 'Íñigo ÿ?>' };
    // btoa accepts characters up to code 255, so the JSON is encoded to bytes first and each byte
    // becomes one character.
    const bytes = new TextEncoder().encode(JSON.stringify({ data }));
    const payload = btoa(String.fromCharCode(...bytes));
    // Guards the test data: without a + or / the payload would look the same in both alphabets and
    // the replacements below would prove nothing.
    expect(payload).toMatch(/[+/]/);
    const base64url = payload.replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '');
    // Only the middle part is real; reading the payload must not depend on the other two.
    jwt.store(`head.${base64url}.signature`);
    expect(jwt.tokenData).toEqual({ data });
  });
});
