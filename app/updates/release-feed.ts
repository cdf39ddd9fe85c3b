import { sign, verify, type KeyObject } from 'node:crypto';

/** The systems that a release has a file for. */
export type ReleaseSystem = 'linux' | 'windows';

export interface ReleaseFile {
  readonly name: string;
  readonly size: number;
  /** Base64. */
  readonly sha512: string;
}

export interface Release {
  readonly version: string;
  readonly date: string;
  readonly files: Readonly<Partial<Record<ReleaseSystem, ReleaseFile>>>;
}

/** Where the latest release is told, in the bucket's folder for releases. */
export const LATEST = 'desktop/latest.json';

/** The feed holds the release as text, so that the signature covers exactly what is read. */
interface SignedRelease {
  readonly release: string;
  readonly signature: string;
}

export function signRelease(release: Release, privateKey: KeyObject): string {
  const text = JSON.stringify(release);
  const signature = sign(null, Buffer.from(text), privateKey).toString('base64');
  return JSON.stringify({ release: text, signature } satisfies SignedRelease, null, 2);
}

/** Trusts only what the owner of the release key has signed. */
export function readRelease(feed: string, publicKey: KeyObject): Release {
  const { release, signature }: SignedRelease = JSON.parse(feed);
  if (!verify(null, Buffer.from(release), publicKey, Buffer.from(signature, 'base64'))) {
    throw new Error('The update feed is not signed by us');
  }
  return JSON.parse(release);
}

/** Compares versions such as 0.151.2 number by number. */
export function isNewer(version: string, than: string): boolean {
  const [a, b] = [version, than].map((text) => text.split('.').map(Number));
  for (let index = 0; index < Math.max(a!.length, b!.length); index++) {
    const difference = (a![index] ?? 0) - (b![index] ?? 0);
    if (difference !== 0) return difference > 0;
  }
  return false;
}
