import type { LauncherBridge } from '../../web/kernel/desktop/bridge.ts';

/** What a page tells the main process. */
export type PageCall =
  | { readonly type: 'message'; readonly name: string; readonly payload: readonly unknown[] }
  | { readonly type: 'link'; readonly url: string }
  | { readonly type: 'resized' };

/** What the main process tells a page. */
export type ShellCall =
  | { readonly type: 'message'; readonly name: string; readonly payload?: unknown }
  | { readonly type: 'setting'; readonly key: string; readonly value?: unknown };

export interface BridgePlace {
  readonly origin: string;
  /** Answers with all settings. */
  readonly settingsUrl: string;
  /** Global function through which a page calls the main process. */
  readonly caller: string;
  /** Key of the global symbol under which the main process finds the page's receiver. */
  readonly receiver: string;
}

/**
 * Runs in every document of a launcher window before the document's own scripts, so it can use
 * nothing but its argument. Only the launcher's pages, not framed ones, get the bridge.
 */
export function installBridge({ origin, settingsUrl, caller, receiver }: BridgePlace): void {
  type Listener = (event: unknown, ...payload: unknown[]) => void;
  const page = window as unknown as Record<string | symbol, unknown>;
  const callShell = page[caller] as (call: string) => void;
  delete page[caller];
  if (window !== window.top || location.origin !== origin) return;

  const call = (content: PageCall) => callShell(JSON.stringify(content));
  const openLink = (url: string) =>
    call({ type: 'link', url: new URL(url, document.baseURI).href });

  // Read with the first question, and then kept up to date by the main process: pages ask by the
  // hundred. Any earlier, it would delay the page.
  let known: Map<string, unknown> | undefined;
  const settings = () => {
    if (known) return known;
    const request = new XMLHttpRequest();
    request.open('GET', settingsUrl, false);
    request.send();
    return (known = new Map(Object.entries(JSON.parse(request.responseText))));
  };

  const listeners = new Map<string, Listener[]>();
  const listen = (channel: string, listener: Listener) =>
    void listeners.set(channel, [...(listeners.get(channel) ?? []), listener]);

  const bridge: LauncherBridge = {
    ipcBridge: {
      on: listen,
      once: (channel, listener) => {
        const first: Listener = (...message) => {
          const others = listeners.get(channel)?.filter((other) => other !== first) ?? [];
          listeners.set(channel, others);
          listener(...message);
        };
        listen(channel, first);
      },
      send: (name, ...payload) => call({ type: 'message', name, payload }),
      removeAllListeners: (channel) => void listeners.delete(channel),
    },
    linkBridge: { open: openLink },
    settingsBridge: { get: (key) => settings().get(key) },
  };
  for (const [name, part] of Object.entries(bridge)) {
    Object.defineProperty(window, name, { value: Object.freeze(part) });
  }

  Object.defineProperty(window, Symbol.for(receiver), {
    value: (said: ShellCall) => {
      if (said.type === 'message') {
        listeners.get(said.name)?.forEach((listener) => listener({}, said.payload));
      } else if (said.value === undefined) {
        known?.delete(said.key);
      } else {
        known?.set(said.key, said.value);
      }
    },
  });

  // New windows open in the system's browser, without one of ours flashing up before.
  window.open = (url) => {
    if (url) openLink(String(url));
    return null;
  };
  document.addEventListener('click', (event) => {
    const link = event.composedPath().find((node) => node instanceof HTMLAnchorElement);
    if (link?.target !== '_blank' || !link.href || event.defaultPrevented) return;
    event.preventDefault();
    openLink(link.href);
  });

  window.addEventListener('resize', () => call({ type: 'resized' }));
}
