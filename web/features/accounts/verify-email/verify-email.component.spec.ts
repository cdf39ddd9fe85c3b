import { AccountPage } from '../testing/account-page';
import { VerifyEmailComponent } from './verify-email.component';

describe('VerifyEmailComponent', () => {
  it.each([
    [200, 'Success: Email verified correctly', '/verify-email/mailed', 'noindex, nofollow'],
    [400, 'Something went wrong: ', '/404', undefined],
  ])('after the answer %i says "%s" and stands at %s', async (status, toast, address, robots) => {
    const page = new AccountPage();
    const route = { path: 'verify-email/:hash', component: VerifyEmailComponent };
    await page.open(route, '/verify-email/mailed');
    expect(await page.answer('auth/verify-email', {}, status)).toEqual({ hash: 'mailed' });

    expect(page.toasts).toEqual([expect.stringContaining(toast)]);
    expect(page.address).toBe(address);
    expect(document.querySelector<HTMLMetaElement>('meta[name=robots]')?.content).toBe(robots);
  });

  it('tries again when no answer came', async () => {
    const page = new AccountPage();
    const route = { path: 'verify-email/:hash', component: VerifyEmailComponent };
    await page.open(route, '/verify-email/mailed');
    await page.answer('auth/verify-email', {}, 503);
    expect(page.address).toBe('/verify-email/mailed');

    await page.press('Try again');
    await page.answer('auth/verify-email', {});
    expect(page.text).toContain('Email verified');
  });
});
