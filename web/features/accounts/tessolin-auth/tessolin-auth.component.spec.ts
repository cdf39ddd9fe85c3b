import { AccountPage } from '../testing/account-page';
import { TessolinAuthComponent } from './tessolin-auth.component';

describe('TessolinAuthComponent', () => {
  const route = { path: 'cli-auth', component: TessolinAuthComponent };
  let page: AccountPage;
  beforeEach(() => (page = new AccountPage()));

  it('lets the tool in once the user agrees, also after a failure', async () => {
    await page.open(route, '/cli-auth?code=abc');
    await page.answer('auth/cli-poll?pollToken=abc', { status: 'pending' });
    await page.press('Authorize');
    await page.answer('auth/authorize-cli', {}, 500);
    expect(page.toasts).toHaveLength(1);

    await page.press('Authorize');
    expect(await page.answer('auth/authorize-cli', {})).toEqual({ pollToken: 'abc' });
    expect(page.text).toContain('This request has been authorized correctly');
  });

  it.each([
    ['no token', '/cli-auth', undefined],
    ['an unknown token', '/cli-auth?code=abc', 'null'],
  ])('is not found with %s', async (_name, address, status) => {
    await page.open(route, address);
    if (status) await page.answer('auth/cli-poll?pollToken=abc', { status });
    await vi.waitFor(() => expect(page.address).toBe('/404'));
  });

  it('tells that a request has expired', async () => {
    await page.open(route, '/cli-auth?code=abc');
    await page.answer('auth/cli-poll?pollToken=abc', { status: 'expired' });
    expect(page.text).toContain('This request has expired');
    expect(page.text).not.toContain('Authorize');
  });
});
