/*
 * Drives the register page through AccountPage as a user would: typing, pressing buttons and
 * answering requests. The tests follow the form from its validation over the request to the login
 * page, in a browser and in the launcher. The last ones use the real LoginComponent to show that
 * it picks up a sign-in begun here.
 */
import { AccountPage } from '../testing/account-page';
import { LoginComponent } from '../login/login.component';
import { RegisterComponent } from './register.component';

describe('RegisterComponent', () => {
  const route = { path: 'register', component: RegisterComponent };
  let page: AccountPage;

  beforeEach(() => (page = new AccountPage()));
  // Keeps what one test stores from reaching the next.
  afterEach(() => localStorage.clear());

  // Found as the button in the form that has no type attribute.
  const submitButton = () => page.find<HTMLButtonElement>('form button:not([type])')!;

  // Leaves the form valid when called without arguments. The last press ticks the captcha's plain
  // box, so pressing it once more unticks it.
  async function fillIn(pass = 'secret12', confirmPass = pass): Promise<void> {
    await page.type('ana@example.com', '#email');
    await page.type('Ana', '#nick');
    await page.type(pass, '#pass');
    await page.type(confirmPass, '#confirmPass');
    await page.press("I'm not a robot");
  }

  // One row for each rule: 7 characters where 8 are needed, two valid passwords that differ, and
  // an empty confirmation, which asks for a value instead of reporting a mismatch.
  it.each([
    ['secret1', 'secret1', 'Password should be 8 characters min'],
    ['secret12', 'secret21', 'Passwords must match'],
    ['secret12', '', 'You must enter a value'],
  ])('refuses the passwords "%s" and "%s"', async (pass, confirmPass, error) => {
    await page.open(route, '/register');
    await fillIn(pass, confirmPass);
    expect(page.text).toContain(error);
    expect(submitButton().disabled).toBe(true);
  });

  it('makes an account only for people, and leads them to the login page', async () => {
    await page.open(route, '/register?redirectTo=/en/upload');
    await fillIn();
    // Unticks the box, so the captcha's answer is null again and the form invalid.
    await page.press("I'm not a robot");
    expect(submitButton().disabled).toBe(true);

    await page.press("I'm not a robot");
    await page.press('Sign up');
    // Neither the repeated password nor the captcha's answer is part of the request.
    expect(await page.answer('auth/register', {})).toEqual({
      email: 'ana@example.com',
      nick: 'Ana',
      password: 'secret12',
    });
    expect(page.toasts).toEqual(['Success: Signed up, now you can log in']);
    // The requested page comes along, encoded, so that the login page can lead there.
    expect(page.address).toBe('/login?redirectTo=%2Fen%2Fupload');
  });

  it('refuses the nicks that the server refuses, at their field', async () => {
    await page.open(route, '/register');
    await fillIn();
    // Three spaces are not empty, so they need a rule beyond `required`; 31 characters are one
    // more than allowed.
    for (const [nick, error] of [
      ['   ', 'You must enter a value'],
      ['x'.repeat(31), 'At most 30 characters'],
    ]) {
      await page.type(nick!, '#nick');
      expect(page.text).toContain(error);
      expect(submitButton().disabled).toBe(true);
    }
  });

  // The reason stands on the page in both cases; only a browser gets a toast as well.
  it.each([
    ['a browser', false, ['Error: This email is already registered']],
    ['the launcher', true, []],
  ])('says in %s why no account was made', async (_name, isDesktop, toasts) => {
    await page.open(route, '/register', { isDesktop });
    await fillIn();
    await page.press('Sign up');
    await page.answer('auth/register', { message: 'This email is already registered' }, 400);
    expect(page.text).toContain('This email is already registered');
    expect(page.toasts).toEqual(toasts);
    // The values are still valid, so the user can try again at once.
    expect(submitButton().disabled).toBe(false);
  });

  // After a success no "register" message is sent, so the window keeps its size. When a code is
  // still needed that message is sent, and the token stays out of the address.
  it.each([
    ['auth-success', '/login-desktop?token=t', ['OAuth', 'login']],
    ['auth-pending', '/login-desktop', ['OAuth', 'register']],
  ] as const)(
    'leaves the end of a provider sign-in to the login page: %s',
    async (reply, address, sent) => {
      const login = { path: 'login-desktop', component: LoginComponent };
      await page.open({ path: '', children: [route, login] }, '/register', { isDesktop: true });
      await page.press('Discord');
      await page.hear(reply, 't');
      expect(page.address).toBe(address);
      // A pending sign-in stops at the field for the code, while a token from the provider makes
      // the login page send a request of its own.
      if (reply === 'auth-pending')
        await vi.waitFor(() => expect(page.find('#code')).not.toBeNull());
      else await page.answer('auth/login-2fa-oauth', { access_token: 'a.b.c' });
      expect(page.sent.map(([name]) => name)).toEqual(sent);
    },
  );
});
