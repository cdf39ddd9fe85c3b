import { spawnSync } from 'node:child_process';
import { findBrowser } from '../../app/shell/browser-path.ts';

/** Where a program of this computer lies, if it has it. */
export function pathOf(program: string): string | undefined {
  const { stdout } = spawnSync('sh', ['-c', `command -v ${program}`], { encoding: 'utf8' });
  return stdout?.trim() || undefined;
}

function install(packages: readonly string[]): void {
  const command = `apt-get install -y ${packages.join(' ')}`;
  if (process.platform !== 'linux' || process.getuid?.() !== 0 || !pathOf('apt-get')) {
    throw new Error(
      process.platform === 'linux'
        ? `Missing on this computer: ${packages.join(', ')}. Install them with: sudo ${command}`
        : 'Install Chromium, Chrome or Edge, or name your browser in QUORVEL_BROWSER.',
    );
  }
  console.log(`Installing ${packages.join(', ')} ...`);
  const script = `apt-get update -qq && DEBIAN_FRONTEND=noninteractive ${command} -qq`;
  const { status, stdout, stderr } = spawnSync('sh', ['-c', script], { encoding: 'utf8' });
  if (status !== 0) throw new Error(`${command} failed:\n${stdout}${stderr}`);
}

/** Path of the browser, installed first where that is possible without asking. */
export function ensureBrowser(): string {
  if (!findBrowser()) install(['chromium']);
  const browser = findBrowser();
  if (!browser) throw new Error('No browser found. Name one in QUORVEL_BROWSER.');
  return browser;
}

/** Windows need a display; test runs bring a virtual one on Linux. */
export function ensureVirtualDisplay(): void {
  if (process.platform === 'linux' && !pathOf('Xvfb')) install(['xvfb']);
}

/** The site is tested in these too, but a computer may do without them. */
export function addOtherBrowsers(): void {
  if (process.platform !== 'linux') return;
  for (const [program, name] of [
    ['WebKitWebDriver', 'webkit2gtk-driver'],
    ['firefox', 'firefox-esr'],
  ] as const) {
    try {
      if (!pathOf(program)) install([name]);
    } catch (error) {
      console.log(error instanceof Error ? error.message : error);
    }
  }
}

/** For the Windows installer, which is made on Linux too. */
export function ensureInstallerTools(): void {
  if (!pathOf('makensis')) install(['nsis']);
}
