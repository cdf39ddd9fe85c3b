/*
 * Keeps the state of installed games as flat settings: a flag for each build and a text for each
 * known version. An update from a page and the end of an installation both go through `update`,
 * which writes flag and versions in one change. For game 7 the keys are "7" for the native build,
 * "7html" for the HTML one and, say, "7linuxVersion".
 */
import type { DownloadRequest, GameStatusUpdate } from '../../web/kernel/desktop/messages.ts';
import type { Handlers } from '../channel/channel.ts';
import type { LauncherSettings } from '../settings/launcher-settings.ts';
import { gameId } from './game-folders.ts';

const VERSIONS = ['linuxVersion', 'windowsVersion', 'htmlVersion', 'macVersion'] as const;

type Versions = Partial<Record<(typeof VERSIONS)[number], string | null>>;

/** Which builds are installed, and in which versions. The pages read it from the settings. */
export class InstallStatus {
  readonly #settings: LauncherSettings;

  readonly handlers = {
    'update-game-status': (_caller, update) => this.update(update),
    'storage-game-status': (_caller, id) => this.#settings.change({ [gameId(id)]: false }),
    'get-game-status': (caller, id) => {
      const status = this.#settings.get(gameId(id));
      // A game that was never recorded has no boolean here, and the page gets undefined.
      caller.reply('game-status', typeof status === 'boolean' ? status : undefined);
    },
  } satisfies Partial<Handlers>;

  constructor(settings: LauncherSettings) {
    this.#settings = settings;
  }

  update({ id, status, isHtmlGame, ...versions }: GameStatusUpdate): void {
    const key = gameId(id);
    this.#settings.change({
      [isHtmlGame ? `${key}html` : key]: status,
      ...this.#given(key, versions),
    });
  }

  isInstalled({ game, isHtml }: Pick<DownloadRequest, 'game' | 'isHtml'>): boolean {
    return this.#settings.get(isHtml ? `${game.id}html` : String(game.id)) === true;
  }

  /** A new build, in the version that the page knew when it asked for it. */
  installed({ game, isHtml, os }: Omit<DownloadRequest, 'urls'>): void {
    const name = isHtml ? 'htmlVersion' : os === 'Linux' ? 'linuxVersion' : 'windowsVersion';
    const version = (game as Versions)[name] ?? undefined;
    this.update({ id: game.id, status: true, isHtmlGame: isHtml, [name]: version });
  }

  /**
   * Empty, null and absent versions are left out, so they never overwrite a recorded one: after
   * "1.0", an update with `linuxVersion: ''` still leaves "1.0".
   */
  #given(key: string, versions: Versions): Record<string, string> {
    return Object.fromEntries(
      VERSIONS.flatMap((name) => (versions[name] ? [[key + name, versions[name]]] : [])),
    );
  }
}
