import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { environment } from '@kernel/environment/environment';
import { HeaderUpdate, UpdateHeaderService } from '@shell/personal-profile/update-header.service';
import { AccountPage } from '../testing/account-page';
import { UserSettingsComponent } from './user-settings.component';

const route = { path: 'user-settings', component: UserSettingsComponent };
const personal = { id: 1, role: 'USER', email: 'ana@example.com' };
const user = {
  nick: 'Ana',
  avatar: 'ana-large.webp',
  banner: '',
  biography: 'Makes games',
  country: 'ES',
  interests: '["Godot"]',
  twitter: '',
  youtube: '',
  web: '',
  urlIdentifier: null,
  commentsActive: true,
};

describe('UserSettingsComponent', () => {
  let page: AccountPage;

  async function open(address = '/user-settings'): Promise<void> {
    localStorage.setItem('access_token', `.${btoa('{"data":{"hasPassword":true}}')}.`);
    page = new AccountPage();
    await page.open(route, address);
    await page.answer('auth/api-keys', []);
    // What is typed before the profile is there would replace it.
    expect(page.find('#nick')!.closest('form')!.inert).toBe(true);
    await page.answer('auth/personal-profile', { personal, user });
  }

  afterEach(() => localStorage.clear());

  it('opens the tab that the address asks for, and keeps what was typed in the other', async () => {
    await open('/user-settings?options=advanced');
    await vi.waitFor(() => expect(page.text).toContain('ana@example.com'));
    await page.press('Profile');
    await page.type('Anita', '#nick');
    await page.press('Advanced');
    await page.press('Profile');
    expect(page.find<HTMLInputElement>('#nick')?.value).toBe('Anita');
  });

  it("shows nothing of the typed password when the account can't be deleted", async () => {
    await open('/user-settings?options=advanced');
    await vi.waitFor(() => expect(page.text).toContain('Delete account'));
    await page.press('Delete account');
    await vi.waitFor(() => expect(page.find('#deletion-password')).not.toBeNull());
    await page.type('my secret 12', '#deletion-password');
    await page.press('Yes, delete account');
    await page.answer('auth/delete-account?password=my%20secret%2012', {}, 500);
    expect(page.toasts).toHaveLength(1);
    expect(page.toasts[0]).not.toMatch(/secret|http|delete-account/);
  });

  it('sends no other new password before it knows what became of the first', async () => {
    await open('/user-settings?options=advanced');
    const newPassword = await vi.waitFor(() => page.find<HTMLInputElement>('#new-password')!);
    await page.type('my secret 12', '#current-password');
    await page.type('my secret 13', '#new-password');
    await page.type('my secret 13', '#confirm-password');
    await page.press('change password');
    const sent = await page.answer('auth/update-password', {}, 502);
    expect([newPassword.disabled, newPassword.value]).toEqual([true, 'my secret 13']);
    await page.press('change password');
    expect(await page.answer('auth/update-password', {}, 400)).toEqual(sent);
    expect(newPassword.disabled).toBe(false);
  });

  it('saves the whole profile and tells the header', async () => {
    await open();
    const told: HeaderUpdate[] = [];
    TestBed.inject(UpdateHeaderService).subscriber$.subscribe((update) => told.push(update));

    await page.type('Anita', '#nick');
    await page.press('save');
    // Somebody has changed it in another window.
    await page.answer('auth/personal-profile', { personal, user: { ...user, web: 'ana.test' } });
    const network = TestBed.inject(HttpTestingController);
    const saving = await vi.waitFor(() =>
      network.expectOne(`${environment.SERVER}/api/users/update-profile`),
    );
    const sent = Object.fromEntries(saving.request.body as FormData);
    expect(sent).toEqual({
      nick: 'Anita',
      twitter: '',
      web: 'ana.test',
      youtube: '',
      interests: '["Godot"]',
      biography: 'Makes games',
      country: 'ES',
      avatar: 'ana-large.webp',
      banner: '',
    });

    saving.flush({ newAvatar: 'new-large.webp', newBanner: '' });
    await vi.waitFor(() => expect(page.toasts).toEqual(['Success: Profile updated!']));
    expect(told).toEqual([
      {
        avatar: expect.stringMatching(/^new-large\.webp\?/),
        banner: '',
        urlIdentifier: undefined,
      },
    ]);
  });

  it('says which link the profile will not show, and lets it be saved all the same', async () => {
    await open();
    expect(page.find('#nick')!.closest('form')!.inert).toBe(false);
    await page.type('@ana', '#twitter');
    expect(page.text).toContain('This is not a link');
    const save = [...document.querySelectorAll('button')].find(
      (button) => button.textContent.trim() === 'save',
    );
    expect(save?.disabled).toBe(false);
  });

  it('does not save under an address that is taken', async () => {
    await open();
    await page.type('Cool Name', '#url');
    await vi.waitFor(() =>
      page.answer('users/url-identifier-exists?urlIdentifier=cool-name', { alreadyExists: true }),
    );
    expect(page.text).toContain('This URL is not available');
    const save = [...document.querySelectorAll('button')].find(
      (button) => button.textContent.trim() === 'save',
    );
    expect(save?.disabled).toBe(true);
  });
});
