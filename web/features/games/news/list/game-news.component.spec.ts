/*
 * Drives the news page of a game through GamePages: each test opens an address, answers the
 * requests in turn and checks the text, toasts or address that follow. The list is answered first,
 * then the permissions where a test needs them, then whatever its own steps send. Two tests reset
 * the TestBed midway to stand for a reload. The storage is cleared after each test, so that
 * nothing kept by one reaches the next.
 */
import { Title } from '@angular/platform-browser';
import { TestBed } from '@angular/core/testing';
import { GamePages, gameInfo, post } from '../../testing/game-pages';

/**
 * For example, list(1, '&value=fix') gives game-news?page=1&gameId=comet&limit=6&value=fix.
 */
const list = (page: number, filter = '') => `game-news?page=${page}&gameId=comet&limit=6${filter}`;

describe('the news of a game', () => {
  afterEach(() => localStorage.clear());

  // The default of 20 posts makes four pages of 6, although just two posts are sent. The second
  // has no url, so that links by number are covered too; a total of 0 gives an empty list.
  async function open(totalItems = 20, isLoggedIn = true) {
    const pages = await GamePages.open('/games/comet/news', isLoggedIn);
    const gameNews = totalItems ? [post, { ...post, id: 13, url: null }] : [];
    await pages.answer(list(1), { totalItems, gameNews, gameInfo });
    return pages;
  }

  it('links to posts by their address word or number, below its own address', async () => {
    const pages = await open();
    expect([...pages.element.querySelectorAll('h2 a')].map((a) => a.getAttribute('href'))).toEqual([
      '/games/comet/news/version-2',
      '/games/comet/news/13',
    ]);
    expect(TestBed.inject(Title).getTitle()).toBe('Comet news and announcements - Quorvel Games');
  });

  it('turns to pages that exist, and searches from the first one', async () => {
    const pages = await open();
    const box = pages.element.querySelector<HTMLInputElement>('qg-pager input')!;
    const turnTo = (page: string) => {
      box.value = page;
      box.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    };
    // A word leads to no page, and 99 is held to the last one: 20 posts at 6 a page fill three
    // pages and leave 2 for the fourth.
    turnTo('three');
    turnTo('99');
    await pages.answer(list(4), { totalItems: 20, gameNews: [post], gameInfo });
    expect(pages.button('next page').disabled).toBe(true);

    // The search begins while page 4 is open, so the request for page 1 proves that it starts
    // over.
    await pages.fill('input[type=search]', 'fix');
    await pages.press('Search');
    await pages.answer(list(1, '&value=fix'), { totalItems: 1, gameNews: [], gameInfo });
    expect(pages.text).toContain('No posts yet');
  });

  it.each([
    ['a developer', { role: 'USER', isDeveloper: true }, true],
    ['an administrator', { role: 'ADMIN', isDeveloper: false }, true],
    ['a moderator', { role: 'MODERATOR', isDeveloper: false }, false],
  ])('invites %s to write: %o', async (_name, visitor, mayWrite) => {
    const pages = await open(0);
    // The right to write is known only after this answer. Being a developer of the game or an
    // administrator is enough; the role of a moderator is not.
    await pages.answerPermissions(visitor);
    expect(Boolean(pages.button('Write'))).toBe(mayWrite);
  });

  it('says that it could not be loaded, and loads again', async () => {
    const pages = await GamePages.open('/games/comet/news', false);
    // A failed load must not look like an empty list: it gives one toast and no word about there
    // being no posts.
    await pages.answer(list(1), {}, 500);
    expect(pages.toasts).toHaveLength(1);
    expect(pages.text).not.toContain('No posts yet');
    await pages.press('Try again');
    await pages.answer(list(1), { totalItems: 1, gameNews: [post], gameInfo });
    expect(pages.text).toContain('Out now');
  });

  it('opens the post again that a reload has interrupted', async () => {
    const pages = await open(0);
    await pages.answerPermissions();
    await pages.press('Write');
    await pages.fill('#post-title', 'Version 3');
    await pages.press('Go back');
    // Browsers fire pagehide when a page is left or reloaded, and the fresh TestBed then plays the
    // reloaded page.
    window.dispatchEvent(new Event('pagehide'));
    TestBed.resetTestingModule();

    // Some links name the game by its number.
    const again = await GamePages.open('/games/5/news');
    const none = { totalItems: 0, gameNews: [], gameInfo };
    // The title was typed under the address word comet and has to be found again under the number
    // 5, so it cannot depend on how the address names the game.
    await again.answer('game-news?page=1&gameId=5&limit=6', none);
    await again.answerPermissions();
    // Nobody has pressed Write this time: the form has to open by itself, with the earlier title
    // in it.
    await vi.waitFor(() =>
      expect(again.element.querySelector<HTMLInputElement>('#post-title')?.value).toBe('Version 3'),
    );
  });

  it('recognises a post after a reload that was published without an answer', async () => {
    const pages = await open(0);
    await pages.answerPermissions();
    await pages.press('Write');
    await pages.fill('#post-title', post.title);
    await pages.fill('#post-body', 'Out now');
    await pages.press('Publish');
    // A failure like this does not tell whether the post was stored. The attempt that was sent is
    // kept for the comparison at the end.
    const unheard = (await pages.answer('game-news', {}, 500)) as { attempt: string };
    window.dispatchEvent(new Event('pagehide'));
    TestBed.resetTestingModule();

    // The list now contains a post with the title that was sent, and success is reported without
    // publishing a second time.
    const again = await open();
    await again.answerPermissions();
    await vi.waitFor(() => expect(again.toasts).toContain('success: Publication posted correctly'));
    await again.press('Write');
    await again.fill('#post-title', 'Version 3');
    await again.fill('#post-body', 'Soon');
    await again.press('Publish');
    const next = (await again.answer('game-news', { newId: '14', newCover: '' })) as typeof unheard;
    expect([unheard.attempt, next.attempt]).toEqual([expect.any(String), expect.any(String)]);
    // The next post is a different one and needs an attempt of its own, not that of the post
    // already recognised.
    expect(next.attempt).not.toBe(unheard.attempt);
  });

  it('leaves whoever has gone elsewhere where they are', async () => {
    const pages = await open(0);
    await pages.answerPermissions();
    await pages.press('Write');
    await pages.fill('#post-title', 'Version 3');
    await pages.fill('#post-body', 'Soon');
    await pages.press('Publish');
    // The visitor leaves while the publishing is still unanswered. The later answer brings the
    // toast, but must not navigate to the new post.
    await pages.goTo('/games/comet/code-and-tutorials');
    await pages.answer('game-news', { newId: '14', newCover: '' });
    expect(pages.address).toBe('/games/comet/code-and-tutorials');
    expect(pages.toasts).toContain('success: Publication posted correctly');
  });

  it('publishes a post and leads to it; what was refused stays written', async () => {
    const pages = await open(0);
    await pages.answerPermissions();
    await pages.press('Write');
    await pages.fill('#post-title', 'Version 3');
    expect(pages.button('Publish').disabled).toBe(true);
    await pages.fill('#post-body', 'Soon');
    // The address word may stay empty, but one that is given must be kebab-case, which the capital
    // and the space here are not.
    await pages.fill('#post-url', 'Version 3');
    expect(pages.button('Publish').disabled).toBe(true);
    expect(pages.text).toContain('Value is not kebab-case');

    await pages.fill('#post-url', 'taken');
    await pages.press('Publish');
    // While the request is under way there is no Publish button that could send the post twice.
    expect(pages.button('Publish')).toBeUndefined();
    const refusal = { message: 'This url slug is already taken' };
    const refused = (await pages.answer('game-news', refusal, 400)) as { attempt: string };
    await pages.fill('#post-url', '');
    await pages.press('Publish');
    // An emptied url is left out of the request. The game is named by its number 5 from gameInfo,
    // not by the word comet, and the attempt is the same as in the refused try.
    expect(await pages.answer('game-news', { newId: '14', newCover: '' })).toEqual({
      title: 'Version 3',
      body: '<p>Soon</p>',
      gameId: '5',
      // By which the server would know the post again.
      attempt: refused.attempt,
    });
    await vi.waitFor(() => expect(pages.address).toBe('/games/comet/news/14'));
    expect(pages.toasts).toEqual([
      'error: This url slug is already taken',
      'success: Publication posted correctly',
    ]);
  });
});
