/*
 * Tests the page's side of the message channel against a fake launcher on `window`. `start` sets
 * the user agent and puts the bridges in place before the service is asked for; `say` then plays
 * the main process by calling the listeners that the service registered. After each test the spies
 * and the added window properties are removed.
 */
import { TestBed } from '@angular/core/testing';
import { IpcBridge, LauncherBridge } from './bridge';
import { DesktopEnvironmentService } from './desktop-environment.service';
import { IpcService } from './ipc.service';

/** A main process that answers by calling the page's listeners. */
class FakeLauncher implements LauncherBridge {
  readonly sent: unknown[][] = [];
  readonly opened: string[] = [];
  readonly listeners = new Map<string, Parameters<IpcBridge['on']>[1][]>();
  readonly ipcBridge: IpcBridge = {
    on: (channel, listener) =>
      this.listeners.set(channel, [...(this.listeners.get(channel) ?? []), listener]),
    // Registers nothing: the service builds its own `once` on `on`, and would hear no message if
    // it relied on the bridge's.
    once: () => undefined,
    send: (...message) => this.sent.push(message),
    removeAllListeners: (channel) => this.listeners.delete(channel),
  };
  readonly linkBridge = { open: (url: string) => this.opened.push(url) };
  readonly settingsBridge = { get: (key: string) => (key === '7' ? true : undefined) };

  say(channel: string, payload?: unknown): void {
    this.listeners.get(channel)?.forEach((listener) => listener({}, payload));
  }
}

describe('IpcService', () => {
  let launcher: FakeLauncher;

  function start(userAgent: string): IpcService {
    // The service reads the user agent anew at each call, so the spy has to last for the whole
    // test.
    vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent);
    launcher = new FakeLauncher();
    // Copies the launcher's own fields by reference, so what the bridges on `window` record lands
    // in this launcher's lists. `say` belongs to the prototype and is not copied.
    Object.assign(window, launcher);
    return TestBed.inject(IpcService);
  }

  afterEach(() => {
    vi.restoreAllMocks();
    Object.keys(launcher).forEach((name) => Reflect.deleteProperty(window, name));
  });

  it('gives every subscriber each message, until it leaves', () => {
    const ipc = start('Mozilla/5.0 Quorvel/1.0');
    const [bar, hub]: [number[], number[]] = [[], []];
    ipc.on('paused')?.subscribe((byte) => bar.push(byte));
    const leaving = ipc.on('paused')?.subscribe((byte) => hub.push(byte));

    launcher.say('paused', 10);
    leaving?.unsubscribe();
    launcher.say('paused', 20);

    // Both share one listener on the bridge, yet leaving ends only the second subscription: it
    // misses the 20, the first one doesn't.
    expect([bar, hub]).toEqual([[10, 20], [10]]);
  });

  it('hears one message with once, without completing', () => {
    const heard: string[] = [];
    const ipc = start('Mozilla/5.0 Quorvel/1.0');
    ipc.once('getPath-reply')?.subscribe({
      next: (path) => heard.push(path),
      complete: () => heard.push('completed'),
    });
    launcher.say('getPath-reply', '/games');
    launcher.say('getPath-reply', '/other');
    // `take(1)` drops `/other`, and the `NEVER` behind it keeps `completed` from being added.
    expect(heard).toEqual(['/games']);
  });

  it('sends messages, reads settings and opens links', () => {
    const ipc = start('Mozilla/5.0 Quorvel/1.0');
    ipc.send('uninstall', { id: 7, path: '/games/7' });
    ipc.openDialogDirectory();
    ipc.openExternalLink('https://quorvel.example');
    expect(launcher.sent).toEqual([
      ['uninstall', { id: 7, path: '/games/7' }],
      ['openChangeGamesDirectory'],
    ]);
    expect(launcher.opened).toEqual(['https://quorvel.example']);
    expect([ipc.get('7'), ipc.get('8')]).toEqual([true, undefined]);
  });

  it('does nothing in an ordinary browser', () => {
    // Contains the name, but not with a space before and a slash after it, so this doesn't count
    // as the launcher even though the bridges are on `window`.
    const ipc = start('Mozilla/5.0 (quorvel) Chrome/140');
    ipc.send('logout');
    ipc.openExternalLink('https://quorvel.example');
    expect(TestBed.inject(DesktopEnvironmentService).isDesktop).toBe(false);
    expect([ipc.on('aborted'), ipc.once('aborted'), ipc.get('7')]).toEqual(
      Array(3).fill(undefined),
    );
    expect([launcher.sent, launcher.opened, launcher.listeners.size]).toEqual([[], [], 0]);
  });
});
