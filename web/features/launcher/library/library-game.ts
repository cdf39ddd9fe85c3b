import { AppConstants } from '@kernel/environment/app-constants';
import type { LibraryGame } from '@kernel/records/game';
import { computerSystem, versionField } from '../downloads/computer';

/** What the launcher's settings tell of a game's builds on this computer. */
export interface InstalledBuilds {
  readonly isInstalled: boolean;
  readonly isHtmlInstalled: boolean;
  /** Says something only of an installed build. */
  readonly hasUpdate: boolean;
  readonly hasHtmlUpdate: boolean;
}

interface LibraryGameState extends InstalledBuilds {
  readonly isInstalling: boolean;
  readonly isOnQueue: boolean;
  readonly isPaused: boolean;
}

/** A game as the library shows it. */
export type ShownGame = LibraryGame & { readonly state: LibraryGameState };

export type InstalledGame = LibraryGame & { readonly state: InstalledBuilds };

export function installedBuilds(
  game: LibraryGame,
  setting: (key: string) => unknown,
): InstalledBuilds {
  // Versions may be numbers on one side and texts on the other. A withdrawn build has none, and what
  // is installed stays the newest.
  const isCurrent = (field: 'windowsVersion' | 'linuxVersion' | 'htmlVersion') =>
    !game[field] || setting(game.id + field) == game[field];
  const isHtmlInstalled = setting(`${game.id}html`) === true;
  const native = versionField();
  return {
    isInstalled: setting(String(game.id)) === true,
    isHtmlInstalled,
    hasUpdate: native !== undefined && !isCurrent(native),
    hasHtmlUpdate: isHtmlInstalled && !isCurrent('htmlVersion'),
  };
}

const isInstalled = ({ state }: InstalledGame) => Number(state.isInstalled);
const isPlayable = ({ htmlFile }: InstalledGame) => Number(Boolean(htmlFile));

export const byInstalledThenTitle = (a: InstalledGame, b: InstalledGame) =>
  isInstalled(b) - isInstalled(a) || a.title.localeCompare(b.title);

/** Among the games that are not installed, those that can be played in a page come first. */
export const byInstalledThenHtml = (a: InstalledGame, b: InstalledGame) =>
  isInstalled(b) - isInstalled(a) || isPlayable(b) - isPlayable(a) || byInstalledThenTitle(a, b);

export const hasNativeBuild = ({ windowsFile, linuxFile }: LibraryGame) =>
  Boolean(windowsFile || linuxFile);

/** Whether there is a native build for this computer. */
export const runsHere = ({ windowsFile, linuxFile }: LibraryGame) =>
  Boolean(computerSystem() === 'Linux' ? linuxFile : windowsFile);

/** Address of a game's picture: a file of the bucket, or the picture itself in an offline record. */
export const picture = (image: string) =>
  image.startsWith('data:') ? image : `${AppConstants.BUCKET}/games/${image}`;
