/*
 * Tests both moderation stores together with their use cases, handlers and HTTP services; only the
 * HTTP backend and the websocket are replaced. A test starts an action, answers its request and
 * only then awaits the action. Awaiting it first would hang, since it can't end before its request
 * is answered. The rows, totals and troubles are then read from the same list objects that the
 * pages use.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { HttpBugReportsService } from '@backend/bug-reports/http-bug-reports.service';
import { DownloadPendingGameHandler } from '@backend/pending-games/download-pending-game.handler';
import { HttpPendingGamesService } from '@backend/pending-games/http-pending-games.service';
import { HttpReportsService } from '@backend/reports/http-reports.service';
import { AppConstants } from '@kernel/environment/app-constants';
import { BugReportsService } from '@kernel/ports/bug-reports.service';
import { PendingGamesService } from '@kernel/ports/pending-games.service';
import { ReportsService } from '@kernel/ports/reports.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { WebsocketService } from '@kernel/socket/websocket.service';
import { of } from 'rxjs';
import * as handlers from '../data/moderation.handlers';
import { moderationUseCases } from '../data/moderation.use-cases';
import type { ShownList } from '../lists/panel-list';
import { ReviewStore } from '../reviews/review.store';
import { ModerationPanelStore } from './moderation-panel.store';

const people = { informer: { id: 2, name: 'Nova' }, user: { id: 3, name: 'Rude', avatar: 'r' } };
const report = { id: 1, date: '2026-01-01', reason: 'Spam', ...people };
/**
 * In a row the informer is called reporter. The user is left out, because only some kinds of
 * report keep it; those cases add it themselves.
 */
const reportRead = { id: 1, date: '2026-01-01', reason: 'Spam', reporter: people.informer };
const banInfo = { since: '2026-01-01', reason: 'Spam' };
/**
 * The same ban as a row has it: flat, with since renamed to bannedSince.
 */
const banRead = { bannedSince: '2026-01-01', reason: 'Spam' };
/**
 * The first page at 15 rows a page, so a total of 31 makes three pages: 15 + 15 + 1.
 */
const PAGE = 'page=1&limit=15';

/**
 * Lets a test look a list up by its name. The cast checks nothing, so a wrong name shows up only
 * at run time.
 */
const lists = (store: object) => store as Readonly<Record<string, ShownList>>;

describe('the stores of the moderation panel', () => {
  const hooks = { onSuccess: vi.fn(), onError: vi.fn() };
  let panel: InstanceType<typeof ModerationPanelStore>;
  let reviews: InstanceType<typeof ReviewStore>;

  beforeEach(() => {
    // The hooks are shared by the tests, so calls from an earlier test would otherwise spoil the
    // checks for exactly one call.
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        ModerationPanelStore,
        ReviewStore,
        moderationUseCases,
        provideQueryBus([DownloadPendingGameHandler, ...Object.values(handlers)]),
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: BugReportsService, useExisting: HttpBugReportsService },
        { provide: PendingGamesService, useExisting: HttpPendingGamesService },
        { provide: ReportsService, useExisting: HttpReportsService },
        {
          provide: WebsocketService,
          useValue: {
            // Emits at once on subscribing, so the count is there as soon as the store is.
            usersOnline: () => of(7),
            requestUsersOnline: vi.fn(),
            // One connection event. With the store's own startWith it makes two requests for the
            // count.
            connections: () => of(true),
          },
        },
      ],
    });
    // The panel store injects the review store, so this line creates both. The next one fetches
    // that same instance, which is why panel.state() also tells of loads started on reviews.
    panel = TestBed.inject(ModerationPanelStore);
    reviews = TestBed.inject(ReviewStore);
  });

  // Answers one request, named like 'DELETE users-reports/1'. The request may not have gone out
  // yet, so waitFor tries again until expectOne finds it. As expectOne also throws when two open
  // requests match, a request sent twice doesn't pass unnoticed here.
  const answer = (call: string, body: object = {}, status = 200) =>
    vi.waitFor(() => {
      // Split at the space, so a path can't contain one itself.
      const [method, path] = call.split(' ');
      TestBed.inject(HttpTestingController)
        .expectOne(
          (request) =>
            request.method === method &&
            request.urlWithParams === `${AppConstants.SERVER}/api/${path}`,
        )
        .flush(body, { status, statusText: `${status}` });
    });

  // Leaves userReports with a single row, number 1, and a total of 31 unless told otherwise. The
  // total is larger than the rows at hand, so a test can see it go down by one.
  async function loadReports(totalItems = 31): Promise<void> {
    const loading = reviews.userReports.reload();
    await answer(`GET users-reports?${PAGE}`, { reports: [report], totalItems });
    await loading;
  }

  // A case gives the list's name, the path, the answer and the row expected from it. Pending games
  // show the largest change: genres arrive as objects and end as names, and requirements arrive as
  // JSON text and end as an object.
  it.each([
    [
      'pendingGames',
      `pending-games?${PAGE}`,
      { pendingGames: [{ id: 1, genres: [{ id: 9, name: 'RPG' }], requirements: '{"os":"Any"}' }] },
      { id: 1, genres: ['RPG'], requirements: { os: 'Any' } },
    ],
    [
      'gameReports',
      `games-reports?${PAGE}`,
      { reports: [{ ...report, game: { id: 5, title: 'Kite', cover: 'k', bannedSince: 'now' } }] },
      { ...reportRead, game: { id: 5, title: 'Kite', cover: 'k', bannedSince: 'now' } },
    ],
    [
      'jamReports',
      `jams-reports?${PAGE}`,
      { reports: [{ ...report, jam: { id: 5, name: 'Ice', icon: 'i', bannedSince: null } }] },
      { ...reportRead, jam: { id: 5, name: 'Ice', icon: 'i', bannedSince: null } },
    ],
    [
      'userReports',
      `users-reports?${PAGE}`,
      { reports: [report] },
      { ...reportRead, user: people.user },
    ],
    [
      'commentsReports',
      `comments-reports?${PAGE}`,
      { reports: [{ ...report, type: 'game', comment: { id: 8, body: 'Buy!' } }] },
      { ...reportRead, user: people.user, type: 'game', comment: { id: 8, body: 'Buy!' } },
    ],
    [
      'bugsReports',
      `bug-reports?${PAGE}`,
      {
        total: 31,
        reports: [{ id: 1, description: 'Upside down', date: 'now', informer: 'nova' }],
      },
      { id: 1, bug: 'Upside down', date: 'now', reporter: 'nova' },
    ],
    [
      'bannedGames',
      'games/revalidation',
      { games: [{ id: 1, title: 'Kite', cover: 'k', banInfo }] },
      { id: 1, title: 'Kite', cover: 'k', ...banRead },
    ],
    [
      'bannedJams',
      'jams/revalidation',
      { jams: [{ id: 1, name: 'Ice', icon: 'i', banInfo }] },
      { id: 1, name: 'Ice', icon: 'i', ...banRead },
    ],
  ] as const)(
    'loads %s, and keeps them when the next load fails',
    async (name, path, body, row) => {
      // The lists are spread over two stores, so both are merged for the lookup. The copy is
      // shallow: reload still works on the store's own list.
      const list = { ...lists(panel), ...lists(reviews) }[name]!;
      const loading = list.reload();
      // Has to be checked before the answer, as the state goes back to idle afterwards.
      expect(panel.state()).toBe('loading');
      await answer(`GET ${path}`, { totalItems: 31, ...body });
      await loading;
      expect(list.rows()).toEqual([row]);
      // The 31 in the answer makes three pages, but the banned lists take the number of their rows
      // as the total: one row, one page.
      expect(list.maxPages()).toBe(name.startsWith('banned') ? 1 : 3);

      // The second load is answered with 500. Its promise must still resolve, or the await would
      // throw, and the failure is kept under 'rows' while the old row stays.
      const again = list.reload();
      await answer(`GET ${path}`, {}, 500);
      await again;
      expect([list.rows().length, panel.state(), list.hasFailed('rows')]).toEqual([
        1,
        'idle',
        true,
      ]);
    },
  );

  // The search starts while page 3 is still loading, and its request shows that it went back to
  // page 1. The older load is answered last, with no rows; if that answer counted, the one row
  // found would be gone.
  it('searches one list from its first page, and a late answer does not count', async () => {
    reviews.userReports.setPage(3);
    const old = reviews.userReports.reload();
    const search = reviews.userReports.search('rude');
    await answer(`GET users-reports?value=rude&${PAGE}`, { reports: [report], totalItems: 1 });
    await answer('GET users-reports?page=3&limit=15', { reports: [], totalItems: 0 });
    await Promise.all([old, search]);
    expect(reviews.userReports.rows()).toHaveLength(1);
    // The search word belongs to one list, so another list still has none.
    expect(reviews.gameReports.title()).toBe('');
  });

  // The first approval fails with 500: the game stays, onError is called once and a trouble is
  // kept under number 4. The second works: the row goes, the total falls from 1 to 0 and the old
  // trouble is cleared.
  it('drops a game once it is approved', async () => {
    const { pendingGames: list } = reviews;
    const loading = list.reload();
    const pendingGames = [{ id: 4, genres: [], requirements: '{}' }];
    await answer(`GET pending-games?${PAGE}`, { pendingGames, totalItems: 1 });
    await loading;

    const refused = reviews.approveGame(4, hooks);
    await answer('POST pending-games/approve/4', {}, 500);
    await refused;
    expect([hooks.onError.mock.calls.length, list.rows().length]).toEqual([1, 1]);
    // The answer brought no message, so a general text stands in for it.
    expect(list.troubles().get(4)).toMatch(/try again/);

    const approved = reviews.approveGame(4, hooks);
    await answer('POST pending-games/approve/4');
    await approved;
    expect(hooks.onSuccess).toHaveBeenCalledOnce();
    expect([list.rows(), list.totalItems(), list.troubles().size]).toEqual([[], 0, 0]);
  });

  // A refused strike leaves the row in place, and the message of the answer becomes its trouble
  // word for word. Once the strike works, the row goes and the total falls from 31 to 30.
  it('keeps a report until its strike has worked', async () => {
    await loadReports();
    const { userReports: list } = reviews;
    // The two numbers differ on purpose of the check: user 3 goes into the address, while the
    // trouble and the dropped row belong to report 1.
    const strike = { userId: 3, reason: 'Spam', reportId: 1 };

    const late = reviews.strikeUser(strike);
    await answer('PUT users/strike/3', { message: 'Already dealt with' }, 404);
    await late;
    expect([list.rows().length, list.troubles().get(1)]).toEqual([1, 'Already dealt with']);

    const struck = reviews.strikeUser(strike);
    await answer('PUT users/strike/3');
    await struck;
    expect([list.rows(), list.totalItems()]).toEqual([[], 30]);
  });

  it('counts a double click once', async () => {
    await loadReports();
    // Both calls are made before any answer. One answer has to be enough for both promises, and
    // the total must end at 30, not at 29.
    const clicks = [reviews.deleteUserReport(1), reviews.deleteUserReport(1)];
    await answer('DELETE users-reports/1');
    await Promise.all(clicks);
    expect(reviews.userReports.totalItems()).toBe(30);
  });

  it('hands on the address of a build, and knows who is online', async () => {
    const work = reviews.downloadPendingGame({ pendingGameId: 4, os: 'linux' }, hooks);
    // The number and the system travel in the query, and the url of the answer reaches onSuccess
    // unchanged.
    await answer('GET pending-games/download?id=4&os=linux', { url: 'signed' });
    await work;
    expect(hooks.onSuccess).toHaveBeenCalledExactlyOnceWith('signed');
    expect(panel.usersOnline()).toBe(7);
    // At once, and again on a connection that is back.
    expect(TestBed.inject(WebsocketService).requestUsersOnline).toHaveBeenCalledTimes(2);
  });
});
