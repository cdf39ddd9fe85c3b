import { spawn } from 'node:child_process';
import { createPublicKey } from 'node:crypto';
import { rm } from 'node:fs/promises';
import { join } from 'node:path';
import type { PackagedSettings } from '../settings/packaged.ts';
import type { Language } from '../shell/launcher-pages.ts';
import { showNotice } from '../shell/system-programs.ts';
import { installImage, runInstaller, type StartCommand } from './install-update.ts';
import { UpdateLogFile } from './update-log-file.ts';
import { Updater } from './updater.ts';

const NOTICE = {
  en: 'A new version has been downloaded and starts now.',
  es: 'Se ha descargado una nueva versión y se inicia ahora.',
};

export interface SelfUpdateOptions {
  readonly packaged: PackagedSettings;
  /** The launcher's data folder. */
  readonly data: string;
}

/** Brings and installs a newer version, if there is one; answers with what starts it. */
export async function updateItself(options: SelfUpdateOptions): Promise<StartCommand | undefined> {
  const { packaged, data } = options;
  const folder = join(data, 'updates');
  const log = new UpdateLogFile(join(data, 'launcher.log'));
  const system = process.platform === 'win32' ? 'windows' : 'linux';
  const file = await new Updater({
    bucket: packaged.bucket,
    publicKey: createPublicKey(packaged.updateKey),
    version: packaged.version,
    system,
    folder,
    log,
  }).fetchUpdate();
  if (!file) return undefined;
  try {
    if (system === 'windows') return await runInstaller(file, process.execPath);
    const image = process.env['QUORVEL_IMAGE'];
    if (!image) throw new Error('Only a launcher that was started from its image can replace it');
    const start = await installImage(file, image);
    await rm(folder, { recursive: true, force: true });
    return start;
  } catch (error) {
    const { message, stack } = error as Error;
    log.error(`Update error: ${message}\n${stack}`);
    return undefined;
  }
}

/** The new version outlives this process, and sees nothing of it. */
export function startDetached({ command, args }: StartCommand, language: Language): void {
  showNotice(NOTICE[language]);
  spawn(command, args, {
    detached: true,
    stdio: 'ignore',
    // The installer reads its folder up to the end of the line, without quotes.
    windowsVerbatimArguments: true,
  }).unref();
}
