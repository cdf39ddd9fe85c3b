/*
 * Answers the pages' requests to start, remove and count games and to choose the games folder.
 * Each request becomes a path through the shared `GameFolders`, the work on files is left to the
 * starter and removal functions, and the outcome goes back as a reply to the caller. The settings
 * hold what is installed: a removal clears one flag, while a scan can rebuild them from the
 * folder. Before the launcher quits, `end` has to be awaited, as removals may outlive the page
 * that asked for them.
 */
import { readdir } from 'node:fs/promises';
import { join, resolve } from 'node:path';
import type { Caller, Handlers } from '../channel/channel.ts';
import { PAUSED, UNFINISHED } from '../downloads/download-record.ts';
import type { LauncherSettings } from '../settings/launcher-settings.ts';
import type { NativeShell } from '../shell/native-shell.ts';
import { removeBuild } from './build-removal.ts';
import {
  GAMES_FOLDER,
  canWrite,
  existingPart,
  exists,
  gameId,
  isGameId,
  type GameFolders,
} from './game-folders.ts';
import { readManifest, startGame } from './game-starter.ts';
import { HTML_GAMES_PORT, type HtmlGames } from './html-games.ts';
import type { InstallStatus } from './install-status.ts';

/** Milliseconds until a game shows. Whoever clicks again meanwhile doesn't want it twice. */
const START_TIME = 3000;

interface LibraryFilesOptions {
  readonly settings: LauncherSettings;
  readonly folders: GameFolders;
  readonly status: InstallStatus;
  readonly htmlGames: HtmlGames;
  readonly shell: Pick<NativeShell, 'pickFolder'>;
  readonly pickerTitle: string;
  readonly noPicker: string;
}

/** Plays, removes and finds the games on this computer. */
export class LibraryFiles {
  readonly #options: LibraryFilesOptions;
  /**
   * Ids whose start was asked for less than `START_TIME` ago. Only the timer takes them out, so a
   * failed start also blocks the next click until then.
   */
  readonly #starting = new Set<string>();
  #removals: Promise<unknown> = Promise.resolve();

  readonly handlers = {
    getPath: (caller) => caller.reply('getPath-reply', this.#options.folders.root),
    'change-path': async (caller, folder) => {
      const isFit = await canWrite(folder);
      if (isFit) this.#options.settings.change({ [GAMES_FOLDER]: folder });
      caller.reply('change-path-reply', isFit ? 'ok' : 'refused');
    },
    openChangeGamesDirectory: (caller) => this.#pickFolder(caller),
    'scan-games': async (caller, { apply }) =>
      caller.reply('scaned-games', { scannedGames: await this.#scan(apply) }),
    'get-html-game-path': async (caller, id) => {
      const { folders, htmlGames } = this.#options;
      const isThere = await exists(join(folders.build(id, true), 'index.html'));
      caller.reply('html-game-path', isThere ? htmlGames.addressOf(gameId(id)) : undefined);
    },
    uninstall: (caller, { id, path }) => {
      const removal = this.#uninstall(caller, gameId(id), path);
      // Removals run side by side; only the waiting is chained. `allSettled` keeps the chain from
      // rejecting, so one failure can't end the wait for the others.
      this.#removals = Promise.allSettled([this.#removals, removal]);
      return removal;
    },
    play: (caller, { id }) => this.#play(caller, gameId(id)),
  } satisfies Partial<Handlers>;

  constructor(options: LibraryFilesOptions) {
    this.#options = options;
  }

  /** Leaves no game half removed. */
  async end(): Promise<void> {
    await this.#removals;
  }

  async #play(caller: Caller, id: string): Promise<void> {
    if (this.#starting.has(id)) return;
    this.#starting.add(id);
    // `unref` lets the process quit without waiting for this timer.
    setTimeout(() => this.#starting.delete(id), START_TIME).unref();
    try {
      await startGame(this.#options.folders.build(id, false));
    } catch (error) {
      console.error('The game did not start:', error);
      caller.reply('play-failed', id);
    }
  }

  async #pickFolder(caller: Caller): Promise<void> {
    const { folders, shell, pickerTitle, noPicker } = this.#options;
    try {
      const folder = await shell.pickFolder(pickerTitle, existingPart(folders.root));
      caller.reply('directoryChanged', folder ? [folder] : []);
    } catch (error) {
      console.error(error);
      caller.window.alert(noPicker);
      caller.reply('directoryChanged', []);
    }
  }

  /** Only ever removes one of the game's two build folders. */
  async #uninstall(caller: Caller, id: string, path: string): Promise<void> {
    const { folders, status } = this.#options;
    const html = folders.build(id, true);
    // The page's path only chooses between two folders that are built from the id, and is never
    // removed itself. For game 7, "html\7" and "html/7/" below the games folder both mean the HTML
    // build; whatever doesn't match means the native one.
    const isHtmlGame = resolve(path.replaceAll('\\', '/')) === resolve(html);
    const folder = isHtmlGame ? html : folders.build(id, false);
    try {
      // The flag is cleared in a callback, because `removeBuild` has to time it against the moving
      // and deleting of the files.
      await removeBuild(folder, () => status.update({ id, status: false, isHtmlGame }));
    } catch (error) {
      console.error(error);
      return caller.reply('uninstall-failed', id);
    }
    caller.reply('uninstalled', id);
  }

  /** Counts the installed games; `apply` also makes the settings say what the folder holds. */
  async #scan(apply: boolean): Promise<number> {
    const { folders, settings } = this.#options;
    const root = folders.root;
    const entries = await readdir(root, { withFileTypes: true }).catch(() => []);
    const found: Record<string, string | boolean> = {};
    let scannedGames = 0;

    for (const { name } of entries.filter((entry) => entry.isDirectory() && isGameId(entry.name))) {
      const folder = join(root, name);
      if (!(await exists(join(folder, 'manifest.json')))) continue;
      scannedGames++;
      found[name] = true;
      // An unreadable manifest costs the game only its version; it is counted and marked as
      // installed already.
      const { version } = await readManifest(folder).catch(() => ({ version: undefined }));
      if (version) {
        found[`${name}version`] = version;
        // What the library compares with the newest version.
        found[`${name}${process.platform === 'linux' ? 'linux' : 'windows'}Version`] = version;
      }
    }

    // These names may be of files too; looking for `index.html` inside sorts them out. A missing
    // `html` folder simply means no builds.
    const htmlBuilds = await readdir(join(root, 'html')).catch(() => []);
    for (const id of htmlBuilds.filter(isGameId)) {
      if (!(await exists(join(folders.build(id, true), 'index.html')))) continue;
      found[`${id}html`] = true;
    }

    if (apply) {
      // Whatever isn't kept here or found in the folder is dropped from the settings, so a new
      // setting that must survive a scan has to join this list.
      const kept = [GAMES_FOLDER, HTML_GAMES_PORT, PAUSED, UNFINISHED];
      // No file of an HTML build tells its version, and the player may come back to this folder.
      const isKept = (key: string) => kept.includes(key) || key.endsWith('htmlVersion');
      const removed = Object.keys(settings.all()).filter((key) => !isKept(key));
      // `found` comes last so that it wins: an installed "7" is first set to undefined, then to
      // true, while a vanished "3" stays undefined and is removed. One single change means that
      // nobody sees the library empty in between.
      settings.change({
        ...Object.fromEntries(removed.map((key) => [key, undefined])),
        ...found,
      });
    }
    return scannedGames;
  }
}
