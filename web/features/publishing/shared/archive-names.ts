import type { BuildPlatform } from '@kernel/ports/build-upload';

/**
 * Names the archives of one upload in the storage: the title without what file names can't hold,
 * a stamp that tells them from those of earlier uploads, and the platform. Files that begin with a
 * dot are hidden on players' computers, and the storage takes none.
 */
export function archiveNames(title: string, now = new Date()): (platform: BuildPlatform) => string {
  const base = title
    .replace(/[\s/\\:*?"<>|]/g, '-')
    .replace(/\P{ASCII}/gu, '')
    .replace(/^\.+/, '');
  return (platform) => `${base}-${now.getMilliseconds()}-${platform}.zip`;
}
