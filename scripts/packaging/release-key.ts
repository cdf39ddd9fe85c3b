import {
  createPrivateKey,
  createPublicKey,
  generateKeyPairSync,
  type KeyObject,
} from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { LATEST, readRelease } from '../../app/updates/release-feed.ts';
import { readSettings } from '../../server/settings.ts';

export interface ReleaseKey {
  readonly privateKey: KeyObject;
  /** In the text form that is built into the launcher. */
  readonly publicKey: string;
}

const fileOf = (env: NodeJS.ProcessEnv): string =>
  env['QUORVEL_RELEASE_KEY'] || join(readSettings(env).data, 'release-key.pem');

/** Whoever packages on another computer easily brings a new key from there. */
function checkLastRelease(env: NodeJS.ProcessEnv, publicKey: KeyObject): void {
  const feed = join(readSettings(env).data, 'storage', LATEST);
  if (!existsSync(feed)) return;
  try {
    readRelease(readFileSync(feed, 'utf8'), publicKey);
  } catch {
    throw new Error(
      `${fileOf(env)} is not the key of the last release: installed launchers would take nothing ` +
        `that it signs. Package and release with the old one. If that is lost, delete ${feed}: ` +
        'players then have to install the launcher anew.',
    );
  }
}

/** The key that signs releases: the one that launchers were packaged with, as they trust no other. */
export function releaseKey(env: NodeJS.ProcessEnv = process.env): ReleaseKey {
  const file = fileOf(env);
  if (!existsSync(file)) {
    throw new Error(
      `Launchers wait for the key that they were packaged with. Copy it to ${file}, ` +
        'or name it in QUORVEL_RELEASE_KEY.',
    );
  }
  const privateKey = createPrivateKey(readFileSync(file));
  const publicKey = createPublicKey(privateKey);
  checkLastRelease(env, publicKey);
  return { privateKey, publicKey: publicKey.export({ type: 'spki', format: 'pem' }).toString() };
}

/** The same, made by whoever packages the first launcher. */
export function ensureReleaseKey(env: NodeJS.ProcessEnv = process.env): ReleaseKey {
  const file = fileOf(env);
  if (!existsSync(file)) {
    const { privateKey } = generateKeyPairSync('ed25519');
    mkdirSync(dirname(file), { recursive: true, mode: 0o700 });
    writeFileSync(file, privateKey.export({ type: 'pkcs8', format: 'pem' }), { mode: 0o600 });
  }
  return releaseKey(env);
}
