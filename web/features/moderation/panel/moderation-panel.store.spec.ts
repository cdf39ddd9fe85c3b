import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { HttpBugReportsService } from '@backend/bug-reports/http-bug-reports.service';
import { HttpGameCommentsService } from '@backend/comments/http-game-comments.service';
import { HttpProfileCommentsService } from '@backend/comments/http-profile-comments.service';
import { DownloadPendingGameHandler } from '@backend/pending-games/download-pending-game.handler';
import { HttpPendingGamesService } from '@backend/pending-games/http-pending-games.service';
import { HttpReportsService } from '@backend/reports/http-reports.service';
import { AppConstants } from '@kernel/environment/app-constants';
import { BugReportsService } from '@kernel/ports/bug-reports.service';
import { GameCommentsService } from '@kernel/ports/game-comments.service';
import { PendingGamesService } from '@kernel/ports/pending-games.service';
import { ProfileCommentsService } from '@kernel/ports/profile-comments.service';
import { ReportsService } from '@kernel/ports/reports.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { WebsocketService } from '@kernel/socket/websocket.service';
import { of } from 'rxjs';
import * as handlers from '../data/moderation.handlers';
import { moderationUseCases } from '../data/moderation.use-cases';
import { ModerationPanelStore } from './moderation-panel.store';

const people = { informer: { id: 2, name: 'Nova' }, user: { id: 3, name: 'Rude', avatar: 'r' } };
const report = { id: 1, date: '2026-01-01', reason: 'Spam', ...people };
const reportRead = { id: 1, date: '2026-01-01', reason: 'Spam', reporter: people.informer };
const banInfo = { since: '2026-01-01', reason: 'Spam' };
const banRead = { bannedSince: '2026-01-01', reason: 'Spam' };
const PAGE = 'page=1&limit=15';

describe('ModerationPanelStore', () => {
  const hooks = { onSuccess: vi.fn(), onError: vi.fn() };
  let store: InstanceType<typeof ModerationPanelStore>;

  beforeEach(() => {
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        ModerationPanelStore,
        moderationUseCases,
        provideQueryBus([DownloadPendingGameHandler, ...Object.values(handlers)]),
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: BugReportsService, useExisting: HttpBugReportsService },
        { provide: GameCommentsService, useExisting: HttpGameCommentsService },
        { provide: PendingGamesService, useExisting: HttpPendingGamesService },
        { provide: ProfileCommentsService, useExisting: HttpProfileCommentsService },
        { provide: ReportsService, useExisting: HttpReportsService },
        {
          provide: WebsocketService,
          useValue: { usersOnline: () => of(7), requestUsersOnline: vi.fn() },
        },
      ],
    });
    store = TestBed.inject(ModerationPanelStore);
  });

  const answer = (call: string, body: object = {}, status = 200) =>
    vi.waitFor(() => {
      const [method, path] = call.split(' ');
      TestBed.inject(HttpTestingController)
        .expectOne(
          (request) =>
            request.method === method &&
            request.urlWithParams === `${AppConstants.SERVER}/api/${path}`,
        )
        .flush(body, { status, statusText: `${status}` });
    });

  async function loadReports(totalItems = 31): Promise<void> {
    const loading = store.getUsersReports();
    await answer(`GET users-reports?${PAGE}`, { reports: [report], totalItems });
    await loading;
  }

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
      { reports: [{ ...report, game: { id: 5, title: 'Kite', cover: 'k' } }] },
      { ...reportRead, game: { id: 5, title: 'Kite', cover: 'k' } },
    ],
    [
      'jamReports',
      `jams-reports?${PAGE}`,
      { reports: [{ ...report, jam: { id: 5, name: 'Ice', icon: 'i' } }] },
      { ...reportRead, jam: { id: 5, name: 'Ice', icon: 'i' } },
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
    async (list, path, body, row) => {
      const loading = store.reload(list);
      expect(store.state()).toBe('loading');
      await answer(`GET ${path}`, { totalItems: 31, ...body });
      await loading;
      expect(store[list]()).toEqual([row]);
      if (list !== 'bannedGames' && list !== 'bannedJams') {
        expect(store.pagination()[list]).toMatchObject({ page: 1, totalItems: 31, maxPages: 3 });
      }

      const again = store.reload(list);
      await answer(`GET ${path}`, {}, 500);
      await again;
      expect([store[list]().length, store.state(), store.failedList()]).toEqual([1, 'idle', list]);
    },
  );

  it.each([
    ['2', 2],
    [99, 3],
    ['-3', 1],
    ['', 1],
    ['2.5', 2],
  ])('goes to the page nearest to "%s"', async (value, page) => {
    await loadReports();
    const loading = store.goToPage('userReports', value);
    await answer(`GET users-reports?page=${page}&limit=15`, { reports: [], totalItems: 31 });
    await loading;
    expect(store.pagination().userReports.page).toBe(page);
  });

  it('stays where it is when the page is no number', async () => {
    await loadReports();
    await store.goToPage('userReports', 'abc');
    TestBed.inject(HttpTestingController).verify();
  });

  it('searches one list from its first page, and a late answer does not count', async () => {
    const old = store.getUsersReports();
    const search = store.search('userReports', 'rude');
    await answer(`GET users-reports?value=rude&${PAGE}`, { reports: [report], totalItems: 1 });
    await answer(`GET users-reports?${PAGE}`, { reports: [], totalItems: 0 });
    await Promise.all([old, search]);
    expect(store.userReports()).toHaveLength(1);
    expect(store.filters().gameReports).toEqual({});
  });

  it('drops a game once it is approved', async () => {
    const loading = store.getPendingGames();
    const pendingGames = [{ id: 4, genres: [], requirements: '{}' }];
    await answer(`GET pending-games?${PAGE}`, { pendingGames, totalItems: 1 });
    await loading;

    const refused = store.approveGame(4, hooks);
    await answer('POST pending-games/approve/4', {}, 500);
    await refused;
    expect([hooks.onError.mock.calls.length, store.pendingGames().length]).toEqual([1, 1]);

    const approved = store.approveGame(4, hooks);
    await answer('POST pending-games/approve/4');
    await approved;
    expect(hooks.onSuccess).toHaveBeenCalledOnce();
    expect([store.pendingGames(), store.pagination().pendingGames.totalItems]).toEqual([[], 0]);
  });

  it('discards a report only after the strike', async () => {
    const log = vi.spyOn(console, 'error').mockReturnValue();
    await loadReports();
    const strike = { userId: 3, reason: 'Spam', reportId: 1 };

    const refused = store.strikeUser(strike);
    await answer('PUT users/strike/3', {}, 403);
    await refused;

    const kept = store.strikeUser(strike);
    await answer('PUT users/strike/3');
    await answer('DELETE users-reports/1', {}, 500);
    await kept;
    expect([store.userReports().length, log.mock.calls.length]).toEqual([1, 1]);

    const settled = store.strikeUser(strike);
    await answer('PUT users/strike/3');
    await answer('DELETE users-reports/1');
    await settled;
    expect([store.userReports(), store.pagination().userReports.totalItems]).toEqual([[], 30]);
  });

  it.each([
    ['game', 'game-comments'],
    ['profile', 'profile-comments'],
  ])('deletes a comment on a %s with the strike for it', async (type, path) => {
    const strike = { userId: 3, reason: 'Spam', reportId: 1, commentId: 8, type };
    const work = store.deleteCommentAndStrikeUser(strike);
    await answer('PUT users/strike/3');
    await answer('DELETE comments-reports/1');
    await answer(`DELETE ${path}/8`);
    await work;
    expect(store.state()).toBe('idle');
  });

  it('hands on the address of a build, and knows who is online', async () => {
    const work = store.downloadPendingGame({ pendingGameId: 4, os: 'linux' }, hooks);
    await answer('GET pending-games/download?id=4&os=linux', { url: 'signed' });
    await work;
    expect(hooks.onSuccess).toHaveBeenCalledExactlyOnceWith('signed');
    expect(store.usersOnline()).toBe(7);
  });
});
