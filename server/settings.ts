import { join, resolve } from 'node:path';

const root = resolve(import.meta.dirname, '..');

/** What can be set from outside, by environment variables of the same meaning. */
export interface Settings {
  /** Origin of the site, the REST API and the sockets, without a trailing slash. */
  readonly server: string;
  /** Origin of the storage bucket; neither origin may be the beginning of the other. */
  readonly bucket: string;
  /** Address to listen on; the loopback address unless the server is meant for others. */
  readonly host: string;
  /** Folder that holds everything the server keeps. */
  readonly data: string;
  /** Folder with the built web site, one sub-folder for each language. */
  readonly site: string;
}

export function readSettings(env: NodeJS.ProcessEnv = process.env): Settings {
  const settings = {
    server: env['QUORVEL_SERVER'] || 'http://localhost:4300',
    bucket: env['QUORVEL_BUCKET'] || 'http://localhost:4400',
    host: env['QUORVEL_HOST'] || '127.0.0.1',
    data: resolve(env['QUORVEL_DATA'] || join(root, '.data')),
    site: resolve(env['QUORVEL_SITE'] || join(root, 'dist/web/browser')),
  };
  if (settings.server.startsWith(settings.bucket) || settings.bucket.startsWith(settings.server)) {
    throw new Error('QUORVEL_SERVER and QUORVEL_BUCKET: neither may be the beginning of the other');
  }
  return settings;
}
