/*
 * Builds the launcher out of its parts and owns its life until the process may exit. `start` loads
 * the settings, clears up after an interrupted run, starts the browser, connects the parts and
 * opens the windows last. What a page says goes from the shell through the channel to the handlers
 * that the parts serve there; a changed setting goes the other way, straight from the settings to
 * the shell. The end can begin with the browser, with the last window or from outside, and all of
 * these share one promise in `#ending`.
 */
import { join } from 'node:path';
import { Channel } from './channel/channel.ts';
import { DownloadRecord } from './downloads/download-record.ts';
import { Downloads } from './downloads/downloads.ts';
import { recoverDownload } from './downloads/recovery.ts';
import { finishRemovals } from './games/build-removal.ts';
import { GAMES_FOLDER, GameFolders } from './games/game-folders.ts';
import { HtmlGames } from './games/html-games.ts';
import { InstallStatus } from './games/install-status.ts';
import { LibraryFiles } from './games/library-files.ts';
import { OfflineLibrary } from './games/offline-library.ts';
import type { LauncherOptions } from './settings/launcher-options.ts';
import { LauncherSettings } from './settings/launcher-settings.ts';
import { profileFolder } from './shell/browser-path.ts';
import { ChromiumShell } from './shell/chromium-shell.ts';
import { FIRST_SIZES, LauncherWindows } from './windows/launcher-windows.ts';
import { splash } from './windows/splash.ts';

/**
 * `start` picks by `options.language` and has no fallback, so a new language needs both texts
 * here.
 */
const TEXTS = {
  en: {
    pickFolder: 'Choose a folder for your games',
    noPicker: 'This computer has no program to choose a folder. Install zenity or kdialog.',
  },
  es: {
    pickFolder: 'Elige una carpeta para tus juegos',
    noPicker: 'Este ordenador no tiene un programa para elegir carpetas. Instala zenity o kdialog.',
  },
};

/** The running launcher: its windows, and everything that their pages ask of this computer. */
export class Launcher {
  readonly #windows: LauncherWindows;
  readonly #downloads: Downloads;
  readonly #library: LibraryFiles;
  readonly #htmlGames: HtmlGames;
  readonly #shell: ChromiumShell;
  readonly #onEnd: () => void;
  /**
   * Set by the first `end` and never cleared. From then on `bringToFront` answers false.
   */
  #ending: Promise<void> | undefined;

  private constructor(parts: {
    windows: LauncherWindows;
    downloads: Downloads;
    library: LibraryFiles;
    htmlGames: HtmlGames;
    shell: ChromiumShell;
    onEnd: () => void;
  }) {
    this.#windows = parts.windows;
    this.#downloads = parts.downloads;
    this.#library = parts.library;
    this.#htmlGames = parts.htmlGames;
    this.#shell = parts.shell;
    this.#onEnd = parts.onEnd;
  }

  static async start(options: LauncherOptions, onEnd: () => void): Promise<Launcher> {
    const { data, language, server, bucket } = options;
    const settings = new LauncherSettings(join(data, 'settings.json'));
    // Only fills an absent or empty entry, so the player's own choice outlives later starts.
    if (!settings.text(GAMES_FOLDER)) settings.change({ [GAMES_FOLDER]: options.defaultGames });

    const folders = new GameFolders(settings);
    const status = new InstallStatus(settings);
    const record = new DownloadRecord(settings);
    // What an earlier run left half done is settled before any page can ask for games. A failure
    // here is only logged; one in `htmlGames.start()` rejects the whole start.
    await recoverDownload({ folders, record, status }).catch((error) => console.error(error));
    await finishRemovals(folders, status).catch((error) => console.error(error));
    const htmlGames = new HtmlGames(folders, settings);
    await htmlGames.start();

    const channel = new Channel();
    // The channel has no handlers yet. They are added below, before `windows.open()`.
    const shell = await ChromiumShell.start({
      executable: options.browser,
      profile: profileFolder(options.browser, data),
      firstSizes: FIRST_SIZES,
      splash: splash(options.pages, language),
      devtoolsPort: options.devtoolsPort,
      pages: options.pages,
      language,
      site: server,
      product: `Quorvel/${options.version}`,
      hearMessage: (page, name, payload) => void channel.receive(page, name, payload),
      readSettings: () => settings.all(),
    });
    // Earlier changes, such as the default folder above, need no telling: a page reads all
    // settings with its first question.
    settings.onChange = (key, value) => shell.tellSetting(key, value);

    const downloads = new Downloads({ folders, record, status, bucket });
    const windows = new LauncherWindows({
      shell,
      settings,
      site: server,
      // `launcher` is declared further down. This works because the callback runs later; called
      // before that line, it would throw.
      onAllClosed: () => void launcher.endUnlessNeeded(),
    });
    const { pickFolder: pickerTitle, noPicker } = TEXTS[language];
    const library = new LibraryFiles({
      settings,
      folders,
      status,
      htmlGames,
      shell,
      pickerTitle,
      noPicker,
    });
    for (const part of [windows, downloads, status, library, new OfflineLibrary(options.offline)]) {
      channel.serve(part.handlers);
    }

    const launcher = new Launcher({ windows, downloads, library, htmlGames, shell, onEnd });
    // Covers a browser that crashes. When `#end` has closed the shell itself, this only gets the
    // promise that exists already.
    void shell.ended.then(() => launcher.end());
    await windows.open();
    return launcher;
  }

  /** Answers false when it is too late for that. */
  async bringToFront(): Promise<boolean> {
    // Asked again afterwards, because the end can begin while the windows are coming to the front.
    if (!this.#ending) await this.#windows.bringToFront();
    return !this.#ending;
  }

  /**
   * Answers false when the player waits for a game, has not saved something, or has closed the
   * windows before.
   */
  async closeWindows(): Promise<boolean> {
    // While a download is busy, the windows aren't even asked to close.
    return !this.#downloads.isBusy && this.#windows.close();
  }

  /** No window is open. On a Mac, programs stay for the next one. */
  async endUnlessNeeded(): Promise<void> {
    if (process.platform === 'darwin') return;
    // Leaves `#ending` unset, so that `bringToFront` still works meanwhile. `end` then runs this
    // work again, so both parts must bear a second call.
    await this.#endWork();
    // While a game was being unpacked, the player may have come back.
    if (!(await this.#windows.isAnyNeeded())) await this.end();
  }

  /** What is being downloaded waits for the next start; what is being unpacked or removed doesn't. */
  end(): Promise<void> {
    return (this.#ending ??= this.#end());
  }

  async #endWork(): Promise<void> {
    await Promise.all([this.#downloads.end(), this.#library.end()]);
  }

  async #end(): Promise<void> {
    await this.#endWork();
    // The browser may be gone already, which must not keep the rest from ending. `#onEnd` comes
    // last because it may exit the process.
    await this.#shell.close().catch(() => undefined);
    await this.#htmlGames.close();
    this.#onEnd();
  }
}
