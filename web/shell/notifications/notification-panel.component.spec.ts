/*
 * Tests the notification panel with its real template: what text a card shows, how high it may
 * grow and where a press leads. Each test renders a single notification through show, then reads
 * the card's DOM or clicks parts of it. The last group adds a route, to count how often the open
 * page is built.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { RouteReuseStrategy, Router, type Routes, provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import type { Notification } from '@kernel/records/notification';
import { CustomRouteReuseStrategy } from '@kernel/routing/custom-route-reuse.strategy';
import { NotificationPanelComponent } from './notification-panel.component';

describe('NotificationPanelComponent', () => {
  const common = { id: 1, isRead: false, date: '2026-01-01' };
  // The length is that of the whole HTML, tags included: the bold Hi and the space after it take
  // 10 characters, so 80 leaves 70 for the x's.
  const commented = (length: number): Notification => ({
    ...common,
    type: 'gameComment',
    gameId: 1,
    fromUserData: { name: 'Ana', avatar: 'ana-large.webp' },
    comment: { body: `<b>Hi</b> ${'x'.repeat(length - '<b>Hi</b> '.length)}` },
  });

  async function show(notification: Notification, routes: Routes = []) {
    TestBed.configureTestingModule({
      providers: [
        provideRouter(routes),
        { provide: RouteReuseStrategy, useClass: CustomRouteReuseStrategy },
      ],
    });
    const fixture = TestBed.createComponent(NotificationPanelComponent);
    // This input and the next are required, so reading them before they are set would throw.
    fixture.componentRef.setInput('notifications', [notification]);
    fixture.componentRef.setInput('isSubscribed', false);
    await fixture.whenStable();
    const card = fixture.nativeElement.querySelector('article') as HTMLElement;
    return { panel: fixture.componentInstance, card, text: card.querySelector('.text')! };
  }

  // At 81 characters the first 79 are kept, 10 of them for the bold Hi and its space, which leaves
  // 69 x's before the ellipsis. In the last case the picture's data alone goes past the limit, so
  // the tags are dropped and only the words stay.
  it.each<[string, Notification, string]>([
    [
      'a reason as it was typed',
      { ...common, type: 'userStrike', reason: 'Use <b> & <i>' },
      'reason: Use <b> & <i>',
    ],
    ['a comment of 80 characters whole', commented(80), `Hi ${'x'.repeat(70)}`],
    ['a longer comment cut', commented(81), `Hi ${'x'.repeat(69)}…`],
    [
      'the words behind a picture',
      {
        ...commented(80),
        comment: { body: `<p><img src="data:${'x'.repeat(80)}"></p><p><u>H</u>i</p>` },
      } as Notification,
      'Hi',
    ],
  ])('shows %s', async (_, notification, text) => {
    expect((await show(notification)).text.textContent).toBe(text);
  });

  it('leaves room for other cards, however high a comment is', async () => {
    const comment = { body: '<img height="9999">' };
    const { card } = await show({ ...commented(80), comment } as Notification);
    expect(card.offsetHeight).toBeLessThan(500);
  });

  it('deletes the card of an uploaded game without following it', async () => {
    const { panel, card } = await show({ ...common, type: 'gameUploaded', fromUserName: 'Ana' });
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
    const deleted = vi.fn();
    panel.deleted.subscribe(deleted);

    // The button lies within the card, so its click must not bubble up to the card's own handler.
    card.querySelector<HTMLElement>('.delete')!.click();
    expect(deleted).toHaveBeenCalledOnce();
    expect(navigate).not.toHaveBeenCalled();

    // The card itself still leads on, so the missing navigation before was due to the button.
    card.click();
    expect(navigate).toHaveBeenCalledWith('/moderation/pending-games');
  });

  it('leaves the links of a comment to the browser', async () => {
    const comment = { body: '<a href="#rules">Rules</a>' };
    const { card } = await show({ ...commented(80), comment } as Notification);
    // Without cancelable, defaultPrevented would stay false whatever a handler did, and the check
    // below could not fail.
    const click = new MouseEvent('click', { bubbles: true, cancelable: true });
    card.querySelector('.text a')!.dispatchEvent(click);
    expect(click.defaultPrevented).toBe(false);
  });

  it.each<[string, string, Notification]>([
    [
      'a',
      'jams/kite-jam',
      { ...common, type: 'jamFinished', jamId: 'kite-jam', jamName: 'Kite Jam', jamIcon: 'a.webp' },
    ],
    [
      '.text',
      'jams/kite-jam',
      { ...common, type: 'jamFinished', jamId: 'kite-jam', jamName: 'Kite Jam', jamIcon: 'a.webp' },
    ],
    ['a', 'moderation/pending-games', { ...common, type: 'gameUploaded', fromUserName: 'Ana' }],
    ['img', 'moderation/pending-games', { ...common, type: 'gameUploaded', fromUserName: 'Ana' }],
  ])('shows the open page anew when the "%s" of news about "%s" is pressed', async (...news) => {
    const [pressed, path, notification] = news;
    const drawn = vi.fn();
    @Component({ template: '' })
    class Page {
      constructor() {
        drawn();
      }
    }
    const { card } = await show(notification, [{ path, component: Page }]);
    // The page is opened first, so that the press leads to the address already shown.
    const pages = await RouterTestingHarness.create(`/${path}`);
    card.querySelector<HTMLElement>(pressed)!.click();
    await pages.fixture.whenStable();
    // One for the first visit and one for the reload; by default the router ignores a link to the
    // current address, and the count would stay at 1.
    expect(drawn).toHaveBeenCalledTimes(2);
  });
});
