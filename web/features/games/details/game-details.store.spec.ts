/*
 * Drives the real store against a faked network, so queries, handlers and state are tested
 * together. A test starts a store method without awaiting it, answers the request it sends, and
 * only then awaits the method; awaiting first would hang, since nothing else answers. open()
 * brings the store to the usual starting point, a loaded game with a signed-in visitor, and the
 * tests go on from there.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { AppConstants } from '@kernel/environment/app-constants';
import { GameAlreadyVotedError, GameNotFoundError } from '@kernel/errors/domain-errors';
import { GameDetailsStore } from './game-details.store';
import { gamePageProviders } from './testing/game-page.providers';

/**
 * The game in the form the API sends: `requirements` and `styles` are JSON texts, and the score
 * has no total yet. The vote tests count from its 5 positive and 2 negative votes.
 */
const sentGame = {
  id: 5,
  title: 'Comet',
  description: '<p>Fly</p>',
  requirements: '{"storage":"1 MB"}',
  styles: '{"comments":"{}"}',
  score: { positive: 5, negative: 2 },
  developer: { id: 7, name: 'Ana' },
};

describe('GameDetailsStore', () => {
  // Shared by all tests, which is why start() clears the recorded calls first.
  const hooks = { onSuccess: vi.fn(), onError: vi.fn() };

  function start({ isLoggedIn = true } = {}) {
    vi.clearAllMocks();
    // The token has to be stored before the store is injected, because the store reads the login
    // state once, when it is created.
    if (isLoggedIn) localStorage.setItem('access_token', 'token');
    TestBed.configureTestingModule({
      providers: gamePageProviders,
    });
    return TestBed.inject(GameDetailsStore);
  }

  // Waits until the request has gone out, then answers it. expectOne() throws as long as no
  // request matches, and waitFor() tries again until one does. The path must include the query
  // string, if there is one. The status text is given because flush() demands one for statuses
  // other than 200.
  async function answer(path: string, body: object, status = 200): Promise<void> {
    const network = TestBed.inject(HttpTestingController);
    await vi.waitFor(() =>
      network
        .expectOne(`${AppConstants.SERVER}/api/${path}`)
        .flush(body, { status, statusText: `${status}` }),
    );
  }

  /** Opens the game by its address word, as somebody who has voted like that. */
  async function open(vote: string, visitor = {}) {
    // The game is asked for by the word 'comet', while the personal data that follow use the
    // number 5 from the record.
    const store = start();
    const loading = store.fetchGame({ gameId: 'comet' }, hooks);
    await answer('games/comet', { game: sentGame, related: [] });
    await loading;
    const personal = store.fetchPersonalDataIfLogged({ gameId: 5 });
    await answer('games/5/personal-data-about-game', {
      hasGame: true,
      userId: '9',
      role: 'USER',
      isDeveloper: false,
      vote,
      ...visitor,
    });
    await personal;
    return store;
  }

  // Removes the token, so that a test which starts signed out really is.
  afterEach(() => localStorage.clear());

  // 5 of 7 votes are 71.428… per cent, which closeTo() accepts as 71.43 with its default of two
  // decimals.
  it('reads a game as its page shows it, then its comments by its number', async () => {
    const store = await open('');
    expect(store.game()).toMatchObject({
      frontDescription: '<p>Fly</p>',
      requirements: { storage: '1 MB' },
      styles: { comments: '{}' },
      score: { total: expect.closeTo(71.43) },
    });
    // No id is passed: the comments take it from the loaded game, hence 5 and not 'comet' in the
    // path.
    const fetching = store.fetchComments();
    // Reply 3 hangs below reply 2, one level deeper than the handler keeps, so it must be gone
    // from the result.
    const reply = { id: 2, replies: [{ id: 3 }] };
    await answer('game-comments/5?page=1&limit=18', {
      comments: [{ id: 1, replies: [reply] }],
      totalItems: 21,
      totalNoRepliesItems: 19,
    });
    await fetching;
    expect(store.comments()).toEqual([{ id: 1, replies: [{ id: 2, replies: [] }] }]);
    // With 18 comments on a page, 19 of them need a second one.
    expect(store.maxCommentsPages()).toBe(2);
  });

  it('shows the last page of comments when others have emptied the one that was turned to', async () => {
    const store = await open('');
    const totals = { totalItems: 18, totalNoRepliesItems: 18 };
    // Page 2 comes back empty while the totals say 18, which fit on one page. The store must then
    // ask for page 1 by itself, which the second answer serves.
    store.getCommentsPage(2);
    await answer('game-comments/5?page=2&limit=18', { comments: [], ...totals });
    await answer('game-comments/5?page=1&limit=18', {
      comments: [{ id: 1, replies: [] }],
      ...totals,
    });
    await vi.waitFor(() => expect(store.comments()).toHaveLength(1));
    expect(store.commentsPage()).toBe(1);
  });

  // `styles` is left out on purpose: a pending game gets empty styles from the store, and parsing
  // a missing text would throw.
  it('completes a game that awaits approval, which nobody can judge yet', async () => {
    const store = start({ isLoggedIn: false });
    const loading = store.fetchPendingGame({ gameId: '5' }, hooks);
    const game = { ...sentGame, uploadDate: '2026-01-02', images: ['abc'], styles: undefined };
    await answer('pending-games/5', { game, related: [] });
    await loading;
    expect(store.isPendingGame()).toBe(true);
    expect(store.game()).toMatchObject({
      launchDate: '2026-01-02',
      isPublished: true,
      votesActive: false,
      videos: [],
      requirements: { storage: '1 MB' },
    });
    await store.fetchPersonalPendingDataIfLogged({ gameId: 5 });
    // verify() fails if a request is still open, so this proves that a visitor who is not logged
    // in causes no call for personal data.
    TestBed.inject(HttpTestingController).verify();
  });

  // One failure comes from the status, the other from a good reply whose text cannot be parsed.
  // Both must reach `onError`, end the loading and leave no game behind.
  it.each([
    ['a missing game', {}, 404, GameNotFoundError],
    [
      'requirements that are no JSON',
      { game: { ...sentGame, requirements: '{' } },
      200,
      SyntaxError,
    ],
  ])('tells the page of %s', async (_name, reply, status, error) => {
    const store = start();
    const loading = store.fetchGame({ gameId: 5 }, hooks);
    await answer('games/5', { related: [], ...reply }, status);
    await loading;
    expect(hooks.onError).toHaveBeenCalledWith(expect.any(error));
    expect([store.isLoading('game'), store.game()]).toEqual([false, undefined]);
  });

  // The visitor's fields overwrite the defaults in open(), so the third case is a developer with
  // the plain role USER. A moderator is recognised but may not edit.
  it.each([
    [{ role: 'ADMIN' }, { isAdmin: true, canEdit: true }],
    [{ role: 'MODERATOR' }, { isModerator: true, canEdit: false }],
    [{ isDeveloper: true }, { isDeveloper: true, canEdit: true }],
  ])('knows what a visitor with %o may do', async (visitor, permissions) => {
    const store = await open('', visitor);
    expect(store.permissions()).toMatchObject({ ...permissions, hasGameInAccount: true });
    expect(store.loggedUserId()).toBe(9);
  });

  // Starting from 5 to 2, a first positive vote gives 6 to 2. Going from positive to negative
  // moves one vote across and gives 4 to 3, with the sum still 7.
  it.each([
    ['a first vote', '', true, { positive: 6, negative: 2 }],
    ['a change of sides', 'positive', false, { positive: 4, negative: 3 }],
  ])('counts %s', async (_name, before, isPositive, votes) => {
    const store = await open(before);
    const voting = store.updateScore(isPositive, hooks);
    await answer('games/5/vote', { isFirstTimeVoting: !before });
    await voting;
    const total = (votes.positive / (votes.positive + votes.negative)) * 100;
    expect(store.game()!.score).toEqual({ ...votes, total });
    expect(store.selectedVote()).toBe(isPositive ? 'positive' : 'negative');
  });

  it('leaves the score alone when a vote is refused, and takes back one that is withdrawn', async () => {
    const store = await open('positive');
    const voting = store.updateScore(true, hooks);
    // The refusal also makes the store fetch the game and the visitor's data again. Those requests
    // stay unanswered here, so the count remains 5 and the vote stays positive.
    await answer('games/5/vote', {}, 400);
    await voting;
    expect(hooks.onError).toHaveBeenCalledWith(expect.any(GameAlreadyVotedError));
    expect([store.game()!.score.positive, store.loading.update()]).toEqual([5, false]);

    // The withdrawal relies on the vote still being selected; without one, deleteScore() would
    // send nothing.
    const removing = store.deleteScore(hooks);
    await answer('games/5/remove-vote', {});
    await removing;
    expect([store.game()!.score.positive, store.selectedVote()]).toEqual([4, undefined]);
  });

  it('shows the vote that came from another window, once it is refused here', async () => {
    const store = await open('');
    const voting = store.updateScore(true, hooks);
    await answer('games/5/vote', {}, 400);
    await voting;
    const score = { positive: 8, negative: 2 };
    // The refresh asks by number and brings the count that already holds the other window's vote:
    // 8, not 5 plus one.
    await answer('games/5', { game: { ...sentGame, score }, related: [] });
    const visitor = { hasGame: true, userId: '9', role: 'USER', isDeveloper: false };
    await answer('games/5/personal-data-about-game', { ...visitor, vote: 'positive' });
    // updateScore() does not wait for the two refreshes it starts, so their effect has to be
    // polled for.
    await vi.waitFor(() => {
      expect([store.game()!.score.positive, store.selectedVote()]).toEqual([8, 'positive']);
    });
  });

  it('changes the record once the server has done what the developer asked for', async () => {
    const store = await open('', { isDeveloper: true });
    const banInfo = { since: '2026-01-02', reason: 'Spam', revalidationSent: false };
    // Puts the ban and the jam straight into the loaded record, as the sent game has neither.
    store.patchGame({ banInfo, jam: { id: 3 } as never });
    const asking = store.sendRevalidation(hooks);
    await answer('games/5/send-revalidation', {});
    await asking;
    expect(store.game()!.banInfo).toEqual({ ...banInfo, revalidationSent: true });

    // The order matters: the failed attempt must keep the jam, or the second one would have
    // nothing to remove.
    for (const [status, jam] of [
      [500, { id: 3 }],
      [200, undefined],
    ] as const) {
      const leaving = store.removeJamSubmission(hooks);
      await answer('jams/3/remove-submission?gameId=5&isPendingGame=false', {}, status);
      await leaving;
      expect(store.game()!.jam).toEqual(jam);
    }
  });
});
