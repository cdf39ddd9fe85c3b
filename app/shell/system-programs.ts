import { execFile, spawn } from 'node:child_process';
import { promisify } from 'node:util';
import { NoFolderDialogError } from './native-shell.ts';

const run = promisify(execFile);

const OPENERS: Partial<Record<NodeJS.Platform, readonly [string, ...string[]]>> = {
  darwin: ['open'],
  win32: ['rundll32', 'url.dll,FileProtocolHandler'],
};

/** Opens a web or mail address in the program that the system has for it. */
export function openInSystem(url: string): void {
  if (!/^(https?|mailto):/i.test(url)) {
    console.error('Not a link for the system to open:', url);
    return;
  }
  const [command, ...args] = OPENERS[process.platform] ?? ['xdg-open'];
  spawn(command, [...args, url], { stdio: 'ignore', detached: true })
    .on('error', (error) => console.error(`The system opens no link (${command}):`, error.message))
    .unref();
}

/** Tells the player something without a window, on systems that have a program for it. */
export function showNotice(text: string): void {
  spawn('notify-send', ['Quorvel Games', text], { stdio: 'ignore' }).on('error', () => undefined);
}

type Dialog = readonly [command: string, ...args: string[]];

function folderDialogs(title: string, start: string): readonly Dialog[] {
  if (process.platform === 'darwin') {
    const place = `default location POSIX file ${JSON.stringify(start)}`;
    const choice = `choose folder with prompt ${JSON.stringify(title)} ${place}`;
    return [['osascript', '-e', `POSIX path of (${choice})`]];
  }
  if (process.platform === 'win32') {
    const script = `Add-Type -AssemblyName System.Windows.Forms
[Console]::OutputEncoding = [Text.Encoding]::UTF8
$dialog = New-Object System.Windows.Forms.FolderBrowserDialog
$dialog.Description = '${title.replaceAll("'", "''")}'
$dialog.SelectedPath = '${start.replaceAll("'", "''")}'
if ($dialog.ShowDialog() -eq 'OK') { $dialog.SelectedPath } else { exit 1 }`;
    return [['powershell', '-NoProfile', '-STA', '-Command', script]];
  }
  return [
    ['zenity', '--file-selection', '--directory', `--title=${title}`, `--filename=${start}/`],
    ['kdialog', '--title', title, '--getexistingdirectory', start],
  ];
}

/** The folder that the user chose; nothing when the dialog was cancelled. */
export async function pickFolder(title: string, present: string): Promise<string | undefined> {
  for (const [command, ...args] of folderDialogs(title, present)) {
    try {
      const { stdout } = await run(command, args);
      return stdout.replace(/\r?\n$/, '') || undefined;
    } catch (error) {
      // Not installed: try the next one. Any other failure is how these programs say "cancelled".
      if ((error as NodeJS.ErrnoException).code !== 'ENOENT') return undefined;
    }
  }
  throw new NoFolderDialogError();
}
