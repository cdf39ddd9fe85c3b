/*
 * Drives the login page through `AccountPage`: a test opens an address, types and presses, answers
 * the requests by hand and then looks at what was stored, toasted, loaded or sent to the launcher.
 * The first tests cover the sign-in by password and the mail for a new password, the nested group
 * the return from a provider. Several run as the launcher through `isDesktop`, where success is a
 * message instead of a page load.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { AccountPage } from '../testing/account-page';
import { LoginComponent } from './login.component';

describe('LoginComponent', () => {
  const route = { path: 'login', component: LoginComponent };
  const credentials = { email: 'ana@example.com', password: 'secret12' };
  // Not a constant, because one test replaces it halfway to load the page a second time.
  let page: AccountPage;

  beforeEach(() => (page = new AccountPage()));
  // A successful sign-in leaves its token in the storage, where the next test would find it.
  afterEach(() => localStorage.clear());

  async function logIn(): Promise<void> {
    await page.type(credentials.email, '#email');
    await page.type(credentials.password, '#password');
    await page.press('Login');
  }

  it('asks for a two-factor code when the account wants one, and goes on where it was sent', async () => {
    await page.open(route, '/login?redirectTo=/en/cli-auth');
    await logIn();
    expect(await page.answer('auth/login', { status: 'pending-2fa' })).toEqual(credentials);
    // Polled, because the code field has to be drawn before it can take the focus.
    await expect.poll(() => document.activeElement?.id).toBe('code');
    await page.enterCode('123456');
    await page.press('Login');
    const reply = { status: 'authorized', access_token: 'token' };
    // The second request repeats the email and password beside the code; a sign-in by password has
    // no token that stands for its first half.
    expect(await page.answer('auth/login', reply)).toEqual({
      ...credentials,
      twoFactorCode: '123456',
    });

    expect(localStorage.getItem('access_token')).toBe('token');
    expect(page.toasts).toEqual(['Success: Loged in']);
    expect(page.loaded).toEqual(['/en/cli-auth']);
  });

  // The line under the form appears in both cases; only the browser adds a toast. The back end's
  // `User not found` has to come out as `Invalid credentials`.
  it.each([
    ['a browser', false, ['Error: Invalid credentials']],
    ['the launcher', true, []],
  ])('says in %s why a login failed, until the next attempt', async (_name, isDesktop, toasts) => {
    await page.open(route, '/login', { isDesktop });
    await logIn();
    await page.answer('auth/login', { message: 'User not found' }, 400);
    expect(page.text).toContain('Invalid credentials');
    expect(page.toasts).toEqual(toasts);

    // This attempt gets no answer, so the old message must go when an attempt starts, not when it
    // ends.
    await page.press('Login');
    expect(page.text).not.toContain('Invalid credentials');
  });

  it('tells the launcher of a sign-in, instead of going on itself', async () => {
    await page.open(route, '/login?redirectTo=/en/cli-auth', { isDesktop: true });
    await logIn();
    await page.answer('auth/login', { status: 'authorized', access_token: 'token' });
    // The launcher's own window takes over from here, so no page may be loaded although the
    // address names one.
    expect(page.sent).toEqual([['login']]);
    expect(page.loaded).toEqual([]);
  });

  it('mails a way to a new password, also from an address with a request of its own', async () => {
    await page.open(route, '/login?redirectTo=/en/cli-auth');
    await page.press('Forgot your password?');
    const email = 'ana+games@quorvel.museum';
    await page.type(email, '#email');
    await page.press('Send email');
    expect(await page.answer('auth/send-password-recovery', {})).toEqual({ email });
    expect(page.toasts).toEqual(['Success: Email sent']);
    // The login form is back, and the address typed for the mail doesn't carry over into it.
    expect(page.find<HTMLInputElement>('#email')!.value).toBe('');
    // A later sign-in can still go on to the page that was asked for.
    expect(page.address).toContain('redirectTo');
  });

  describe('after a sign-in with a provider', () => {
    it('takes the token from the address', async () => {
      await page.open(route, '/login?token=once');
      // Looked at before the request is answered: the token leaves the address bar even if
      // redeeming it fails later.
      expect(page.shownAddress).toBe('/login');
      const sent = await page.answer('auth/login-2fa-oauth', { access_token: 'a.b.c' });
      expect(sent).toEqual({ temporalToken: 'once' });
      expect(localStorage.getItem('access_token')).toBe('a.b.c');
      // Null stands for no requested page.
      expect([page.toasts, page.loaded]).toEqual([['Success: Loged in'], [null]]);
    });

    it.each(['token', '2faToken'])('lets no link bring a %s into the launcher', async (name) => {
      await page.open(route, `/login?${name}=of-a-stranger`, { isDesktop: true });
      TestBed.inject(HttpTestingController).expectNone(() => true);
      // A `2faToken` sends nothing until a code is entered, so the missing request alone would
      // prove little. The email field shows that the page didn't switch to asking for a code
      // either.
      expect(page.find('#email')).not.toBeNull();
    });

    it('goes on where the visitor was sent before', async () => {
      await page.open(route, '/login?redirectTo=/en/upload');
      const google = page.find('[href$="/api/auth/google"]')!;
      // The click still reaches the page's own handlers, but the test doesn't leave for the
      // provider.
      google.addEventListener('click', (click) => click.preventDefault());
      google.click();
      // Leaving for the provider ends the running app. Dropping its services here means that the
      // requested page has to be remembered outside them.
      TestBed.resetTestingModule();

      page = new AccountPage();
      await page.open(route, '/login?token=once');
      await page.answer('auth/login-2fa-oauth', { access_token: 'a.b.c' });
      expect(page.loaded).toEqual(['/en/upload']);
    });

    it('asks for the code until one is right', async () => {
      await page.open(route, '/login?2faToken=half');
      await page.enterCode('111111');
      await page.press('Continue');
      // A refusal without a text counts as a wrong code, while the 429 below has a reason of its
      // own, which is shown as it is.
      await page.answer('auth/login-2fa-oauth', {}, 400);
      expect(page.text).toContain('Invalid 2FA code');
      await page.enterCode('111112');
      await page.press('Continue');
      await page.answer('auth/login-2fa-oauth', { message: 'Try again in 5 minutes' }, 429);
      expect(page.text).toContain('Try again in 5 minutes');

      await page.enterCode('222222');
      await page.press('Continue');
      // The token from the address is still `half` after two failures, so one sign-in can take
      // several codes.
      expect(await page.answer('auth/login-2fa-oauth', { access_token: 'whole' })).toEqual({
        twoFactorCode: '222222',
        temporalToken: 'half',
      });
      expect(localStorage.getItem('access_token')).toBe('whole');
      expect(page.loaded).toEqual([null]);
    });

    it.each(['2faToken', 'token'])('begins anew when the %s has expired', async (name) => {
      await page.open(route, `/login?${name}=old`);
      // A `token` is redeemed as soon as the page opens; a `2faToken` waits for its code first.
      if (name === '2faToken') {
        await page.enterCode('123456');
        await page.press('Continue');
      }
      await page.answer('auth/login-2fa-oauth', { message: 'This sign-in has expired' }, 400);
      expect(page.text).toContain('This sign-in has expired. Please sign in again.');
      expect(page.text).toContain('Google');
      await logIn();
      // The code typed before the expiry must not travel with the new attempt, so the request
      // holds the credentials alone.
      expect(await page.answer('auth/login', { status: 'pending-2fa' })).toEqual(credentials);
    });

    it('hears only the last window that the launcher opened, and only once', async () => {
      await page.open(route, '/login', { isDesktop: true });
      await page.press('Google');
      await page.press('Github');
      expect(page.sent).toEqual([
        ['OAuth', expect.stringMatching('/api/auth/google$')],
        ['OAuth', expect.stringMatching('/api/auth/github$')],
      ]);

      await page.hear('auth-success', 'token');
      await page.hear('auth-success', 'late');
      await page.answer('auth/login-2fa-oauth', { access_token: 'token' });
      expect(localStorage.getItem('access_token')).toBe('token');
      // The first two messages opened the provider windows. Exactly one `login` may follow,
      // although two tokens were announced.
      expect(page.sent.slice(2)).toEqual([['login']]);
    });
  });
});
