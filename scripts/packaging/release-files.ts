/*
 * Fixes where packaged launchers lie and what they are called, so that a lookup by version finds
 * them.
 */
import { join } from 'node:path';
import type { ReleaseSystem } from '../../app/updates/release-feed.ts';

/** Where packaged launchers wait for their release. */
export const RELEASE_FOLDER = join(import.meta.dirname, '../../dist/release');

export const RELEASE_FILES: Readonly<Record<ReleaseSystem, (version: string) => string>> = {
  // Carries the architecture of the Node.js that runs this, such as x64.
  linux: (version) => `Quorvel-Games-${version}-linux-${process.arch}.run`,
  windows: (version) => `Quorvel-Games-Setup-${version}.exe`,
};
