/*
 * Runs the recovery page behind its route, with every request answered by hand. The page is opened
 * in `beforeEach`, but its hash check is left pending, so each test begins by answering it: with a
 * success to go on to the form, or with a refusal.
 */
import { AccountPage } from '../testing/account-page';
import { PasswordRecoveryComponent } from './password-recovery.component';

describe('PasswordRecoveryComponent', () => {
  const route = { path: 'password-recovery/:hash', component: PasswordRecoveryComponent };
  let page: AccountPage;

  beforeEach(async () => {
    page = new AccountPage();
    await page.open(route, '/password-recovery/mailed');
  });

  it('sets a new password, at the second attempt if the first fails', async () => {
    expect(await page.answer('auth/verify-password-hash', {})).toEqual({ hash: 'mailed' });
    // The eye button carries type="button", so the one without a type is the submit button.
    const button = page.find<HTMLButtonElement>('form button:not([type])')!;
    // Seven characters, one below the minimum; 'secret12' then has exactly eight.
    await page.type('secret1', '#pass');
    expect(page.text).toContain('Password should be 8 characters min');
    expect(button.disabled).toBe(true);

    await page.type('secret12', '#pass');
    await page.press('Reset password');
    await page.answer('auth/reset-password', {}, 500);
    expect(page.toasts).toEqual([expect.stringContaining('Something went wrong: ')]);

    // Nothing is typed again: the form must have kept the password after the failure.
    await page.press('Reset password');
    expect(await page.answer('auth/reset-password', {})).toEqual({
      hash: 'mailed',
      password: 'secret12',
    });
    expect(page.toasts[1]).toBe('Success: Password changed correctly');
    expect(page.address).toBe('/login');
  });

  it('leads whoever is signed in to the login too, without the old session', async () => {
    // Set after the page has opened, yet it counts, since the sign-in is looked at only once the
    // reset has succeeded.
    localStorage.setItem('access_token', 'ended');
    await page.answer('auth/verify-password-hash', {});
    await page.type('secret12', '#pass');
    await page.press('Reset password');
    await page.answer('auth/reset-password', {});
    expect(localStorage.getItem('access_token')).toBeNull();
    expect(page.loaded).toEqual(['/login']);
  });

  it('leads away from a link that is no longer valid', async () => {
    await page.answer('auth/verify-password-hash', {}, 400);
    expect(page.address).toBe('/404');
  });
});
