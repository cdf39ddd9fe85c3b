/*
 * Checks that editing and deleting a post reach the page, the address and the browser's history.
 * Both tests open the post by its word, version-2, while the later requests name it by its number,
 * 12.
 */
import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { GamePages, gameInfo, post } from '../../testing/game-pages';

describe('a post', () => {
  afterEach(() => localStorage.clear());

  async function open() {
    const pages = await GamePages.open('/games/comet/news/version-2');
    await pages.answer('game-news/version-2', { gameNew: post, gameInfo });
    await pages.answerPermissions();
    return pages;
  }

  it('shows what its developer has changed', async () => {
    const pages = await open();
    await pages.press('Edit post');
    await pages.fill('#post-title', 'Version 2.1');
    await pages.fill('#post-url', 'https://quorvel.example');
    expect(pages.button('Save').disabled).toBe(true);
    expect(pages.text).toContain('Url slug must be kebab case');
    await pages.fill('#post-url', '');

    await pages.press('Save');
    // Saving reads the post again before it sends: the body changed on the server is kept and only
    // the title typed here replaces the old one.
    const changedMeanwhile = { ...post, body: '<p>Out at last</p>' };
    await pages.answer('game-news/12', { gameNew: changedMeanwhile, gameInfo });
    // Typed while the save is under way, this title must neither slip into the request nor be
    // wiped from the field by the answer.
    await pages.fill('#post-title', 'Version 2.2');
    const sent = await pages.answer('game-news/12', { newCover: 'new-large.webp' });
    expect(sent).toEqual({ title: 'Version 2.1', body: '<p>Out at last</p>', gameId: '5' });
    expect(pages.element.querySelector<HTMLInputElement>('#post-title')!.value).toBe('Version 2.2');
    await pages.press('Go back');
    expect(pages.element.querySelector('h1')!.textContent).toBe('Version 2.1');
    expect(pages.element.querySelector<HTMLImageElement>('.post-cover')!.src).toContain(
      '/game-news/5/new-medium.webp',
    );
    // Without a url the post is addressed by its number, in the location as well as in the
    // canonical link.
    expect(TestBed.inject(Location).path()).toBe('/games/comet/news/12');
    expect(document.querySelector('link[rel="canonical"]')).toHaveProperty(
      'href',
      expect.stringMatching(/\/games\/comet\/news\/12$/),
    );
  });

  it('is deleted once its developer has confirmed it, and stays when that fails', async () => {
    const pages = await open();
    await pages.press('Delete post');
    await pages.press('Yes');
    await pages.answer('game-news/12', {}, 500);
    expect(pages.text).toContain('Out now');
    // The confirmation is still open after the failure, so the second try needs no new press of
    // Delete post.
    await pages.press('Yes');
    await pages.answer('game-news/12', {});
    await vi.waitFor(() => expect(pages.address).toBe('/games/comet/news'));
    expect(pages.toasts).toEqual([
      expect.stringContaining('error'),
      'success: Game post deleted correctly',
    ]);
    // The list has taken the deleted post's place in the history, so going back must not lead to
    // it.
    TestBed.inject(Location).back();
    expect(TestBed.inject(Location).path()).not.toContain('version-2');
  });
});
