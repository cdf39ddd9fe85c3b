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
  /** Ports to listen on where a proxy hands requests on; else those of the origins. */
  readonly serverPort?: number | undefined;
  readonly bucketPort?: number | undefined;
  /** Folder that holds everything the server keeps. */
  readonly data: string;
  /** Folder with the built web site, one sub-folder for each language. */
  readonly site: string;
  /** Whether a new platform begins with games and people to try it with. */
  readonly hasSamples?: boolean;
}

/** However the address is written, with a slash at its end or without. */
function readOrigin(name: string, address: string): string {
  const url = URL.canParse(address) ? new URL(address) : undefined;
  if (!url || !/^https?:$/.test(url.protocol) || url.pathname !== '/' || url.search) {
    throw new Error(`${name} must be an origin, as in https://games.example, not "${address}"`);
  }
  return url.origin;
}

function readPort(name: string, text: string | undefined): number | undefined {
  if (!text) return undefined;
  const port = Number(text);
  if (Number.isInteger(port) && port > 0 && port < 65_536) return port;
  throw new Error(`${name} must be the number of a port, not "${text}"`);
}

export function readSettings(env: NodeJS.ProcessEnv = process.env): Settings {
  const settings = {
    server: readOrigin('QUORVEL_SERVER', env['QUORVEL_SERVER'] || 'http://localhost:4300'),
    bucket: readOrigin('QUORVEL_BUCKET', env['QUORVEL_BUCKET'] || 'http://localhost:4400'),
    host: env['QUORVEL_HOST'] || '127.0.0.1',
    serverPort: readPort('QUORVEL_SERVER_PORT', env['QUORVEL_SERVER_PORT']),
    bucketPort: readPort('QUORVEL_BUCKET_PORT', env['QUORVEL_BUCKET_PORT']),
    data: resolve(env['QUORVEL_DATA'] || join(root, '.data')),
    site: resolve(env['QUORVEL_SITE'] || join(root, 'dist/web/browser')),
    hasSamples: env['QUORVEL_SAMPLES'] !== 'false',
  };
  if (settings.server.startsWith(settings.bucket) || settings.bucket.startsWith(settings.server)) {
    throw new Error('QUORVEL_SERVER and QUORVEL_BUCKET: neither may be the beginning of the other');
  }
  return settings;
}
