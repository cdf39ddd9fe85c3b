/** What the launcher needs of the system it runs on, so that another shell could take this one's place. */
export interface NativeShell {
  /** However it came to its end: closed, quit by the player, or crashed. */
  readonly ended: Promise<void>;
  /**
   * A window with the launcher's own pages, which get the bridge. It opens where the last one was
   * closed, and as large.
   */
  openPages(): Promise<ShellWindow>;
  /** A window with somebody else's page, which gets no bridge. */
  openSite(options: SiteWindowOptions): Promise<ShellWindow>;
  /** Opens a web or mail address in the system's own program for it. */
  openLink(url: string): void;
  /**
   * The chosen folder, nothing when the user cancelled. The choice begins at the `present` one.
   * Throws `NoFolderDialogError`.
   */
  pickFolder(title: string, present: string): Promise<string | undefined>;
  /** Ends the shell with all its windows. */
  close(): Promise<void>;
}

/** This computer has no program that lets its user choose a folder. */
export class NoFolderDialogError extends Error {}

export interface WindowSize {
  readonly width: number;
  readonly height: number;
}

export interface SiteWindowOptions {
  /** Of the window until the site names it. */
  readonly title: string;
  readonly url: string;
  readonly size: WindowSize;
  /** Hears the address of each page that the window is about to show. */
  onVisit(url: string, window: ShellWindow): void;
}

export interface ShellWindow {
  /** The last known one, also after the window has closed. */
  readonly size: WindowSize;
  readonly isOpen: boolean;
  readonly closed: Promise<void>;
  /** A message that the player has to confirm. */
  alert(text: string): void;
  /** Puts it into the middle of the screen at once, unless it has that size already. */
  place(size: WindowSize): Promise<void>;
  /** Grows or shrinks where it is, for all to see. */
  resize(size: WindowSize): Promise<void>;
  /** Shows what it has shown first, loaded anew. */
  restart(): Promise<void>;
  /** Restores the window if it is minimised, and brings it to the front. */
  focus(): Promise<void>;
  /** Answers false where the player has not saved something: then it stays open. */
  close(): Promise<boolean>;
}

/** One of the launcher's pages, from its loading until its window closes or loads another one. */
export interface ShellPage {
  readonly window: ShellWindow;
  readonly gone: AbortSignal;
  /** Calls the page's listeners for that name. Without effect once the page is gone. */
  send(name: string, payload?: unknown): void;
}

export type HearMessage = (page: ShellPage, name: string, payload: readonly unknown[]) => void;
