/*
 * Takes an editor page through the ways in which typed text can get lost: leaving, an expired
 * sign-in, a reload, a page thrown away in the background. The page hands its form to `lookAfter`
 * and calls `restore` while it is built, so opening it again brings the text back. Browser events
 * are dispatched by hand, and the text passes through `sessionStorage` under a name made of the
 * user's id and the path.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { Router, provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideHttpClient } from '@angular/common/http';
import { JwtService } from '@kernel/auth/jwt.service';
import { askBeforeLeaving } from '@kernel/routing/unfinished-work';
import { ToastService } from '@kernel/toasts/toast.service';
import { RecordForm } from './record-form';
import { lookAfter } from './typed-work';

@Component({ selector: 'qg-editor-page', template: '' })
class EditorPage {
  readonly form = new RecordForm({
    text: new FormControl('', { nonNullable: true }),
    date: new FormControl<Date | null>(null),
    cover: new FormControl<File | null>(null),
  });
  /**
   * `lookAfter` injects what it needs, so it has to run while the page is constructed, and
   * `restore` needs both the form and its result.
   */
  readonly typed = lookAfter(this.form);
  readonly isBack = this.typed.restore();
}

@Component({ selector: 'qg-other-page', template: '' })
class OtherPage {}

describe('what is typed on a page', () => {
  // The middle part of a token for user 7, whose text on the editor page is kept as
  // `typed:7:/editor`.
  const payload = btoa(JSON.stringify({ data: { id: 7 } }));

  /** Texts of the toasts. */
  let told: string[];

  // The query is cut off that name, so `/editor` later finds what was typed at `/editor?tab=2`.
  async function open() {
    const harness = await RouterTestingHarness.create();
    const page = await harness.navigateByUrl('/editor?tab=2', EditorPage);
    return { harness, page, router: TestBed.inject(Router) };
  }

  beforeEach(() => {
    // An entry left by an earlier test would be restored into the next editor.
    sessionStorage.clear();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideRouter(
          askBeforeLeaving([
            { path: 'editor', component: EditorPage },
            { path: 'other', component: OtherPage },
            {
              path: 'panel',
              children: askBeforeLeaving([
                { path: 'editor', component: EditorPage },
                { path: 'other', component: OtherPage },
              ]),
            },
          ]),
        ),
      ],
    });
    // The token has to be there before a page opens, because `lookAfter` reads the user's id once,
    // at its start.
    TestBed.inject(JwtService).store(`x.${payload}.x`);
    told = [];
    TestBed.inject(ToastService).toastEvents$.subscribe(({ message }) => told.push(message));
  });
  afterEach(() => TestBed.inject(JwtService).logout());

  it('is left only after a question, unless it is saved', async () => {
    const asked = vi.spyOn(window, 'confirm').mockReturnValue(false);
    const { page, router } = await open();
    page.form.patchValue({ text: 'Half a text' });
    await router.navigateByUrl('/other');
    expect([router.url, asked.mock.calls.length]).toEqual(['/editor?tab=2', 1]);
    // Without `cancelable`, `preventDefault` would have no effect and `defaultPrevented` would
    // stay false.
    const reload = new Event('beforeunload', { cancelable: true });
    window.dispatchEvent(reload);
    expect(reload.defaultPrevented).toBe(true);

    // Settling makes the typed text the stored one, so no changes are left and the number of
    // questions stays at 1.
    page.form.settle(page.form.changes());
    await router.navigateByUrl('/other');
    expect([router.url, asked.mock.calls.length]).toEqual(['/other', 1]);
  });

  it('is asked about once, also when only a view of the page changes', async () => {
    const asked = vi.spyOn(window, 'confirm').mockReturnValue(false);
    const { harness, router } = await open();
    const { form } = await harness.navigateByUrl('/panel/editor', EditorPage);
    form.patchValue({ text: 'Half a text' });
    await router.navigateByUrl('/panel/other');
    expect([router.url, asked.mock.calls.length]).toEqual(['/panel/editor', 1]);
    // Now the panel is left together with the editor in it, and still only one question may be
    // added: 1 becomes 2.
    await router.navigateByUrl('/other');
    expect([router.url, asked.mock.calls.length]).toEqual(['/panel/editor', 2]);
  });

  it.each([
    ['a browser, which loads another page', true],
    ['the launcher, which shows another one first', false],
  ])('is there again after the sign-in has expired in %s, but for files', async (_, isLoading) => {
    const { harness, page } = await open();
    const date = new Date('2026-05-01T10:00:00Z');
    page.form.patchValue({ text: 'Half a text', date, cover: new File(['x'], 'x.png') });
    TestBed.inject(JwtService).logout();
    // A loading browser fires `pagehide`, which writes the text down; the reset then leaves
    // nothing to write on the way out. In the launcher the check before leaving does the writing,
    // since nobody is signed in.
    if (isLoading) {
      window.dispatchEvent(new Event('pagehide'));
      page.form.reset();
    }
    await harness.navigateByUrl('/other', OtherPage);

    TestBed.inject(JwtService).store(`x.${payload}.x`);
    const again = await harness.navigateByUrl('/editor', EditorPage);
    expect(again.form.changes()).toEqual({ text: 'Half a text', date });
    expect(told).toEqual([expect.stringContaining('choose files')]);
    // Restoring has removed the entry and an empty form writes no new one, so the third editor
    // finds nothing.
    again.form.reset();
    await harness.navigateByUrl('/other', OtherPage);
    expect((await harness.navigateByUrl('/editor', EditorPage)).isBack).toBe(false);
  });

  it('outlives a page that is thrown away while another app is used', async () => {
    const { harness, page, router } = await open();
    const turn = (isHidden: boolean) => {
      vi.spyOn(document, 'hidden', 'get').mockReturnValue(isHidden);
      document.dispatchEvent(new Event('visibilitychange'));
      return sessionStorage.length;
    };
    expect(turn(true)).toBe(0);
    page.form.patchValue({ text: 'Half a text' });
    expect([turn(true), turn(false), turn(true)]).toEqual([1, 0, 1]);
    // What is saved meanwhile leads on.
    page.form.settle(page.form.changes());
    expect([page.typed.restore(), sessionStorage.length]).toEqual([false, 0]);
    await harness.navigateByUrl('/other', OtherPage);
    expect([router.url, sessionStorage.length]).toEqual(['/other', 0]);
  });

  it('waits for a record that arrives after the page is shown', () => {
    const { form } = TestBed.runInInjectionContext(() => new EditorPage());
    form.patchValue({ text: 'Half a text' });
    window.dispatchEvent(new Event('pagehide'));
    const typed = TestBed.runInInjectionContext(() => lookAfter(form));
    // `persisted` is false by default; if it were true, the entry would be dropped and `restore`
    // would find nothing.
    window.dispatchEvent(new PageTransitionEvent('pageshow'));
    expect(typed.restore()).toBe(true);
    expect(told).toEqual(['What you had typed is here again.']);
  });

  it('comes back with the long pictures that were there before', async () => {
    const { harness, page } = await open();
    const [one, other] = ['A', 'B'].map(
      (letter) => `<img src="data:,${letter.repeat(2_000_000)}">`,
    );
    page.form.follow({ ...page.form.getRawValue(), text: `${one}<p>Text</p>${other}` });
    // The two pictures, of two million characters each, swap places. The text is written with
    // `kept:0` for `other` and `kept:1` for `one`, and reading has to put each back in its new
    // place.
    page.form.patchValue({ text: `${other}<p>Texts</p>${one}` });
    window.dispatchEvent(new Event('pagehide'));
    vi.spyOn(window, 'confirm').mockReturnValue(true);
    await harness.navigateByUrl('/other', OtherPage);
    const again = await harness.navigateByUrl('/editor', EditorPage);
    expect(again.form.controls.text.value).toBe(`${other}<p>Texts</p>${one}`);
  });

  it('comes back without its pictures when they are too long for the browser', async () => {
    const { harness, page } = await open();
    const picture = `<img src="data:image/png;base64,${'A'.repeat(6_000_000)}">`;
    page.form.patchValue({ text: `<p>Half a text${picture}</p>` });
    // Six million characters are too many to store, so a second attempt leaves the picture out.
    // The reset below keeps the navigation from asking.
    window.dispatchEvent(new Event('pagehide'));
    page.form.reset();
    await harness.navigateByUrl('/other', OtherPage);
    const again = await harness.navigateByUrl('/editor', EditorPage);
    expect(again.form.controls.text.value).toBe('<p>Half a text</p>');
  });
});
