import type { UploadedPart } from '../bucket/uploads.ts';
import { badRequest } from '../frame/errors.ts';
import { Fields } from '../frame/fields.ts';

const MAX_BUILD_SIZE = 20 * 1024 ** 3;

/** Name of a build's archive: a plain file name, so that it stays in its folder. */
export function readArchiveName(fields: Fields, name = 'fileName'): string {
  const fileName = fields.text(name, { min: 1, max: 200 });
  if (!/^[^./\\][^/\\]*\.zip$/i.test(fileName)) throw badRequest(`${name} must name a zip file`);
  return fileName;
}

export const readBuildSize = (fields: Fields): number =>
  fields.integer('fileSize', { min: 1, max: MAX_BUILD_SIZE });

export function readParts(fields: Fields): UploadedPart[] {
  return fields.list('parts').map((entry) => {
    const part = new Fields(entry);
    return { PartNumber: part.integer('PartNumber'), ETag: part.text('ETag') };
  });
}
