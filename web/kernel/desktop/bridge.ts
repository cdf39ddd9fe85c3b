/** The channel between this page and the launcher's main process. */
export interface IpcBridge {
  on(channel: string, listener: (event: unknown, ...payload: unknown[]) => void): void;
  /** The listener is dropped after its first call. */
  once(channel: string, listener: (event: unknown, ...payload: unknown[]) => void): void;
  send(channel: string, ...payload: unknown[]): void;
  removeAllListeners(channel: string): void;
}

/** What the launcher's bridge script adds to `window`; absent in an ordinary browser. */
export interface LauncherBridge {
  readonly ipcBridge: IpcBridge;
  /** Opens links in the system's default browser. */
  readonly linkBridge: { open(url: string): void };
  /** Reads the launcher's settings file, fresh at each call; `undefined` for an absent key. */
  readonly settingsBridge: { get(key: string): unknown };
}
