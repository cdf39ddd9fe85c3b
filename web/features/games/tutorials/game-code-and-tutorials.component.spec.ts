/*
 * Plays a game's course page against prepared replies: reading, a failed load, editing, saving, a
 * reload and deletion. The open helper answers the two requests a page starts with, first the
 * course and then the visitor's permissions. A successful save takes three replies in a fixed
 * order: the stored course, the update, and the course read once more. The send helper gives both
 * course replies, so a test can let the stored course differ between them.
 */
import { TestBed } from '@angular/core/testing';
import type { TutorialEpisode, TutorialPart } from '@kernel/records/tutorial';
import { GamePages } from '../testing/game-pages';

const EXAMPLES = { video: 'https://youtu.be/abcdefghijk', code: 'x = 1', text: '<p>Hi</p>' };

/**
 * A code part alone gets a language, and the title stays empty unless given, which tests the
 * numbered anchors.
 */
const part = (type: TutorialPart['type'], title = ''): TutorialPart => ({
  title,
  type,
  content: EXAMPLES[type],
  language: type === 'code' ? 'py' : null,
  description: null,
});
const course: TutorialEpisode[] = [
  { title: 'Start', parts: [part('video'), part('code', 'Rule'), part('text')] },
  { title: '', parts: [part('video')] },
];

describe('the code and tutorials of a game', () => {
  // What one test leaves in localStorage would otherwise be there when the next one opens the
  // page.
  afterEach(() => localStorage.clear());

  const send = (pages: GamePages, episodes: unknown) =>
    pages.answer('games/comet/code-and-tutorials', {
      codeAndTutorials: JSON.stringify(episodes),
      gameData: { id: 5, title: 'Comet', cover: 'c-large.webp' },
    });

  async function open(episodes: unknown = course) {
    const pages = await GamePages.open('/games/comet/code-and-tutorials');
    await send(pages, episodes);
    await pages.answerPermissions(undefined, 'comet');
    return pages;
  }
  // Resolves to the body that the page has sent, from which a test reads the course; the reply
  // itself holds just a message.
  const update = (pages: GamePages, status = 200, message = '') =>
    pages.answer('games/5/update', { message }, status) as Promise<{ codeAndTutorials: string }>;

  it('can be read, with a way to each part', async () => {
    const video = 'https://www.youtube.com/embed/abcdefghijk';
    const content = `<p>Look:</p><iframe class="ql-video" src="${video}"></iframe>`;
    const { element, text } = await open([
      ...course,
      { title: 'End', parts: [{ ...part('text'), content }] },
    ]);
    // An id is the title, or the position where the title is empty: the first episode's parts give
    // episode1part1, Rule and episode1part3, and the untitled second episode gives episode2.
    expect([...element.querySelectorAll('summary h2, summary h3')].map(({ id }) => id)).toEqual([
      'Start',
      'episode1part1',
      'Rule',
      'episode1part3',
      'episode2',
      'episode2part1',
      'End',
      'episode3part1',
    ]);
    expect(text).toContain('2 videos');
    expect(text).toContain('1 code fragments');
    // Only addresses of embedded videos are shown.
    expect([...element.querySelectorAll('iframe')].map(({ src }) => src)).toEqual([video]);
  });

  it('are not said to be none when they could not be loaded', async () => {
    const pages = await GamePages.open('/games/comet/code-and-tutorials');
    await pages.answer('games/comet/code-and-tutorials', {}, 500);
    expect(pages.text).toContain('could not be loaded');
    // The store starts with the title "loading" and an empty course, which counts as 0 videos;
    // neither may show after a failure.
    expect(pages.text).not.toMatch(/loading|0 videos/);
    await pages.press('Try again');
    await send(pages, course);
    expect(pages.text).toContain('Comet: Code & Tutorials');
  });

  it('are written on the same page and stay written when the server refuses them', async () => {
    const pages = await open();
    await pages.press('Edit');
    await pages.press('Remove this part');
    await pages.press('Save');
    // Saving reads the stored course first, so this reply has to come before the one to the
    // update.
    await send(pages, course);
    await update(pages, 400, 'The video must be a link to YouTube');
    expect(pages.toasts).toEqual(['error: Video URL is not valid']);

    // A look at the reading view changes nothing.
    await pages.press('Edit');
    // The reading view counts the stored course, while the removal stands in the draft alone.
    expect(pages.text).toContain('2 videos');
    await pages.press('Edit');
    await pages.press('Save');
    // A colleague has written another episode.
    const added = { title: 'End', parts: [part('text')] };
    await send(pages, [...course, added]);
    const sent = JSON.parse((await update(pages)).codeAndTutorials);
    // Both changes are in what is sent: the first video is gone, and the colleague's episode
    // follows at the end.
    expect(sent).toEqual([{ ...course[0], parts: course[0]!.parts.slice(1) }, course[1], added]);
    // The server may have made another address out of a video's.
    await send(pages, sent);
    expect(pages.text).toContain('1 videos');
  });

  it('are open again, with what was written, when a reload has interrupted it', async () => {
    const pages = await open([]);
    await pages.press('Add tutorials');
    await pages.press('Edit title');
    const title = '[aria-label="Write a title for this episode"]';
    expect(document.activeElement?.matches(title)).toBe(true);
    await pages.fill(title, 'Begi');
    window.dispatchEvent(new Event('pagehide'));
    // Throws away the services of the first page, so the title can come back only from what was
    // kept outside them.
    TestBed.resetTestingModule();

    const again = await open([]);
    await vi.waitFor(() => expect(again.text).toContain('Episode 1 - Begi'));
  });

  it('are deleted as a whole', async () => {
    const pages = await open();
    await pages.press('Delete all');
    await pages.press('Yes');
    await pages.answer('games/5/delete-code-tutorials', {});
    await pages.press('Add tutorials');
    expect(pages.text).toContain('Episode 1');
  });

  it('are missed when what the server sends is no course', async () => {
    // An object is valid JSON but no list, so parsing the course throws and the page reports a
    // failed load.
    const pages = await open({});
    expect(pages.toasts).toEqual(['error: Check your connection and try again in a moment.']);
  });
});
