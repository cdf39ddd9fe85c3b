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

/**
 * The key that signs releases, from the file that QUORVEL_RELEASE_KEY names. Without a setting a
 * new one is made in the server's data folder: launchers only trust releases of the key that they
 * were packaged with, so keep it.
 */
export function releaseKey(env: NodeJS.ProcessEnv = process.env): ReleaseKey {
  const file = env['QUORVEL_RELEASE_KEY'] || join(readSettings(env).data, 'release-key.pem');
  if (!existsSync(file)) {
    const { privateKey } = generateKeyPairSync('ed25519');
    mkdirSync(dirname(file), { recursive: true });
    writeFileSync(file, privateKey.export({ type: 'pkcs8', format: 'pem' }), { mode: 0o600 });
  }
  const privateKey = createPrivateKey(readFileSync(file));
  const publicKey = createPublicKey(privateKey).export({ type: 'spki', format: 'pem' }).toString();
  return { privateKey, publicKey };
}
