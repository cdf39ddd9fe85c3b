/*
 * Runs the whole profile page, its comments included, against answers given by hand. `open` takes
 * the page to the point where user, visitor and comments have arrived, and the tests go on from
 * there with what a reader would do. They cover the rights on comments, drafts of replies,
 * folding, the user's styles, the data for search engines and the outgoing links.
 */
import { TestBed } from '@angular/core/testing';
import { userEvent } from 'vitest/browser';
import { AccountPage } from '../testing/account-page';
import { ProfileComponent } from './profile.component';

const route = { path: 'profile/:id', component: ProfileComponent };
/**
 * Two different people, so that the rights of the profile's owner and of a comment's author can be
 * told apart.
 */
const [OWNER, AUTHOR] = [7, 3];
/**
 * The quotes in the nick and the line break in the biography are there to show that both survive
 * being written as JSON.
 */
const sentUser = {
  id: OWNER,
  nick: 'Ana "Ace"',
  avatar: 'ana-large.webp',
  banner: '',
  biography: 'Makes\ngames',
  registerDate: '2026-01-02T03:04:05Z',
  role: 'USER',
  strikes: 0,
  isBanned: false,
  commentsActive: true,
};
const comment = {
  id: 1,
  comment: '<p>Nice</p>',
  date: '2026-01-02T03:04:05Z',
  user: { id: AUTHOR, name: 'Bo', avatar: 'bo-large.webp', role: 'USER' },
  replies: [],
};
/**
 * The comments are asked for by the user's id, although the address names the user as 'ana'.
 */
const commentsPathOf = (id: number) => `profile-comments/${id}?page=1&limit=18`;
const comments = { comments: [comment], totalItems: 1, totalNoRepliesItems: 1 };

describe('ProfileComponent', () => {
  let page: AccountPage;

  // Answers in the order in which the page asks: the profile first, the visitor's data only if
  // there is a token, then the comments. `user` overrides fields of `sentUser`, its id included,
  // and the comments path follows that id.
  async function open(
    user: object = {},
    {
      visitor,
      isDesktop,
      commentsStatus,
      replies = [],
    }: {
      visitor?: { id: number; role: string };
      isDesktop?: boolean;
      commentsStatus?: number;
      replies?: readonly object[];
    } = {},
  ): Promise<void> {
    // Has to be stored before the page opens, since it is what makes the page ask who the visitor
    // is.
    if (visitor) localStorage.setItem('access_token', 'token');
    page = new AccountPage();
    await page.open(route, '/profile/ana', { isDesktop });
    const games = [{ id: 5, title: 'Comet', genres: [], images: [], cover: 'c-large.webp' }];
    const userProfile = { user: { ...sentUser, ...user }, games, collaborativeGames: [] };
    await page.answer('users/ana', { userProfile });
    if (visitor) await page.answer('auth/personal-data', { userData: visitor });
    const answer = { ...comments, comments: [{ ...comment, replies }] };
    await page.answer(commentsPathOf(userProfile.user.id), answer, commentsStatus);
  }

  // A token left behind would sign in the reader of the next test.
  afterEach(() => localStorage.clear());

  // Each row gives the visitor and the exact menu entries in order. A moderator gets no more than
  // a player does.
  it.each([
    ['a player', { id: 9, role: 'USER' }, ['Report']],
    ['a moderator', { id: 9, role: 'MODERATOR' }, ['Report']],
    ['its author', { id: AUTHOR, role: 'USER' }, ['Delete']],
    ["the profile's owner", { id: OWNER, role: 'USER' }, ['Report', 'Delete']],
    ['an administrator', { id: 9, role: 'ADMIN' }, ['Report', 'Delete']],
  ])('lets %s do the right things about a comment', async (_name, visitor, entries) => {
    await open({ commentsActive: true }, { visitor });
    // Until the menu button is rendered the click throws, and `waitFor` tries again.
    await vi.waitFor(() => page.find('[aria-label="Comment menu"]')!.click());
    await vi.waitFor(() => {
      const shown = page.find('app-comment-menu')!.querySelectorAll('.menu-entry');
      expect([...shown].map(({ textContent }) => textContent.trim())).toEqual(entries);
    });
  });

  it('says that the comments could not be loaded, not that there are none, and loads them again', async () => {
    await open({}, { commentsStatus: 500 });
    expect(page.text).toContain('The comments could not be loaded.');
    expect(page.text).not.toContain('0 comments');
    await page.press('Try again');
    await page.answer(commentsPathOf(OWNER), comments);
    expect(page.text).toContain('1 comment');
    expect(page.text).toContain('Nice');
  });

  it('keeps the answer to a comment while its form is closed, and cuts what is too long', async () => {
    await open({}, { visitor: { id: 9, role: 'USER' } });
    const field = () => page.find('app-comment-card .ql-editor')!;
    await page.press('Reply');
    await vi.waitFor(() => expect(document.activeElement).toBe(field()));
    // 2002 characters, two more than the form accepts.
    await userEvent.fill(field(), 'ha'.repeat(1001));
    await page.press('Reply');
    // The field is gone from the page, so the text that comes back below must have been kept
    // elsewhere.
    expect(field()).toBeNull();

    await page.press('Reply');
    await vi.waitFor(() => expect(field().textContent).toBe('ha'.repeat(1000)));
    expect(page.text).toContain('2000/2000');
  });

  it('shows the start of a reply that its reader folds again', async () => {
    // 70 times 11 characters and the tags make 777, above the 700 from which a text is folded.
    const long = { ...comment, comment: `<p>${'And so on. '.repeat(70)}</p>` };
    await open({}, { replies: [2, 3, 4].map((id) => ({ ...long, id })) });
    // The second of three replies, so the list has content both above and below it.
    const reply = page.find('.replies app-comment-body:nth-child(2)')!;
    const list = reply.parentElement!;
    // Unless the list really scrolls, the position checked at the end proves nothing.
    await vi.waitFor(() => expect(list.scrollHeight).toBeGreaterThan(list.clientHeight));
    const turnFold = () => {
      const button = reply.querySelector('button')!;
      // Puts the reader at the end of the text, where folding it would leave its start out of
      // sight.
      button.scrollIntoView({ block: 'end' });
      button.click();
    };
    turnFold();
    await vi.waitFor(() => expect(reply.textContent).toContain('Read less'));
    turnFold();
    await vi.waitFor(() => expect(reply.textContent).toContain('Read more'));
    const [start, place] = [reply, list].map((element) => element.getBoundingClientRect());
    // One pixel of tolerance for fractions in the layout.
    expect(start!.top).toBeGreaterThan(place!.top - 1);
  });

  it('brings back the reply that a reload has interrupted, where it can be seen, and clears it once it is sent', async () => {
    await open({}, { visitor: { id: 9, role: 'USER' } });
    await page.press('Reply');
    const field = () => page.find('app-comment-card .ql-editor')!;
    await vi.waitFor(() => expect(document.activeElement).toBe(field()));
    await userEvent.fill(field(), 'Half a thought');
    // The event a browser sends when a page is left; together with the reset of the test module it
    // stands for a reload.
    window.dispatchEvent(new Event('pagehide'));
    TestBed.resetTestingModule();

    // Neither the profile of user 8 nor one with comments switched off may mention the draft, and
    // visiting them must not lose it.
    for (const elsewhere of [{ id: OWNER + 1 }, { commentsActive: false }]) {
      await open(elsewhere, { visitor: { id: 9, role: 'USER' } });
      expect(page.toasts).toEqual([]);
      TestBed.resetTestingModule();
    }

    // 40 times 17 characters make 680, just short of folding, so the reply is shown in full and
    // its list is tall enough to scroll.
    const long = { ...comment, id: 3, comment: '<p>And so on.</p>'.repeat(40) };
    await open({}, { visitor: { id: 9, role: 'USER' }, replies: [long] });
    await vi.waitFor(() => expect(field()?.textContent).toBe('Half a thought'));
    expect(page.text).toContain('1 reply');
    const list = page.find('.replies .list')!;
    // Setting the position has no effect until the list is tall enough, so it is repeated until it
    // holds.
    await vi.waitFor(() => {
      list.scrollTop = 99;
      expect(list.scrollTop).toBe(99);
    });
    const send = page.find('app-comment-card app-comment-form .button--primary')!;
    // There is more below, and the writer of a long reply sees only its end.
    page.find('app-comments')!.style.marginBottom = '100vh';
    send.scrollIntoView();
    send.click();
    const reply = { ...comment, id: 2, comment: '<p>Half a thought</p>' };
    // The draft still belongs to comment 1, as the path shows.
    await page.answer(`profile-comments/${OWNER}/reply/1`, { newComment: reply });
    expect(page.text).toContain('2 replies');
    // After sending, the start of the replies is in view and their list is back at its top, with
    // two pixels of tolerance.
    expect(page.find('.replies')!.getBoundingClientRect().top).toBeGreaterThan(-2);
    expect(list.scrollTop).toBe(0);
    expect(field().textContent).toBe('');
  });

  it('shows the styles that pass the check, and describes the user to search engines', async () => {
    // Each section is a JSON text of its own inside the JSON of all styles. They are checked one
    // by one: the refused `comments` does not keep `column` from being applied.
    const styles = { column: '{"color":"rgb(1, 2, 3)"}', comments: '{"position":"fixed"}' };
    await open({ styles: JSON.stringify(styles) });
    expect(page.find('.column')!.style.color).toBe('rgb(1, 2, 3)');
    expect(page.find('app-comment-card .card')!.getAttribute('style')).toBeFalsy();

    const person = document.querySelector('script[type="application/ld+json"]')!.textContent;
    expect(JSON.parse(person)).toMatchObject({
      name: 'Ana "Ace"',
      url: expect.stringMatching('/profile/ana$'),
      description: 'Makes\ngames',
      contributorTo: [{ name: 'Comet', url: expect.stringMatching('/games/5$') }],
    });
  });

  // Per row: the typed address, whether the page runs in the desktop app, and whether the browser
  // or the app follows the link.
  it.each([
    ['https://ana.example', false, { isLeft: true, followed: [] }],
    ['ana.example', true, { isLeft: false, followed: ['https://ana.example/'] }],
  ])('follows %s as it should (launcher: %s)', async (web, isDesktop, outcome) => {
    await open({ web }, { isDesktop });
    let isLeft = false;
    // Sits on the document, so it runs after the link's own handler and can see whether that one
    // stopped the click. It then stops the click itself, to keep the test's page from being left.
    const stay = (event: Event) => {
      isLeft = !event.defaultPrevented;
      event.preventDefault();
    };
    document.addEventListener('click', stay, { once: true });
    await page.press('Web');
    expect({ isLeft, followed: page.followed }).toEqual(outcome);
  });

  it.each(['javascript:alert(1)', 'file:///etc/passwd'])('has no link to %s', async (web) => {
    await open({ web });
    expect(page.find('app-profile-links a')).toBeNull();
  });
});
