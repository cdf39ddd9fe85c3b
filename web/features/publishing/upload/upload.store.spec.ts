/*
 * Runs UploadStore against a fake PendingGamesService and a fake QueryBus, while the use cases
 * between the store and the service are the real ones. The fake service writes what it is asked to
 * do into `steps`, so a test can compare the order of creating, opening, closing and manifests as
 * one list. Uploads end at once unless a test puts another stream into `parts`, and queries answer
 * what the test gives to `answer`. TestBed hands out one store per test, so a test can inject it
 * before or after `send` and gets the same instance.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { archiveOf } from '@backend/testing/archives';
import { genresReducers } from '@kernel/genres/genres.reducer';
import type { UploadPartEvent } from '@kernel/ports/build-upload';
import { type NewGame, PendingGamesService } from '@kernel/ports/pending-games.service';
import { GetJamQuery } from '@kernel/queries/jams.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import { provideStore } from '@ngrx/store';
import { type Observable, NEVER, defer, of, throwError } from 'rxjs';
import type { PendingGameUpload } from './pending-game-upload';
import { UploadStore } from './upload.store';

/**
 * A whole build in one part, matching the `numberOfParts: 1` that the fake upload reports.
 */
const DONE: UploadPartEvent = { type: 'done', part: { ETag: 'a', PartNumber: 1 }, partSize: 1 };

const day = 86_400_000;
/**
 * Counts from the real clock, because the store compares jam dates with Date.now(): -1 is
 * yesterday, 1 is tomorrow.
 */
const date = (days: number) => new Date(Date.now() + days * day).toISOString();

describe('UploadStore', () => {
  let steps: string[];
  // Part events by platform; a platform without an entry gets DONE.
  let parts: Record<string, Observable<UploadPartEvent>>;
  // The game as the service got it last, so a second creation replaces the first.
  let created: NewGame | undefined;
  // Stands for QueryBus.execute, whatever the query; tests that need to tell queries apart check
  // their class.
  const answer = vi.fn();
  const hooks = { onSuccess: vi.fn(), onError: vi.fn() };

  /** "windows" of "Kite-123-windows.zip". */
  const platformOf = (filename: string) => /-(\w+)\.zip$/.exec(filename)![1]!;

  beforeEach(() => {
    steps = [];
    parts = {};
    created = undefined;
    // `answer` and `hooks` are made once for the whole suite, so calls and answers of an earlier
    // test would otherwise count in the next.
    vi.resetAllMocks();
    // Has to be there before the store is injected: it takes `isLoggedIn` from JwtService while
    // its state is built, and getMyJams does nothing without it.
    localStorage.setItem('access_token', 'token');
    TestBed.configureTestingModule({
      providers: [
        UploadStore,
        provideStore(genresReducers),
        { provide: QueryBus, useValue: { execute: answer } },
        {
          provide: PendingGamesService,
          useValue: {
            // The 7 comes back as the argument of onSuccess.
            async create(game: NewGame) {
              steps.push('create');
              created = game;
              return { pendingGameId: 7 };
            },
            // Gives the platform as the manifest address, so that a manifest step tells which
            // build it belongs to.
            async upload({ filename }: { filename: string }) {
              const platform = platformOf(filename);
              steps.push(`open ${platform}`);
              const upload = parts[platform] ?? of(DONE);
              return { uploadId: 'u', numberOfParts: 1, manifestUrl: platform, upload };
            },
            async completeUpload(upload: { fileName: string; isHtmlGame: boolean }) {
              steps.push(`close ${platformOf(upload.fileName)} ${upload.isHtmlGame}`);
            },
            async uploadManifest({ url, manifestFile }: { url: string; manifestFile: File }) {
              steps.push(`manifest ${url} ${await manifestFile.text()}`);
            },
          },
        },
      ],
    });
  });
  afterEach(() => localStorage.removeItem('access_token'));

  // Resolves as soon as the state leaves "loading": the game then exists or has failed, but its
  // builds may still be on their way, so tests wait further for the end.
  async function send(builds: Partial<PendingGameUpload>) {
    const store = TestBed.inject(UploadStore);
    store.uploadGame(
      {
        title: 'Kite',
        shortDescription: 'Fly',
        description: '<p>Fly</p>',
        engine: 'Godot',
        cover: new File(['x'], 'cover.png'),
        images: new DataTransfer().files,
        genres: [1],
        technologies: ['C#'],
        requirements: '{"storage":"1 GB"}',
        developer: 3,
        immediatePublish: false,
        ...builds,
      },
      hooks,
    );
    await vi.waitFor(() => expect(store.state()).not.toBe('loading'));
    return store;
  }

  // One archive serves all four platforms, as it holds both an executable and an index.html. The
  // versions differ, so that a manifest with another platform's version would show.
  async function allBuilds(): Promise<Partial<PendingGameUpload>> {
    const archive = await archiveOf('bin/run', 'index.html');
    return {
      htmlFile: archive,
      htmlVersion: '4',
      htmlDownloadable: true,
      linuxFile: archive,
      linuxVersion: '3',
      linuxExecutableName: 'run',
      macFile: archive,
      macVersion: '2',
      macExecutableName: 'run',
      windowsFile: archive,
      windowsVersion: '1',
      windowsExecutableName: 'run',
    };
  }

  it('creates the game, then sends its builds one after the other, native ones with a manifest', async () => {
    // `send` finds the same store, so this collaborator goes along with the creation, as the bare
    // id 5.
    TestBed.inject(UploadStore).addCollaborator({ id: 5, nick: 'Ana', avatar: '' });
    const store = await send(await allBuilds());
    await vi.waitFor(() => expect(hooks.onSuccess).toHaveBeenCalledExactlyOnceWith(7));
    // The order is that of SENDING_ORDER, not of the fields in allBuilds. The html build has no
    // manifest step, since handleGameUpload passes sendManifest for the other platforms only.
    expect(steps).toEqual([
      'create',
      'open windows',
      'close windows false',
      'manifest windows {"path":"run","version":"1"}',
      'open mac',
      'close mac false',
      'manifest mac {"path":"run","version":"2"}',
      'open linux',
      'close linux false',
      'manifest linux {"path":"run","version":"3"}',
      'open html',
      'close html true',
    ]);
    expect(created).toMatchObject({ gameCollaborators: [5], htmlFileSize: expect.any(Number) });
    expect(store.state()).toBe('idle');
  });

  it('creates nothing when an archive is not what it should be', async () => {
    // No file in the archive is called "other", and the empty `steps` below show that this is
    // noticed before the service is asked to create.
    await send({ ...(await allBuilds()), linuxExecutableName: 'other' });
    expect(hooks.onError).toHaveBeenCalledOnce();
    expect(steps).toEqual([]);
  });

  it('ends with the first build that fails, and goes on from there without another game', async () => {
    let isBroken = true;
    const broken = throwError(() => new Error('Upload failed'));
    // `defer` looks at `isBroken` on each subscription, so the very same upload fails first and
    // succeeds when it is resumed.
    parts = { mac: defer(() => (isBroken ? broken : of(DONE))) };
    const store = await send(await allBuilds());
    await vi.waitFor(() => expect(hooks.onError).toHaveBeenCalledOnce());
    // No "close mac" follows, and linux is not even opened, because concat stops at the first
    // error.
    expect(steps.at(-1)).toBe('open mac');
    expect([store.state(), store.sending(), store.pendingGameId()]).toEqual([
      'interrupted',
      'mac',
      7,
    ]);
    expect(hooks.onSuccess).not.toHaveBeenCalled();

    isBroken = false;
    // Leaves only what the resumed upload does.
    steps = [];
    store.resumeUpload(hooks);
    await vi.waitFor(() => expect(hooks.onSuccess).toHaveBeenCalledExactlyOnceWith(7));
    // Windows is missing because it left the waiting list on completion. "open mac" is missing
    // too: the upload opened before is taken up again, not opened anew.
    expect(steps.filter((step) => !step.startsWith('manifest'))).toEqual([
      'close mac false',
      'open linux',
      'close linux false',
      'open html',
      'close html true',
    ]);
  });

  it('names the game and its archives alike each time it is handed in', async () => {
    const archive = await archiveOf('run');
    const build = { linuxFile: archive, linuxVersion: '1', linuxExecutableName: 'run' };
    // A function, because `created` is replaced by the second creation and has to be read after
    // it.
    const names = () => [created!.attempt, created!.linuxFilename];
    const store = await send(build);
    await vi.waitFor(() => expect(store.state()).toBe('idle'));
    const first = names();
    // In another millisecond.
    await new Promise((done) => setTimeout(done, 2));
    // Gets past the guard of uploadGame because the state is "idle" again. The file names come
    // from the title and the time the store was built, and both are unchanged.
    await send(build);
    expect(names()).toEqual(first);
  });

  it('sends each build once, however often its developer clicks', async () => {
    const archive = await archiveOf('index.html');
    const build = { htmlFile: archive, htmlVersion: '1', htmlDownloadable: true };
    let isBroken = true;
    const broken = throwError(() => new Error('Upload failed'));
    parts = { html: defer(() => (isBroken ? broken : of(DONE))) };
    // Not awaited: it runs up to its first await, which leaves the state at "loading", so the next
    // call is turned away by uploadGame.
    void send(build);
    const store = await send(build);
    await vi.waitFor(() => expect(store.state()).toBe('interrupted'));
    isBroken = false;
    store.resumeUpload(hooks);
    // The first call has already set the state to "uploading" on subscribing, so this one does
    // nothing.
    store.resumeUpload(hooks);
    await vi.waitFor(() => expect(store.state()).toBe('idle'));
    expect(steps).toEqual(['create', 'open html', 'close html true']);
    expect(hooks.onSuccess).toHaveBeenCalledOnce();
  });

  it('stops in silence when its page goes', async () => {
    // Never emits or ends, so the upload is still under way when the page goes.
    parts = { windows: NEVER };
    await send(await allBuilds());
    await vi.waitFor(() => expect(steps.at(-1)).toBe('open windows'));
    // Destroys the store, whose onDestroy callback unsubscribes from the upload.
    TestBed.resetTestingModule();
    // Lets callbacks that are still queued run, so that a late step or error would be seen.
    await new Promise((done) => setTimeout(done));
    expect(steps.at(-1)).toBe('open windows');
    expect(hooks.onError).not.toHaveBeenCalled();
  });

  it('offers the jams that take games now, and the one that sent the developer here', async () => {
    const customFields = [{ name: 'Theme?', type: 'input', options: [] }];
    // By their dates 1 and 2 are open, 3 and 4 have ended and 5 has not begun. Jam 6 has no end
    // date, so its voting, begun yesterday, closes it.
    const jams = [
      { id: 1, name: 'Open', startDate: date(-1), endDate: date(1), customFields },
      { id: 2, name: 'Endless', startDate: date(-1) },
      { id: 3, name: 'Over', startDate: date(-2), endDate: date(-1) },
      { id: 4, name: 'Late', startDate: date(-2), endDate: date(-1) },
      { id: 5, name: 'Coming', startDate: date(1) },
      { id: 6, name: 'Voting', startDate: date(-2), votingStart: date(-1) },
    ];
    answer.mockResolvedValue(jams.map((jam) => ({ jam })));
    const store = TestBed.inject(UploadStore);
    await store.getMyJams({ jamId: 4 }, hooks);
    expect(store.setCustomFields(1)).toEqual(customFields);
    // Must come before the dropdown is compared: choosing jam 4 is what adds it to the options,
    // although it has ended.
    expect(store.setCustomFields(4)).toEqual([]);
    // The 0 is the "Select jam" option, which matches no jam and therefore asks nothing.
    expect(store.myJamsDropdown().map(({ value }) => value)).toEqual([0, 1, 2, 4]);
    expect(store.setCustomFields(0)).toEqual([]);
  });

  it('offers the jam that invited the developer, who does not take part in it yet', async () => {
    const jam = { id: 12, name: 'Late', endDate: date(-1), customFields: [{ name: 'Theme?' }] };
    // The user takes part in no jam, so getMyJams has to ask for jam 12 by itself.
    answer.mockImplementation(async (query) => (query instanceof GetJamQuery ? { jam } : []));
    const store = TestBed.inject(UploadStore);
    await store.getMyJams({ jamId: 12 }, hooks);
    expect(hooks.onSuccess).toHaveBeenCalledOnce();
    expect(store.setCustomFields(12)).toEqual(jam.customFields);
    expect(store.myJamsDropdown().map(({ value }) => value)).toEqual([0, 12]);

    // Its hosts change what it asks while the developer is at the last step.
    const ask = vi.fn();
    store.nextStep();
    await store.reviewCustomFields(12, ask);
    expect([store.currentStep(), ask.mock.calls]).toEqual([2, []]);
    // Replaces the array instead of changing it: the store still holds the old one in
    // `customFieldsJam` and can see the difference.
    jam.customFields = [{ name: 'Who?' }];
    await store.reviewCustomFields(12, ask);
    // Step 2 has become 1, and `ask` was called once, with the new questions; the first review
    // left both alone.
    expect([store.currentStep(), ask.mock.calls]).toEqual([1, [[jam.customFields]]]);
    expect(store.setCustomFields(12)).toEqual(jam.customFields);
  });

  it('waits for the jams on a broken line, but not for one that is no more', async () => {
    // Status 0 is a request that got no response, 404 a jam that is gone. They are used up in this
    // order, one per GetJamQuery.
    const failures = [0, 404].map((status) => new HttpErrorResponse({ status }));
    answer.mockImplementation(async (query) => {
      if (query instanceof GetJamQuery) throw failures.shift()!;
      return [];
    });
    const store = TestBed.inject(UploadStore);
    await store.getMyJams({ jamId: 12 }, hooks);
    expect([store.hasFailed('jams'), hooks.onSuccess.mock.calls.length]).toEqual([true, 0]);
    // Runs the same search again, which now meets the 404 and ends well without the jam.
    store.retry('jams');
    await vi.waitFor(() => expect(hooks.onSuccess).toHaveBeenCalledOnce());
    // onError hears of the missing jam even though the loading succeeded.
    expect(hooks.onError.mock.lastCall).toMatchObject([{ status: 404 }]);
  });

  it('finds collaborators who are not chosen yet, for the newest text only', async () => {
    const user = (id: number) => ({ id, nick: `${id}`, avatar: '', banner: '' });
    const store = TestBed.inject(UploadStore);
    store.addCollaborator(user(1));
    let answerLate!: (found: unknown) => void;
    // The first search gets a promise that the test settles by hand, the second an answer at once.
    answer.mockReturnValueOnce(new Promise((done) => (answerLate = done)));
    answer.mockResolvedValueOnce({ users: [user(1), user(2)] });
    const late = store.searchCollaborators('an');
    await store.searchCollaborators('ana');
    // The older search is answered after the newer one, and user 3 must not replace its results.
    answerLate({ users: [user(3)] });
    await late;
    // User 1 is left out as a collaborator already chosen.
    expect(store.collaboratorsSearchResult().map(({ id }) => id)).toEqual([2]);

    await store.searchCollaborators('');
    expect(store.collaboratorsSearchResult()).toEqual([]);
  });
});
