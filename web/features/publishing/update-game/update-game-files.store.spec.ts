/*
 * Runs the store with its real use cases against two fake services, one for published and one for
 * pending games. The fakes write each call to steps, so a test reads the order of a run from that
 * list. They look up parts and isRefused at the time of the call, which lets a test hold an upload
 * open or turn a refusal on and off between two tries. update() starts a run and returns while it
 * is still going, so tests wait for a hook, a state or a step.
 */
import { TestBed } from '@angular/core/testing';
import { archiveOf } from '@backend/testing/archives';
import { ExecutableNotFoundError, InvalidGameVersionError } from '@kernel/errors/domain-errors';
import type { BuildPlatform, UploadPartEvent } from '@kernel/ports/build-upload';
import { GamesService } from '@kernel/ports/games.service';
import { PendingGamesService } from '@kernel/ports/pending-games.service';
import { UnfinishedWork } from '@kernel/routing/unfinished-work';
import { NEVER, type Observable, of } from 'rxjs';
import { UpdateGameFilesStore } from './update-game-files.store';

/**
 * The single event of an upload with one part, matching numberOfParts in the fake.
 */
const PART: UploadPartEvent = { type: 'done', part: { ETag: 'a', PartNumber: 1 }, partSize: 1 };

describe('UpdateGameFilesStore', () => {
  let steps: string[];
  let parts: Observable<UploadPartEvent>;
  let isRefused: boolean;
  /** What was sent last to become the game's builds. */
  let recorded: Record<string, unknown>;
  // Shared by all tests, so their calls are cleared before each one.
  const hooks = { onSuccess: vi.fn(), onError: vi.fn() };

  /** The back end, as far as a run needs it; `kind` is the platform or, of pending games, "html" or not. */
  const fakeService = (name: string, kind: (build: never) => unknown) => ({
    async upload(build: never) {
      steps.push(`${name} open ${kind(build)}`);
      // The kind doubles as the manifest's address, which is how a manifest step shows the build
      // that it belongs to.
      return { uploadId: 'u', numberOfParts: 1, manifestUrl: `${kind(build)}`, upload: parts };
    },
    async completeUpload(build: never) {
      steps.push(`${name} close ${kind(build)}`);
    },
    async uploadManifest({ url, manifestFile }: { url: string; manifestFile: File }) {
      steps.push(`${name} manifest ${url} ${await manifestFile.text()}`);
    },
    async updateGameVersion(builds: Record<string, unknown>) {
      // Only names with a value count, so builds that stay don't show up in the step.
      const names = Object.keys(builds).filter((key) => key.endsWith('FileName') && builds[key]);
      steps.push(`${name} versions ${names.sort().join()}`);
      // The round trip through JSON takes a copy and drops keys that are undefined.
      recorded = JSON.parse(JSON.stringify(builds));
      // Throws after recording, so that a test can still look at what was refused.
      if (isRefused) throw new InvalidGameVersionError();
    },
  });

  beforeEach(() => {
    steps = [];
    parts = of(PART);
    isRefused = false;
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        UpdateGameFilesStore,
        {
          provide: GamesService,
          useValue: fakeService('game', ({ version }: { version: string }) => version),
        },
        {
          provide: PendingGamesService,
          useValue: fakeService('pending', (build: { isHtmlGame: boolean }) => build.isHtmlGame),
        },
      ],
    });
  });

  async function update(
    platforms: BuildPlatform[],
    {
      isPendingGame = false,
      file = 'run',
      version = '2',
      archive = archiveOf(file, 'index.html'),
    } = {},
  ) {
    // A caller that passes the same promise twice gets the same File object twice. The store
    // compares files by identity, so this is what makes a second call a retry.
    const chosen = await archive;
    // Each platform has a version and a name, but only the listed ones have a file and are sent.
    const build = (platform: BuildPlatform) => ({
      file: platforms.includes(platform) ? chosen : null,
      version,
      executableName: 'run',
    });
    // Within one test this is the same store each time, along with the update it has started.
    const store = TestBed.inject(UpdateGameFilesStore);
    store.updateGameFiles(
      {
        gameId: 7,
        title: 'Kite',
        isPendingGame,
        isJamGame: false,
        builds: {
          windows: build('windows'),
          linux: build('linux'),
          mac: build('mac'),
          html: build('html'),
        },
      },
      hooks,
    );
    return store;
  }

  it('sends the builds one after the other, each native one with its manifest, and then records them', async () => {
    // Listed in another order than the steps below: the store sorts by its own sending order.
    const store = await update(['html', 'linux', 'mac']);
    expect(store.state()).toBe('uploading');
    await vi.waitFor(() => expect(hooks.onSuccess).toHaveBeenCalledOnce());
    expect(steps).toEqual([
      'game open mac',
      'game close mac',
      'game manifest mac {"path":"run","version":"2"}',
      'game open linux',
      'game close linux',
      'game manifest linux {"path":"run","version":"2"}',
      'game open html',
      'game close html',
      'game versions htmlFileName,linuxFileName,macFileName',
    ]);
    expect(store.state()).toBe('idle');
  });

  it('ends with the first build that fails and records nothing', async () => {
    // The archive holds "other" and index.html but not the executable "run", so the Windows build
    // fails before anything is opened, and the HTML build after it never starts.
    const store = await update(['windows', 'html'], { file: 'other' });
    await vi.waitFor(() => expect(store.state()).toBe('idle'));
    expect(hooks.onError).toHaveBeenCalledExactlyOnceWith(expect.any(ExecutableNotFoundError));
    expect(steps).toEqual([]);
  });

  it('sends no archive again after a refusal, and tells nothing of the builds that stay', async () => {
    const archive = archiveOf('run');
    isRefused = true;
    const store = await update(['linux'], { archive });
    await vi.waitFor(() => expect(hooks.onError).toHaveBeenCalledOnce());
    // The second try has to record this very name, since the archive stored under it is not sent
    // again.
    const { linuxFileName } = recorded;
    isRefused = false;
    steps = [];
    await update(['linux'], { archive, version: '3' });
    await vi.waitFor(() => expect(hooks.onSuccess).toHaveBeenCalledOnce());
    expect(steps).toEqual([
      'game manifest linux {"path":"run","version":"3"}',
      'game versions linuxFileName',
    ]);
    // No key of another platform may appear here, not even an empty one.
    expect(recorded).toEqual({ gameId: 7, linuxFileName, linuxVersion: expect.anything() });
    expect(store.state()).toBe('idle');
  });

  it('sends the builds of a game that awaits approval as they are', async () => {
    // This archive lacks "run" as well, yet it passes: the executable name is not handed over when
    // a pending build is opened.
    await update(['windows'], { isPendingGame: true, file: 'other' });
    await vi.waitFor(() => expect(hooks.onSuccess).toHaveBeenCalledOnce());
    expect(steps).toEqual([
      'pending open false',
      'pending close false',
      // One use case serves the manifests of both kinds of game.
      'game manifest false {"path":"run","version":"2"}',
      'pending versions windowsFileName',
    ]);
  });

  it('asks before its page is left, and stops in silence when that is meant', async () => {
    // No part ever finishes, so the run stays open until it is torn down.
    parts = NEVER;
    const work = TestBed.inject(UnfinishedWork);
    const confirm = vi.spyOn(window, 'confirm').mockReturnValue(false);
    expect(work.mayLeave()).toBe(true);
    await update(['html']);
    await vi.waitFor(() => expect(steps).toEqual(['game open html']));
    expect(work.mayLeave()).toBe(false);
    expect(confirm).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('on their way'));
    // Destroys the store, which unsubscribes from the run and thereby ends the unfinished work.
    TestBed.resetTestingModule();
    // Gives promises that are still pending a turn, so a step that came too late would show up.
    await new Promise((done) => setTimeout(done));
    expect(steps).toEqual(['game open html']);
    expect(hooks.onSuccess).not.toHaveBeenCalled();
    // The mocked confirm still answers false, so true means that nothing was asked.
    expect(work.mayLeave()).toBe(true);
  });
});
