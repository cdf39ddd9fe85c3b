/*
 * Drives the hosting page through real DOM events and elements, and checks what it leaves behind
 * once it is destroyed. Three tests enter and leave the component; the last one calls the link
 * service directly. All of them share one document, and link elements stay in its head, so the
 * first test's counts need a document in which the page was not entered before.
 */
import { TestBed } from '@angular/core/testing';
import { LinkService } from './link.service';
import { MinigameComponent } from './minigame.component';

const sourcesIn = (host: HTMLElement) =>
  [...host.querySelectorAll('script')].map((script) =>
    script.getAttribute('src')?.split('/').at(-1),
  );

describe('MinigameComponent', () => {
  beforeEach(() => TestBed.configureTestingModule({ imports: [MinigameComponent] }));

  it('loads the scripts in order, each time it is entered', async () => {
    // Each entry adds three links, the manifest and two icons, and leaving removes none: 3 after
    // the first round, 6 after the second.
    for (const links of [3, 6]) {
      const fixture = TestBed.createComponent(MinigameComponent);
      document.body.append(fixture.nativeElement);
      await fixture.whenStable();
      const scripts = [...fixture.nativeElement.querySelectorAll('script')];
      expect(sourcesIn(fixture.nativeElement)).toEqual([
        'dom.js',
        'offline.js',
        'runtime.js',
        'start.js',
      ]);
      // A script element made in code is async unless told otherwise; with false, the four run in
      // the order of insertion.
      expect(scripts.every((script) => !script.async)).toBe(true);
      expect(document.querySelectorAll('link[href*="boss-fight"]').length).toBe(links);
      fixture.destroy();
    }
  });

  it('keeps the arrow keys from scrolling, but no other key and no field, while it is shown', async () => {
    // dispatchEvent returns false when a listener called preventDefault on a cancelable event,
    // hence the negation. The event must bubble to reach the listener on window from a field.
    const isBlocked = (key: string, on: EventTarget = window) =>
      !on.dispatchEvent(new KeyboardEvent('keydown', { key, cancelable: true, bubbles: true }));
    const search = document.body.appendChild(document.createElement('input'));
    const fixture = TestBed.createComponent(MinigameComponent);
    await fixture.whenStable();
    expect([' ', 'ArrowUp', 'ArrowLeft', 'Enter', 'a'].map((key) => isBlocked(key))).toEqual([
      true,
      true,
      true,
      false,
      false,
    ]);
    expect(isBlocked(' ', search)).toBe(false);
    fixture.destroy();
    search.remove();
    expect(isBlocked('ArrowUp')).toBe(false);
  });

  it("removes the game's own service worker when it is left, and leaves that of the site", async () => {
    const base = new URL('assets/boss-fight/', document.baseURI).href;
    // The first scope is only the beginning of the game's folder address, so it does not start
    // with that folder and its worker has to survive.
    const workers = [document.baseURI, base].map((scope) => ({ scope, unregister: vi.fn() }));
    vi.spyOn(navigator.serviceWorker, 'getRegistrations').mockResolvedValue(
      workers as unknown as ServiceWorkerRegistration[],
    );
    const fixture = TestBed.createComponent(MinigameComponent);
    await fixture.whenStable();
    fixture.destroy();
    // ngOnDestroy does not wait for the removal. The workers are visited in order, so the first
    // has been passed over once the second is unregistered.
    await vi.waitFor(() => expect(workers[1]!.unregister).toHaveBeenCalled());
    expect(workers[0]!.unregister).not.toHaveBeenCalled();
  });
});

it('a document without a head costs only the link', () => {
  const report = vi.spyOn(console, 'error').mockReturnValue(undefined);
  vi.spyOn(document, 'head', 'get').mockReturnValue(null as unknown as HTMLHeadElement);
  TestBed.configureTestingModule({ providers: [LinkService] });
  TestBed.inject(LinkService).addTag({ rel: 'manifest' });
  expect(report.mock.calls[0]).toEqual([
    'Error within linkService : ',
    new Error('<head> not found within DOCUMENT.'),
  ]);
  // Gives document.head back, which would otherwise still read as null.
  vi.restoreAllMocks();
});
