/** What a visitor has pressed in a page before anybody could answer. */
export interface EarlyPresses {
  readonly elements: readonly HTMLElement[];
  /** Ended by the application, which answers from then on. */
  readonly waiting: AbortController;
}

/**
 * Stands in every drawn page and runs in the visitor's browser, so it uses nothing from outside.
 *
 * The page's scripts are many times as large as all that can be seen, and would share the line with
 * it. They begin once the largest picture is there. Whoever touches the page, types, or needs a page
 * of their own gets them at once, and so does whoever has them already.
 */
export function firstMoments(tokenKey: string, versionKey: string): void {
  const scripts = document.querySelectorAll<HTMLScriptElement>('script[type=held]');
  const version = [...scripts].map(({ src }) => src).join(' ');
  let storage: Storage | undefined;
  try {
    storage = localStorage;
  } catch {
    // The browser keeps nothing for this site.
  }

  const [visit] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  let leftAt = -Infinity;
  const load = (src: string, pause = 3000) => {
    const script = document.createElement('script');
    script.onload = () => storage?.setItem(versionKey, version);
    // The line has broken: without its scripts, the page would answer nobody.
    const retry = () => setTimeout(load, pause, src, Math.min(2 * pause, 60_000));
    // Who has followed a link still waits for its page. Firefox gives up scripts as soon as they do,
    // also for a download, which leaves them here. While the server starts again, a proxy in front of
    // it answers that there is none: better the page than that.
    const reload = ({ status }: Response) =>
      status >= 500 || performance.now() < leftAt + 8000 ? retry() : location.reload();
    script.onerror = () => {
      // Firefox and Safari never ask again for a script that a page has missed: another page does.
      if (pause === 3000 || visit?.type === 'reload') retry();
      else fetch(src, { cache: 'no-store' }).then(reload, retry);
    };
    // One after the other, as they stand in the page.
    document.body.append(Object.assign(script, { type: 'module', async: false, src }));
  };
  let hasStarted = false;
  const start = () => {
    if (hasStarted) return;
    hasStarted = true;
    for (const { src } of scripts) load(src);
    for (const link of document.querySelectorAll<HTMLLinkElement>('link[rel=held]')) {
      link.rel = 'modulepreload';
    }
  };

  const elements: HTMLElement[] = [];
  // Who presses again because nothing has happened wants it once.
  const keep = (element: HTMLElement) => {
    if (elements.includes(element)) elements.splice(elements.indexOf(element), 1);
    elements.push(element);
  };
  const waiting = new AbortController();
  Object.assign(window, { earlyPresses: { elements, waiting } satisfies EarlyPresses });
  const note = (event: Event) => {
    start();
    const target = event.target as HTMLElement;
    const control = target.closest<HTMLElement>('button, a');
    if (event.type === 'click') {
      // Links lead on by themselves, unless they only change something in this page.
      const leadsOn =
        control instanceof HTMLAnchorElement &&
        (control.href !== location.href || control.hash !== '');
      // The framework marks what waits for it, and then what it has brought to life.
      const isAlive = !control?.matches('[jsaction]') || Reflect.get(control, '__jsaction_fns');
      // The browser shows a heading itself. Shown again later, it would take readers back.
      if (leadsOn && !isAlive && control.pathname === location.pathname) {
        event.stopImmediatePropagation();
      }
      if (!control || leadsOn || isAlive) return;
      event.preventDefault();
      event.stopImmediatePropagation();
      keep(control);
    } else if (event.type === 'pointerdown') {
      // The button of a form that doesn't know yet that it is complete.
      if (control?.matches(':disabled')) keep(control);
    } else if (event.type === 'input') {
      // Whoever goes on typing has not sent it yet. The application only repeats what was typed.
      if (!event.isTrusted) return;
      const isMeant = (early: HTMLElement) =>
        early !== target && !early.closest('form')?.contains(target);
      elements.splice(0, elements.length, ...elements.filter(isMeant));
    } else if ((event as KeyboardEvent).key === 'Enter' && target.matches('input')) {
      keep(target);
    }
  };
  for (const type of ['click', 'pointerdown', 'keydown', 'input', 'wheel']) {
    addEventListener(type, note, { capture: true, signal: waiting.signal });
  }
  const leave = () => (leftAt = performance.now());
  addEventListener('beforeunload', leave, { signal: waiting.signal });

  // Who is signed in would take what asks them to log in for a lost sign-in, and their unpublished
  // game for a lost one. Their own page is on its way.
  if (storage?.getItem(tokenKey)) {
    for (const part of document.querySelectorAll('a[routerlink="/login"], app-not-found > h1')) {
      const { style } = part.parentElement!;
      style.visibility = 'hidden';
      // The sign-in may have ended meanwhile, in another tab. Then the application keeps this page.
      waiting.signal.addEventListener('abort', () => (style.visibility = ''));
    }
  }

  // Nothing of what follows must be missing for the scripts to begin.
  setTimeout(start, 5000);
  addEventListener('load', () => setTimeout(start, 300));
  document.addEventListener('visibilitychange', start);
  if (document.hidden || storage?.getItem(tokenKey) || storage?.getItem(versionKey) === version) {
    start();
  }

  const paint = 'largest-contentful-paint';
  if (hasStarted || !PerformanceObserver.supportedEntryTypes?.includes(paint)) return;
  const seenArea = (image: HTMLImageElement) => {
    const { left, right, top, bottom } = image.getBoundingClientRect();
    const width = Math.min(right, innerWidth) - Math.max(left, 0);
    const height = Math.min(bottom, innerHeight) - Math.max(top, 0);
    return Math.max(width, 0) * Math.max(height, 0);
  };
  new PerformanceObserver((list) => {
    const { size } = list.getEntries().at(-1) as PerformanceEntry & { size: number };
    const isLarger = (image: HTMLImageElement) => !image.complete && seenArea(image) > size;
    if (!hasStarted && ![...document.images].some(isLarger)) start();
  }).observe({ type: paint, buffered: true });
}
