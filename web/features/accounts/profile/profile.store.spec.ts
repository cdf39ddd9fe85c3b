/*
 * Runs ProfileStore with its real query handlers and comments service against a fake HTTP back
 * end, so each test covers the way from request to state. A test starts a store call, answers the
 * request it causes, and only then awaits the call. Most of them begin with open, which loads a
 * profile and then the first page of its comments. The tests cover decoding, failures, answers out
 * of order, and the list of comments while changes are under way.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { GetPersonalDataHandler } from '@backend/account/account.handlers';
import { HttpProfileCommentsService } from '@backend/comments/http-profile-comments.service';
import { AppConstants } from '@kernel/environment/app-constants';
import { CommentRateLimitError, UserNotFoundError } from '@kernel/errors/domain-errors';
import { ProfileCommentsService } from '@kernel/ports/profile-comments.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import type { Comment } from '@kernel/records/comment';
import { WebsocketService } from '@kernel/socket/websocket.service';
import { GetProfileCommentsHandler, GetUserProfileHandler } from './profile.handlers';
import { ProfileStore } from './profile.store';

/**
 * Lacks `styles` and `bossWin`, so the defaults for both are put to the test. The spaces around
 * the biography are there to be trimmed.
 */
const sentUser = {
  id: 7,
  nick: 'Ana',
  avatar: 'ana-large.webp',
  banner: '',
  biography: ' Makes games ',
  country: 'ES',
  interests: '',
  isBanned: true,
  bannedUntil: '2033-12-12T00:00:00Z',
  commentsActive: true,
};
/**
 * The cast allows comments with only an id and replies, which is enough to check order and place.
 */
const comment = (id: number, ...replies: Comment[]) => ({ id, replies }) as Comment;

describe('ProfileStore', () => {
  // Shared by all tests here, which is why start clears the calls; otherwise a call from an
  // earlier test could satisfy a later expectation.
  const hooks = { onSuccess: vi.fn(), onError: vi.fn() };

  function start() {
    vi.clearAllMocks();
    // The online state never emits, so nothing but the test itself changes the store.
    const socket = { requestIsUserOnline: vi.fn(), isUserOnline: () => NEVER };
    TestBed.configureTestingModule({
      providers: [
        ProfileStore,
        provideHttpClient(),
        provideHttpClientTesting(),
        provideQueryBus([GetUserProfileHandler, GetProfileCommentsHandler, GetPersonalDataHandler]),
        { provide: ProfileCommentsService, useExisting: HttpProfileCommentsService },
        { provide: WebsocketService, useValue: socket },
      ],
    });
    return TestBed.inject(ProfileStore);
  }

  // A request may go out some microtasks after the store call. expectOne throws until it is there,
  // and waitFor tries again each time it throws. The path must match with its query string.
  async function answer(path: string, body: object, status = 200): Promise<void> {
    const network = TestBed.inject(HttpTestingController);
    await vi.waitFor(() =>
      network
        .expectOne(`${AppConstants.SERVER}/api/${path}`)
        .flush(body, { status, statusText: `${status}` }),
    );
  }

  // The profile has to be there first: its id, 7, is part of the address that the comments are
  // fetched from.
  async function open(...comments: Comment[]) {
    const store = start();
    // Awaiting this before the answer is given would hang, since the promise settles only after
    // the reply.
    const loading = store.getUserProfile('ana', hooks);
    await answer('users/ana', {
      userProfile: { user: sentUser, games: [], collaborativeGames: [] },
    });
    await loading;
    const fetching = store.fetchComments();
    await answer('profile-comments/7?page=1&limit=18', {
      comments,
      totalItems: 47,
      totalNoRepliesItems: 37,
    });
    await fetching;
    return store;
  }

  it('reads a profile as the page shows it', async () => {
    const store = await open();
    // The avatar gets a timestamp so that the browser loads it anew. An empty banner stays empty
    // instead of becoming a bare "?" with a number.
    expect(store.user()).toMatchObject({
      avatar: expect.stringMatching(/^ana-large\.webp\?\d+$/),
      banner: '',
      biography: 'Makes games',
      country: { code: 'ES' },
      interests: [],
      hasBan: true,
      hasPermanentBan: true,
      bosswin: false,
      style: {},
    });
    // With 18 comments a page, either total rounds up to 3 pages: 47 / 18 is about 2.6 and 37 / 18
    // about 2.1.
    expect([store.maxCommentsPages(), store.totalComments()]).toEqual([3, 47]);
  });

  it('tells that there is no such user', async () => {
    const store = start();
    const loading = store.getUserProfile('nobody', hooks);
    await answer('users/nobody', {}, 404);
    await loading;
    expect(hooks.onError).toHaveBeenCalledWith(expect.any(UserNotFoundError));
    // Loading has to end after a failure too, or the page would wait forever.
    expect(store.isLoading('profile')).toBe(false);
  });

  it('shows the page asked for last, whichever answer comes last', async () => {
    const store = await open();
    store.getCommentsPage(2);
    store.getCommentsPage(3);
    // Answered in the reverse order of asking: page 3 first, then page 2, whose late reply must
    // not replace what is shown.
    await answer('profile-comments/7?page=3&limit=18', {
      comments: [comment(3)],
      totalItems: 47,
      totalNoRepliesItems: 37,
    });
    await answer('profile-comments/7?page=2&limit=18', {
      comments: [comment(2)],
      totalItems: 47,
      totalNoRepliesItems: 37,
    });
    // The two page calls above were not awaited, so the test waits for the store to settle
    // instead.
    await vi.waitFor(() => expect(store.areCommentsBusy()).toBe(false));
    expect([store.commentsPage(), store.comments()]).toEqual([3, [comment(3)]]);
  });

  it('puts new comments and replies first', async () => {
    const store = await open(comment(1, comment(2)));
    const creating = store.createComment('<p>Hi</p>', hooks);
    await answer('profile-comments/7', { newComment: comment(3) });
    await creating;
    const replying = store.replyComment('<p>Hi</p>', 1, hooks);
    await answer('profile-comments/7/reply/1', { newComment: comment(4) });
    await replying;
    // Comment 3 stands above comment 1, and reply 4 above the older reply 2 within it.
    expect(store.comments()).toEqual([comment(3), comment(1, comment(4), comment(2))]);

    // A 400 whose message asks for a wait is expected to arrive as a rate limit error, not as a
    // general failure.
    const refused = store.createComment('<p>Hi</p>', hooks);
    await answer('profile-comments/7', { message: 'wait 30 seconds' }, 400);
    await refused;
    expect(hooks.onError).toHaveBeenCalledWith(expect.any(CommentRateLimitError));
  });

  it('brings a comment back to its place when it could not be deleted', async () => {
    const store = await open(comment(1), comment(2), comment(3));
    const deleting = store.deleteComment(2, hooks);
    // The comment is gone at once, before the server has answered.
    expect(store.comments()).toEqual([comment(1), comment(3)]);
    // Shifts the list while the deletion is pending. Comment 2 stood at index 1; put back at that
    // index it would give 9, 2, 1, 3, so its place has to be found by its neighbours.
    const creating = store.createComment('<p>Meanwhile</p>', hooks);
    await answer('profile-comments/7', { newComment: comment(9) });
    await creating;
    await answer('profile-comments/2', {}, 500);
    await deleting;
    expect(store.comments().map(({ id }) => id)).toEqual([9, 1, 2, 3]);

    // Somebody else was faster, or no answer came to the first try.
    const again = store.deleteComment(2, hooks);
    // A 404 means that the comment is gone already, so it stays out of the list, unlike after the
    // 500 above.
    await answer('profile-comments/2', { message: 'There is no such comment' }, 404);
    await again;
    expect(store.comments().map(({ id }) => id)).toEqual([9, 1, 3]);
  });
});
