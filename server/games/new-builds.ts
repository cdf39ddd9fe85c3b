import { basename } from 'node:path/posix';
import {
  PLATFORMS,
  waitingPlace,
  type BuildPlace,
  type Builds,
  type Platform,
} from '../bucket/builds.ts';
import type { Row } from '../data/rows.ts';
import { badRequest } from '../frame/errors.ts';
import type { Fields } from '../frame/fields.ts';
import { readArchiveName } from './upload-fields.ts';

interface NewBuilds {
  /** For the game's row. */
  readonly changes: Row;
  /** What has been uploaded and waits for all to be right. */
  readonly added: readonly BuildPlace[];
  /** Archives that no game uses once the changes are made. */
  readonly replaced: readonly BuildPlace[];
}

type Versions = Readonly<
  Record<`${Platform}File`, string | null> & Record<`${Platform}Version`, string>
>;

/**
 * Reads which uploaded archives become the game's builds. Pages also tell the versions of the other
 * builds, which somebody else may have replaced since: those stay as they are.
 */
export async function readNewBuilds(
  fields: Fields,
  game: Versions,
  builds: Builds,
  placeOf: (platform: Platform, file: string) => BuildPlace,
  { isApproved = true } = {},
): Promise<NewBuilds> {
  const changes: Record<string, string> = {};
  const added: BuildPlace[] = [];
  const replaced: BuildPlace[] = [];
  const isAt = async ({ archive }: BuildPlace) => (await builds.sizeOf(archive)) !== null;
  for (const platform of PLATFORMS) {
    if (!fields.has(`${platform}FileName`)) continue;
    const file = readArchiveName(fields, `${platform}FileName`);
    const version = fields.optionalText(`${platform}Version`, { max: 60 });
    if (!version) throw badRequest(`${platform}Version must not be empty`);
    const place = placeOf(platform, file);
    // What was only announced, or came without its manifest, has reached nobody.
    const old = game[`${platform}File`];
    const isThere = old !== null && (await builds.isWhole(placeOf(platform, old)));
    const isUpload = (await isAt(waitingPlace(place))) || !(await builds.isWhole(place));
    // Named again without another upload, a build only gets its version, in its manifest too:
    // whoever lost the answer to an update, or the server on the way, asks for the same once more.
    if (isUpload) {
      // Launchers look for an update by its version: under the old one nobody would get it.
      const isUpdate = isApproved && isThere;
      if (isUpdate && version === game[`${platform}Version`]) throw badRequest('Invalid version');
      await checkArrival(builds, waitingPlace(place));
    }
    added.push(place);
    changes[`${platform}File`] = file;
    changes[`${platform}Version`] = version;
    if (old && old !== file) replaced.push(placeOf(platform, old));
  }
  return { changes, added, replaced };
}

async function checkArrival(
  builds: Builds,
  { archive, manifest, data }: BuildPlace,
): Promise<void> {
  // Without its page, players would go on with the old one under the new version.
  for (const part of [archive, data ?? manifest]) {
    if ((await builds.sizeOf(part)) !== null) continue;
    throw badRequest(`${basename(part)} has not been uploaded`);
  }
}
