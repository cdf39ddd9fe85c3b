import { BlobWriter, TextReader, ZipWriter } from '@zip.js/zip.js';

/** A zip archive with these entries; one that ends in "/" is a folder. */
export async function archiveOf(...paths: string[]): Promise<File> {
  const writer = new ZipWriter(new BlobWriter());
  for (const path of paths) {
    if (path.endsWith('/')) await writer.add(path, undefined, { directory: true });
    else await writer.add(path, new TextReader(path));
  }
  return new File([await writer.close()], 'build.zip', { type: 'application/zip' });
}
