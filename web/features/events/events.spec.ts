/*
 * Drives the pages of events through a router and the HTTP service, with the backend's replies
 * given by hand. The helper opens an address and hands back the driver; a test then answers
 * requests, fills fields and presses buttons, and reads the text, the address, the toasts or the
 * body that was sent. The order of the answers is part of what is tested: a save, for one, reads
 * the event, writes the changes and reads it again, all at the same address. The two records below
 * are shared, so tests spread them into new objects instead of changing them.
 */
import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { HttpEventsService } from '@backend/events/http-events.service';
import { Pages } from '@backend/testing/pages';
import { pictureFile } from '@backend/testing/pictures';
import { EventsService } from '@kernel/ports/events.service';
import { EditEventComponent } from './editor/edit-event.component';
import { EventDetailsComponent } from './event-page/event-details.component';
import { EventsComponent } from './list/events.component';
import { EventModerationComponent } from './moderation/event-moderation.component';

/**
 * The id and the address word differ on purpose: pages are opened by "expo", while saves and
 * removals go to the number 4. The banner's id 9 comes back in the bodies of saves as the text
 * "9".
 */
const event = {
  id: 4,
  url: 'expo',
  name: 'Expo',
  description: '',
  icon: 'icon.webp',
  banner: 'banner.webp',
  homeBanner: { id: 9, file: 'home.webp' },
  hosts: [{ id: 1, name: 'Ada', avatar: 'ada.webp' }],
  startDate: null,
  endDate: null,
  active: false,
  finished: false,
  primaryColor: '#000',
  secondaryColor: '#fff',
  country: null,
  eventKey: 'sesame',
  webLink: 'https://expo.test',
  styles: null,
};
const kite = {
  id: 7,
  title: 'Kite',
  cover: 'kite-large.webp',
  images: [],
  shortDescription: 'Fly',
  developer: { id: 2, name: 'Grace', avatar: 'grace-large.webp' },
};

describe('the pages of events', () => {
  // What one test leaves in the browser's storage must not reach the next.
  afterEach(() => localStorage.clear());

  async function open(address: string, isLoggedIn = true): Promise<Pages> {
    const pages = new Pages();
    // The last route has no component; it is there so that a redirect to /404 finds a match
    // instead of failing the navigation.
    const routes = [
      { path: 'events', component: EventsComponent },
      { path: 'events/:url', component: EventDetailsComponent },
      { path: 'events/:url/edit', component: EditEventComponent },
      { path: 'events/:url/moderation/games', component: EventModerationComponent },
      { path: '404', children: [] },
    ];
    // Binds the port to the HTTP service, so the addresses and bodies in the answers below are
    // those the service really builds.
    const providers = [{ provide: EventsService, useExisting: HttpEventsService }];
    await pages.visit(address, routes, providers, isLoggedIn);
    return pages;
  }

  it('list events by page, and search from the first one', async () => {
    const pages = await open('/events', false);
    const entry = { ...event, totalGames: 3, startDate: '2027-03-01', endDate: '2027-03-04' };
    // With 9 events to a page, 20 make three pages, which is why the last one is asked for as page
    // 3 below.
    await pages.answer('events?page=1', { totalItems: 20, events: [entry] });
    expect(pages.text).toMatch(/Expo\s*Mar 1, 2027\s+-\s+Mar 4, 2027/);
    await pages.press('last page');
    await pages.answer('events?page=3', { totalItems: 20, events: [entry] });
    await pages.fill('input[type=search]', 'fair');
    await pages.press('Search');
    // The search was pressed on page 3, and the request must go back to page 1.
    await pages.answer('events?page=1&title=fair', { totalItems: 0, events: [] });
    expect(pages.text).toContain('No events found yet');
  });

  it.each([
    ['a host', { isHost: true, role: 'USER' }, true],
    ['an administrator', { isHost: false, role: 'ADMIN' }, true],
    ['a moderator', { isHost: false, role: 'MODERATOR' }, false],
  ])('offer %s the controls: %o', async (_name, visitor, hasControls) => {
    const pages = await open('/events/expo');
    await pages.answer('events/expo', { event });
    // A signed-in visitor brings this second request. Being a host or having the role ADMIN is
    // enough for the controls; the role MODERATOR is not.
    await pages.answer('events/expo/personal-data-about-event', visitor);
    expect(pages.text.includes('Controls')).toBe(hasControls);
  });

  it('turn the pages of games, search from the first, and keep the people they began with', async () => {
    const pages = await open('/events/expo', false);
    // Games are asked for by the address word, so they can be answered while the event itself is
    // still open. At 12 to a page, 13 games make two pages, and Next ends on the second.
    const list = (page: number, filter = '') => `events/expo/games?page=${page}${filter}&limit=12`;
    await pages.answer(list(1), { totalItems: 13, games: [kite] });
    await pages.press('Next');
    const boat = { ...kite, id: 8, title: 'Boat', developer: { id: 3, name: 'Lin', avatar: '' } };
    await pages.answer(list(2), { totalItems: 13, games: [boat] });
    expect(pages.button('Next').disabled).toBe(true);
    // Grace made Kite, which is on the first page; the second holds Boat by Lin. Finding Grace
    // here shows that turning the page did not replace the people.
    expect(pages.element.querySelector('.developers')!.textContent).toContain('Grace');
    await pages.fill('input[type=search]', 'x');
    await pages.press('Search');
    await pages.answer(list(1, '&title=x'), { totalItems: 0, games: [] });
    expect(pages.text).toContain('No game has that title');
  });

  it('describe the event to others by its text alone', async () => {
    const pages = await open('/events/expo', false);
    // The frame is escaped inside the description, so it becomes markup once the text is decoded.
    // It has to vanish from the meta tag, while "&amp;amp;" becomes a plain "&" and paragraphs are
    // parted by a single space.
    const frame = '&lt;iframe src=&quot;https://www.youtube.com/embed/a&quot;&gt;&lt;/iframe&gt;';
    const description = `<p>Fish &amp; kites</p><p>${frame}</p><p>All <b>day</b></p>`;
    await pages.answer('events/expo', { event: { ...event, description } });
    const tag = document.querySelector<HTMLMetaElement>('meta[name=description]')!;
    expect(tag.content).toBe('Fish & kites All day');
  });

  it('lead from an event that is not there to the page that says so', async () => {
    const pages = await open('/events/nowhere', false);
    await pages.answer('events/nowhere', { message: 'There is no such event' }, 404);
    expect(pages.address).toBe('/404');
  });

  it('save what was changed, without pictures that are too large, and go on at the new address', async () => {
    const pages = await open('/events/expo/edit');
    await pages.answer('events/expo', { event });
    // Nothing has been changed yet, so there is nothing to save.
    expect(pages.button('Save changes').disabled).toBe(true);
    await pages.fill('#eventWeb', '');
    await pages.fill('#eventUrl', 'expo-2');
    const picker = pages.element.querySelector<HTMLInputElement>('input[type=file]')!;
    const files = new DataTransfer();
    files.items.add(await pictureFile('wide.png', 4 * 1024 * 1024));
    picker.files = files.files;
    picker.dispatchEvent(new window.Event('change'));
    // The picture is turned away with a message, but the text fields of the same save still go
    // out.
    await pages.press('Save changes');
    expect(pages.text).toContain('Home banner file size must be under 4MB');
    // The first answer is the read before the write; the next call gives back the body that was
    // written.
    await pages.answer('events/4', { event });
    // Typed after the save had begun: it must be missing from the body below, and must still be in
    // the form for the next save.
    await pages.fill('#eventKey', 'typed during the save');
    // An emptied link travels as the text "null", and fields left alone, such as the name, are not
    // sent.
    expect(await pages.answer('events/4', {})).toEqual({
      homeBannerId: '9',
      webLink: 'null',
      url: 'expo-2',
    });
    // The read after the write brings another host's new name. The second save must not send that
    // name back as if it had been edited here.
    const saved = { ...event, url: 'expo-2', webLink: null, name: 'Renamed by another host' };
    await pages.answer('events/4', { event: saved });
    expect(TestBed.inject(Location).path()).toBe('/events/expo-2/edit');
    expect(pages.toasts).toEqual(['success: The event was updated correctly']);

    await pages.press('Save changes');
    await pages.answer('events/4', { event: saved });
    expect(await pages.answer('events/4', {})).toEqual({
      homeBannerId: '9',
      eventKey: 'typed during the save',
    });

    // As the way back does.
    await TestBed.inject(Router).navigateByUrl('/events/expo');
    // The old word is gone from the backend, but this user moved the event, so the page goes on to
    // the new word and not to /404.
    await pages.answer('events/expo', { message: 'There is no such event' }, 404);
    expect(pages.address).toBe('/events/expo-2');
  });

  it('lead to the 404 page from an event that got its first address back, and is gone', async () => {
    const pages = await open('/events/expo/edit');
    await pages.answer('events/expo', { event });
    // Moves the event away and back again. The first word of a pair is the address the backend
    // still gives before the write, the second the one it gives afterwards.
    for (const [before, url] of [
      ['expo', 'expo-2'],
      ['expo-2', 'expo'],
    ] as const) {
      await pages.fill('#eventUrl', url);
      await pages.press('Save changes');
      await pages.answer('events/4', { event: { ...event, url: before } });
      await pages.answer('events/4', {});
      await pages.answer('events/4', { event: { ...event, url } });
    }
    await TestBed.inject(Router).navigateByUrl('/events/expo');
    await pages.answer('events/expo', { message: 'There is no such event' }, 404);
    // Following the moves would lead from expo to expo-2 and back without end; the page has to
    // stop at /404.
    expect(pages.address).toBe('/404');
  });

  it('go on at the address that another host has given the event meanwhile', async () => {
    const pages = await open('/events/expo/edit');
    await pages.answer('events/expo', { event });
    await pages.fill('#eventName', 'Fair');
    await pages.press('Save changes');
    // Just the name was edited, yet the address must follow the one that this read brings.
    await pages.answer('events/4', { event: { ...event, url: 'winter-expo' } });
    await pages.answer('events/4', {});
    expect(TestBed.inject(Location).path()).toBe('/events/winter-expo/edit');
  });

  it('ask before a save replaces what another host has written meanwhile', async () => {
    const pages = await open('/events/expo/edit');
    await pages.answer('events/expo', { event });
    await pages.fill('#eventName', 'Fair');
    // Stands for a user who declines. The name was loaded as "Expo", edited to "Fair" and
    // meanwhile became "Winter Expo", so the question must show the text that would be lost. No
    // write is answered after it, and the button stays enabled because the edit is kept.
    const asked = vi.spyOn(window, 'confirm').mockReturnValue(false);
    await pages.press('Save changes');
    await pages.answer('events/4', { event: { ...event, name: 'Winter Expo' } });
    expect(asked.mock.calls[0]![0]).toContain('"Winter Expo"');
    expect(pages.toasts).toEqual([]);
    expect(pages.button('Save changes').disabled).toBe(false);
  });

  it('take a game out of the event, once it is known', async () => {
    const pages = await open('/events/expo/moderation/games');
    const answerGames = () =>
      pages.answer('events/expo/games?page=1&limit=15', { totalItems: 1, games: [kite] });
    await answerGames();
    // A removal needs the event's number, which the games do not bring, so the button waits for
    // the event. The 502 leaves it waiting until both requests are made again.
    expect(pages.button('Remove').disabled).toBe(true);
    await pages.answer('events/expo', {}, 502);
    await pages.press('Try again');
    await answerGames();
    await pages.answer('events/expo', { event });
    await pages.press('Remove');
    // Event 4 and game 7 come from the two records. The game leaves the page without the list
    // being asked for again.
    await pages.answer('events/4/remove-game?gameId=7', {});
    expect(pages.text).not.toContain('Kite');
  });
});
