/*
 * Runs the store with its real query handlers against a test server. A test starts a call without
 * awaiting it, answers the expected request by its path, and only then awaits the call; awaiting
 * first would wait for an answer that is never given. `open` brings the store to the usual
 * starting point, with jam 7 loaded at "ice" and the visitor's rights known.
 */
import { TestBed } from '@angular/core/testing';
import { GetJamHandler, GetJamSubmissionsHandler } from '@backend/jams/jams.handlers';
import {
  GameAlreadyVotedError,
  InvalidInvitationCodeError,
  JamNotFoundError,
} from '@kernel/errors/domain-errors';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { answer, provideJamsServer } from '@backend/testing/jams-server';
import { GetJamWinnersHandler, GetPersonalDataAboutJamHandler } from './jam-details.handlers';
import { JamDetailsStore } from './jam-details.store';

/**
 * A visitor without any rights in the jam. Tests spread their own fields over it, so each names
 * only what matters to it.
 */
const VISITOR = {
  role: 'USER',
  isHost: false,
  isAccepted: false,
  isCreator: false,
  hasJoined: false,
  emailVerified: true,
  votes: [],
};

describe('JamDetailsStore', () => {
  const hooks = { onSuccess: vi.fn(), onError: vi.fn() };

  function start() {
    // The hooks are shared by all tests, so calls from an earlier one must be forgotten before
    // anything is counted.
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        JamDetailsStore,
        provideJamsServer(),
        provideQueryBus([
          GetJamHandler,
          GetPersonalDataAboutJamHandler,
          GetJamSubmissionsHandler,
          GetJamWinnersHandler,
        ]),
      ],
    });
    return TestBed.inject(JamDetailsStore);
  }

  // `changes` alters the jam and `visitor` the rights. Loading passes through `hooks`, so
  // `onSuccess` has already been called once when this returns.
  async function open(changes: object = {}, visitor: object = {}) {
    const store = start();
    const loading = store.getJam('ice', hooks);
    const sample = {
      id: 7,
      url: 'ice',
      text: '',
      styles: '{}',
      votingType: 'single',
      maxWinners: 1,
    };
    const jam = { ...sample, ...changes };
    // One more than the store keeps, so that the cut to three can be seen.
    const recentSubmissions = [1, 2, 3, 4].map((id) => ({ id }));
    await answer('jams/ice', { jam, recentSubmissions, submissionsSelection: [] });
    await loading;
    // `getJam` does not ask for rights by itself; this is a second request, and it needs the id of
    // the loaded jam.
    const asking = store.checkJamPermissions();
    await answer('jams/7/personal-data-about-jam', { ...VISITOR, ...visitor });
    await asking;
    return store;
  }

  it('asks for a jam once, and says when there is none', async () => {
    const store = await open();
    expect(store.recentSubmissions().length).toBe(3);
    // No answer is prepared: the held jam must be handed over without a request. That gives the
    // second call, with `isCached` true.
    await store.getJam('ice', hooks);
    expect(hooks.onSuccess.mock.calls.map(([{ isCached }]) => isCached)).toEqual([false, true]);

    // Left before it had come: what follows is the page of another jam.
    void store.getJam('water', hooks);
    const loading = store.getJam('fire', hooks);
    // The answer for "water" arrives when "fire" has already been asked for. It must not become
    // the shown jam, which the undefined `jam` at the end confirms.
    await answer('jams/water', { jam: { id: 8, url: 'water', text: '' }, recentSubmissions: [] });
    await answer('jams/fire', {}, 404);
    await loading;
    expect(hooks.onError).toHaveBeenCalledWith(expect.any(JamNotFoundError));
    expect(store.jam()).toBeUndefined();
    expect(store.isLoading('jam')).toBe(false);
  });

  // Columns are the voting scope, the visitor's rights and the expected result. Having joined is
  // not enough for "participants", since only `isAccepted` counts, and being a host does not
  // replace it. A creator may vote without being a host.
  it.each([
    ['all', {}, true],
    ['participants', { hasJoined: true }, false],
    ['participants', { isAccepted: true }, true],
    ['participants', { isHost: true }, false],
    ['hosts', { isAccepted: true }, false],
    ['hosts', { isHost: true }, true],
    ['hosts', { isCreator: true }, true],
  ])('voting for "%s" is open to %j: %s', async (votingScope, visitor, canVote) => {
    const store = await open({ votingScope }, visitor);
    expect(store.permissions.canVote()).toBe(canVote);
  });

  // The server's answer to joining is empty, so the store works out `isAccepted` from the jam, the
  // code and the host's right. In the second row nothing lets the visitor in at once, so
  // `hasJoined` is true while `isAccepted` stays false.
  it.each([
    [{}, undefined, false, true],
    [{ isPrivate: true, needsInvitation: true }, undefined, false, false],
    [{ isPrivate: true, needsInvitation: true }, undefined, true, true],
    [{ isPrivate: true, needsInvitation: true }, 'sesame', false, true],
  ])(
    'joining a jam with %j by the code %j as its host (%s) accepts at once: %s',
    async (jam, code, isHost, isAccepted) => {
      const store = await open(jam, { isHost });
      const joining = store.joinJam(code, hooks);
      await answer('jams/7/join', {});
      await joining;
      expect(store.permissions.hasJoined()).toBe(true);
      expect(store.permissions.isAccepted()).toBe(isAccepted);
    },
  );

  it('keeps a guest with a wrong code outside', async () => {
    const store = await open();
    const joining = store.joinJam('guess', hooks);
    // A 403 to a join request that carried a code becomes `InvalidInvitationCodeError`, and the
    // rights are left untouched.
    await answer('jams/7/join', {}, 403);
    await joining;
    expect(hooks.onError).toHaveBeenCalledWith(expect.any(InvalidInvitationCodeError));
    expect(store.permissions.hasJoined()).toBe(false);
  });

  it('counts the votes left, and tells games in waiting from published ones', async () => {
    const store = await open({ maxWinners: 3 });
    // The same vote is sent twice: the first is accepted, the second is refused with a 400.
    for (const status of [200, 400]) {
      const voting = store.voteJamGame({ id: 5 }, undefined, hooks);
      const body = await answer('jams/7/vote-game', {}, status);
      await voting;
      // The game did not mention `isPendingGame`, yet the request states it as false.
      expect(body).toEqual({ gameId: 5, isPendingGame: false });
    }
    expect(hooks.onError).toHaveBeenCalledWith(expect.any(GameAlreadyVotedError));
    // Three places less the one accepted vote leave two; the refused vote uses up none.
    expect(store.votesLeft()).toBe(2);
    expect(store.getVoteSentForGame({ id: 5 })).toBeDefined();
    // A game in waiting and a published one may share the id 5, so a vote for one must not count
    // for the other.
    expect(store.getVoteSentForGame({ id: 5, isPendingGame: true })).toBeUndefined();
  });

  it('breaks ties and saves the new order without pictures', async () => {
    const store = await open();
    const loading = store.getWinners();
    const [a, b, c, d] = ['a', 'b', 'c', 'd'].map((title, id) => ({ id, title, cover: 'x' }));
    await answer('jams/7/winners', { winners: [[a, b], [c], [d]] });
    await loading;
    expect(store.thereIsTies()).toBe(true);

    // Picks b, the second game of the shared first position. It moves to the front, a and c
    // follow, and d drops out.
    store.selectAsPosition(store.winners()[0]![1]!);
    const titles = store.winners().map((position) => position.map(({ title }) => title).join());
    expect([titles, store.resultsChanged()]).toEqual([['b', 'a', 'c'], true]);
    const saving = store.updateResults(hooks);
    // Another host has moved c meanwhile.
    await answer('jams/7/winners', { winners: [[a, b], [d], [c]] });
    // Saving makes two requests in order: it reads the stored winners, then sends the new ones as
    // a JSON string. The choice of b is applied to the stored order, so d, now ahead of c, takes
    // third place, and no cover is sent.
    const body = (await answer('jams/7/update-results', {})) as { newResults: string };
    await saving;
    const sent = JSON.parse(body.newResults);
    expect(sent).toEqual([
      [{ id: 1, title: 'b' }],
      [{ id: 0, title: 'a' }],
      [{ id: 3, title: 'd' }],
    ]);
    expect(store.resultsChanged()).toBe(false);
  });

  it('shows the results as they are when another host has broken the same tie', async () => {
    const store = await open();
    const [a, b] = [{ id: 1 }, { id: 2 }];
    // `stored` is what the other host's choice left, and `told` is the running count of errors. In
    // the first round both chose b, so there is nothing to save or report. In the second the other
    // host chose a, so this choice is refused and the stored result is shown.
    for (const [stored, told] of [
      [b, 0],
      [a, 1],
    ] as const) {
      const loading = store.getWinners();
      await answer('jams/7/winners', { winners: [[a, b]] });
      await loading;
      store.selectAsPosition(store.winners()[0]![1]!);
      const saving = store.updateResults(hooks);
      await answer('jams/7/winners', { winners: [[stored]] });
      await saving;
      expect(hooks.onError).toHaveBeenCalledTimes(told);
      expect([store.winners(), store.resultsChanged()]).toEqual([[[stored]], false]);
    }
  });

  it('lists submissions page by page', async () => {
    const store = await open();
    store.setPage(2);
    store.search('moon');
    const loading = store.getSubmissions();
    // The title and page reach the server together. With 14 games a page, 15 make two pages, and
    // the second holds a single game.
    await answer('jams/7/submissions?page=2&title=moon&limit=14', {
      submissions: [{ id: 1 }],
      totalItems: 15,
    });
    await loading;
    expect([store.maxPages(), store.submissions().length]).toEqual([2, 1]);
  });

  it('finds the first game of a jam once it has been handed in', async () => {
    const store = await open();
    const loading = store.getSubmissions();
    await answer('jams/7/submissions?page=1&limit=14', { submissions: [], totalItems: 0 });
    await loading;
    // The list has been loaded but is empty, so its length alone would not make `refresh` read it
    // again; `isLoaded` does. The jam is answered first, because the other requests start only
    // after it.
    const refreshing = store.refresh();
    const jam = { ...store.jam(), styles: '{}' };
    await answer('jams/ice', { jam, recentSubmissions: [], submissionsSelection: [] });
    await answer('jams/7/personal-data-about-jam', VISITOR);
    await answer('jams/7/submissions?page=1&limit=14', { submissions: [{ id: 1 }], totalItems: 1 });
    await refreshing;
    expect(store.submissions()).toEqual([{ id: 1 }]);
  });
});
