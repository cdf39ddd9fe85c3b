import { each, optional, text, unchecked } from '@backend/use-case/checks';
import { guard } from '@kernel/domain/guard';
import type { NewGameVersions } from '@kernel/ports/build-upload';

/** The fields of the builds that replace older ones. */
export const newVersions = {
  ...each(
    ['windowsFileName', 'linuxFileName', 'macFileName', 'htmlFileName'],
    unchecked<string | undefined>(),
  ),
  ...each(['windowsVersion', 'linuxVersion', 'macVersion', 'htmlVersion'], optional(text)),
};

/** Hands the builds on when there is one at least, and none without a version. */
export function complete<Builds extends NewGameVersions>(builds: Builds): Builds {
  const platforms = [
    ['Linux', builds.linuxFileName, builds.linuxVersion],
    ['Windows', builds.windowsFileName, builds.windowsVersion],
    ['HTML', builds.htmlFileName, builds.htmlVersion],
    ['Mac', builds.macFileName, builds.macVersion],
  ] as const;
  guard(
    'At least one file is required',
    platforms.some(([, fileName]) => fileName),
  );
  for (const [platform, fileName, version] of platforms) {
    guard(`${platform} version is required`, !fileName || !!version);
  }
  return builds;
}
