import { accessSync, constants, readFileSync, realpathSync, statSync } from 'node:fs';
import { homedir } from 'node:os';
import { basename, delimiter, join, relative } from 'node:path';

const NAMES = [
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'microsoft-edge',
];

const MAC_PLACES = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  '/Applications/Microsoft Edge.app/Contents/MacOS/Microsoft Edge',
];

const WINDOWS_PLACES = [
  'Google/Chrome/Application/chrome.exe',
  'Chromium/Application/chrome.exe',
  'Microsoft/Edge/Application/msedge.exe',
];

function isExecutable(file: string): boolean {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

function usualPlaces(env: NodeJS.ProcessEnv): string[] {
  if (process.platform === 'darwin') return MAC_PLACES;
  if (process.platform === 'win32') {
    return [env['PROGRAMFILES'], env['PROGRAMFILES(X86)'], env['LOCALAPPDATA']]
      .filter((folder) => folder !== undefined)
      .flatMap((folder) => WINDOWS_PLACES.map((place) => join(folder, place)));
  }
  return (env['PATH'] ?? '')
    .split(delimiter)
    .flatMap((folder) => NAMES.map((name) => join(folder, name)));
}

const LARGEST_SCRIPT = 16 * 1024;

/** Ubuntu's Chromium is one; its package for apt only holds a script that starts it. */
function isSnap(browser: string): boolean {
  try {
    const file = realpathSync(browser);
    if (basename(file) === 'snap') return true;
    const isScript = statSync(file).size <= LARGEST_SCRIPT;
    return isScript && readFileSync(file, 'utf8').includes('/snap/bin/');
  } catch {
    return false; // A name that only the system finds.
  }
}

/** Where the browser keeps what is its own. A snap gets into no hidden folder but those of its own. */
export function profileFolder(browser: string, data: string): string {
  return relative(homedir(), data).startsWith('.') && isSnap(browser)
    ? join(homedir(), 'snap', 'chromium', 'common', 'quorvel')
    : join(data, 'browser');
}

/** The Chromium-family browser of this computer: the one of QUORVEL_BROWSER, else the first found. */
export function findBrowser(env: NodeJS.ProcessEnv = process.env): string | undefined {
  return env['QUORVEL_BROWSER'] || usualPlaces(env).find(isExecutable);
}
