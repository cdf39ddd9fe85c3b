import {
  createPrivateKey,
  createPublicKey,
  generateKeyPairSync,
  type KeyObject,
} from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { readSettings } from '../../server/settings.ts';

export interface ReleaseKey {
  readonly privateKey: KeyObject;
  /** In the text form that is built into the launcher. */
  readonly publicKey: string;
}

const fileOf = (env: NodeJS.ProcessEnv): string =>
  env['QUORVEL_RELEASE_KEY'] || join(readSettings(env).data, 'release-key.pem');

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
  const publicKey = createPublicKey(privateKey).export({ type: 'spki', format: 'pem' }).toString();
  return { privateKey, publicKey };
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
