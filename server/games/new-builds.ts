import { PLATFORMS, type BuildPlace, type Builds, type Platform } from '../bucket/builds.ts';
import { badRequest } from '../frame/errors.ts';
import type { Fields } from '../frame/fields.ts';
import type { Changes } from './changes.ts';
import { readArchiveName } from './upload-fields.ts';

interface NewBuilds {
  /** For the game's row. */
  readonly changes: Changes;
  /** Archives that no game uses once the changes are made. */
  readonly replaced: readonly BuildPlace[];
}

/** Reads which uploaded archives become the game's builds, and the versions of all of them. */
export async function readNewBuilds(
  fields: Fields,
  game: Readonly<Record<`${Platform}File`, string | null>>,
  builds: Builds,
  placeOf: (platform: Platform, file: string) => BuildPlace,
): Promise<NewBuilds> {
  const changes: Record<string, string> = {};
  const replaced: BuildPlace[] = [];
  for (const platform of PLATFORMS) {
    const old = game[`${platform}File`];
    const isNew = fields.has(`${platform}FileName`);
    const file = isNew ? readArchiveName(fields, `${platform}FileName`) : old;
    const version = fields.optionalText(`${platform}Version`, { max: 60 });
    if (isNew && !version) throw badRequest(`${platform}Version must not be empty`);
    if (!file || !version) continue;
    if (isNew && (await builds.sizeOf(placeOf(platform, file).archive)) === null) {
      throw badRequest(`${file} has not been uploaded`);
    }
    changes[`${platform}File`] = file;
    changes[`${platform}Version`] = version;
    if (old && old !== file) replaced.push(placeOf(platform, old));
  }
  return { changes, replaced };
}
