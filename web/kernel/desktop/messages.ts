// What the pages and the launcher's main process say to each other: names and payloads.
// Types only, so that the main process can import this file too.

/** Messages from a page to the main process, each with its payload, if it has one. */
export interface PageMessages {
  /** A token was already stored when the application started. */
  loged: [];
  login: [];
  logout: [];
  /** The login window shows the registration form. */
  'open-register': [];
  /** The login window shows the login form again. */
  register: [];
  /** Opens a sign-in provider's start address; answered by `auth-success` or `auth-pending`. */
  OAuth: [startUrl: string];

  download: [request: DownloadRequest];
  pause: [];
  abort: [];
  play: [{ readonly id: number | string }];
  /** `path` is the build folder that the page means. */
  uninstall: [{ readonly id: number | string; readonly path: string }];
  'update-game-status': [update: GameStatusUpdate];
  /** The game is now in the user's library, not installed yet. */
  'storage-game-status': [gameId: number];
  /** Answered by `game-status`. */
  'get-game-status': [gameId: number | string];
  /** Answered by `paused-download`. */
  'get-paused-download': [];
  /** Answered by `followed` when a page that is gone has left a download running. */
  'follow-download': [];

  getPath: [];
  'change-path': [gamesFolder: string];
  openChangeGamesDirectory: [];
  'scan-games': [{ readonly apply: boolean }];
  'get-html-game-path': [gameId: string];

  'store-game-offline': [record: OfflineGameRecord];
  'get-store-games-offline': [];
  'remove-store-game-offline': [title: string];
  /** Of which of these games there is no record; answered by `missing-offline-games`. */
  'get-missing-offline-games': [titles: readonly string[]];
}

/** Messages from the main process to the page that asked. */
export interface LauncherMessages {
  /** The access token of a provider sign-in. */
  'auth-success': string;
  /** The temporary token of a provider sign-in that still needs a two-factor code. */
  'auth-pending': string;

  'download-status': DownloadStatus;
  /** The whole archive is here; unpacking begins. */
  downloaded: undefined;
  /** Whether it was the HTML build. */
  installed: boolean;
  /** From now on this page hears of the download. */
  followed: FollowedDownload;
  /** The byte from which the download can go on. */
  paused: number;
  /** Why it has been paused without the player's wish. */
  'download-failed': DownloadFailure;
  /** Nothing when the player aborted it. */
  aborted: DownloadFailure | undefined;
  /** The game is installed, but its archive could not be deleted for lack of space. */
  'disk-full': undefined;
  /** The game's id. */
  uninstalled: string;
  /** The id of a game that stays as it is: it is running, or its files can't be removed. */
  'uninstall-failed': string;
  /** The id of a game that could not be started: the player may have deleted its folder. */
  'play-failed': string;

  'getPath-reply': string;
  /** "refused" when the launcher can't write to the folder. */
  'change-path-reply': 'ok' | 'refused';
  /** The chosen folders; none when the picker was cancelled. */
  directoryChanged: readonly string[];
  'scaned-games': { readonly scannedGames: number };
  /** Nothing when the installed copy is gone. */
  'html-game-path': string | undefined;
  /** The settings key `<id>`. */
  'game-status': boolean | undefined;
  /** A `PausedDownloadRecord` as JSON text. */
  'paused-download': string | undefined;
  'stored-offline-games': { readonly games: readonly OfflineGameRecord[] };
  /** Their titles. */
  'missing-offline-games': readonly string[];
}

export interface DownloadRequest {
  /** One for each part, in order; their query parameter `Range` holds the part's bytes. */
  readonly urls: readonly string[];
  /** Storage path of the archive; its last segment is the file's name. */
  readonly fileName: string;
  readonly fileSize: number;
  /** The library's record of the game. */
  readonly game: { readonly id: number };
  readonly isHtml: boolean;
  readonly os: 'Windows' | 'Linux';
}

/**
 * Why a download ended by itself. `no-access`: the games folder can't be written to; `occupied`: the
 * player's own files lie where the game belongs; `damaged`: the archive can't be unpacked; `server`:
 * the storage doesn't have what was asked for; `replaced`: there is another archive since the
 * download began.
 */
export type DownloadFailure =
  'no-space' | 'no-access' | 'occupied' | 'server' | 'damaged' | 'replaced' | 'unknown';

export interface DownloadStatus {
  /** Whole percent. */
  readonly progress: number;
  /** Megabytes (1048576 bytes) a second, averaged over the current run. */
  readonly speed: number;
  /** Remaining seconds. */
  readonly eta: number;
  readonly downloadedBytes: number;
  readonly fileSize: number;
  /** The connection is lost. The download goes on by itself once it is back. */
  readonly isWaiting: boolean;
}

export interface FollowedDownload extends Pick<DownloadRequest, 'game' | 'isHtml'> {
  /** The whole archive is here. */
  readonly isUnpacking: boolean;
  /** Missing as long as no byte has come. */
  readonly status: DownloadStatus | undefined;
}

export interface GameStatusUpdate {
  readonly id: number | string;
  readonly status: boolean;
  /** The status is that of the HTML build, not of the native one. */
  readonly isHtmlGame?: boolean;
  readonly windowsVersion?: string;
  readonly linuxVersion?: string;
  readonly macVersion?: string;
  readonly htmlVersion?: string;
}

/** Kept as JSON text under the settings key `paused`. */
export interface PausedDownloadRecord {
  readonly lastByte: number;
  readonly fileName: string;
  readonly game: { readonly id: number };
  readonly fileSize: number;
  readonly isHtmlGame: boolean;
}

/** What the launcher keeps of a game, so that the library opens without a connection. */
export interface OfflineGameRecord {
  readonly id: number;
  readonly title: string;
  readonly developer: unknown;
  /** A data URL, like `images`. */
  readonly cover: string;
  readonly date: unknown;
  readonly genres: readonly unknown[];
  readonly shortDescription: string;
  readonly requirements: unknown;
  readonly windowsFile: string | null;
  readonly macFile: string | null;
  readonly linuxFile: string | null;
  readonly windowsVersion: string | null;
  readonly macVersion: string | null;
  readonly linuxVersion: string | null;
  readonly images: readonly string[];
  readonly inAccountSince: Date | string;
  readonly urlIdentifier: string | null;
  readonly hasUpdate: boolean;
  readonly isInstalled: boolean;
}
