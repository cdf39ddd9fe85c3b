import { homedir } from 'node:os';
import { join, resolve } from 'node:path';
import manifest from '../../package.json' with { type: 'json' };
import { packaged } from './packaged.ts';
import { findBrowser } from '../shell/browser-path.ts';
import type { Language } from '../shell/launcher-pages.ts';

/** What can be set from outside, by environment variables. */
export interface LauncherOptions extends LauncherFolders {
  readonly version: string;
  readonly language: Language;
  /** Path of the browser that shows the windows. */
  readonly browser: string;
  /** Folder with the built pages, one sub-folder for each language. */
  readonly pages: string;
  /** Origin of the public site. */
  readonly server: string;
  /** Origin of the storage bucket. */
  readonly bucket: string;
  readonly devtoolsPort: number | undefined;
}

interface LauncherFolders {
  /** For the launcher's own files. */
  readonly data: string;
  /** Where games go until the player chooses another folder. */
  readonly defaultGames: string;
  /** For the copy of the player's library. */
  readonly offline: string;
}

const NO_BROWSER: Record<Language, string> = {
  en: 'No browser found. Install Chromium, Chrome or Edge, or name it in QUORVEL_BROWSER.',
  es: 'No hay ningún navegador. Instala Chromium, Chrome o Edge, o indícalo en QUORVEL_BROWSER.',
};

type Environment = Readonly<Record<string, string | undefined>>;

function readFolders(
  env: Environment = process.env,
  platform: NodeJS.Platform = process.platform,
): LauncherFolders {
  const within = (appData: string, data = join(appData, 'Quorvel')): LauncherFolders => ({
    data,
    defaultGames: join(appData, 'Games'),
    offline: join(appData, 'Offline'),
  });
  if (env['QUORVEL_HOME']) {
    const home = resolve(env['QUORVEL_HOME']);
    return within(home, home);
  }
  if (platform === 'darwin') {
    const data = join(homedir(), 'Library', 'Application Support', 'Quorvel');
    return within('/Applications/QG', data);
  }
  if (platform === 'win32') {
    return within(env['APPDATA'] || join(homedir(), 'AppData', 'Roaming'));
  }
  return within(env['XDG_CONFIG_HOME'] || join(homedir(), '.config'));
}

/** The pages exist in English and Spanish; regional forms such as es-MX count as their language. */
export function pageLanguage(locale = Intl.DateTimeFormat().resolvedOptions().locale): Language {
  return locale.toLowerCase().split(/[-_]/)[0] === 'es' ? 'es' : 'en';
}

/** As the server reads them, with a slash at the end or without. */
const originOf = (address: string): string => new URL(address).origin;

export function readOptions(env: Environment = process.env): LauncherOptions {
  const browser = findBrowser(env);
  if (!browser) throw new Error(NO_BROWSER[pageLanguage()]);
  return {
    ...readFolders(env),
    version: packaged?.version ?? manifest.version,
    language: pageLanguage(),
    browser,
    pages: packaged
      ? join(import.meta.dirname, 'pages')
      : resolve(env['QUORVEL_PAGES'] || join(import.meta.dirname, '../../dist/desktop/browser')),
    server: packaged?.server ?? originOf(env['QUORVEL_SERVER'] || 'http://localhost:4300'),
    bucket: packaged?.bucket ?? originOf(env['QUORVEL_BUCKET'] || 'http://localhost:4400'),
    devtoolsPort: packaged ? undefined : Number(env['QUORVEL_DEVTOOLS_PORT']) || undefined,
  };
}
