import { Service } from '@angular/core';
import { findChangedFile } from '@backend/rest/changed-file';
import { DomainError } from '@kernel/domain/domain-error';
import {
  ExecutableNotFoundError,
  IndexHtmlNotFoundError,
  InvalidGameFileError,
} from '@kernel/errors/domain-errors';
import { MAX_HTML_FILES, MAX_HTML_MEGABYTES } from '@kernel/games/html-build-limits';

/** By its media type, which browsers name in two ways. */
export const isZip = (file: File) =>
  ['application/zip', 'application/x-zip-compressed'].includes(file.type);

/** Ways to pack a file that the server and launchers can undo: none at all, and Deflate. */
const UNDERSTOOD = [0, 8];

/** Some archives made on Windows have backslashes between folders; Macs write accents apart. */
const plain = (path: string) => path.replaceAll('\\', '/').normalize();

/** Looks into a build's archive, without unpacking it, for the file that starts the game. */
@Service()
export class ManifestService {
  async checkIndexHtml(archive: File): Promise<void> {
    const missing = new IndexHtmlNotFoundError();
    const entries = await this.checkForFile(archive, 'index.html', missing, true);
    const size = entries.reduce((sum, { uncompressedSize }) => sum + uncompressedSize, 0);
    const isSmall = entries.length <= MAX_HTML_FILES && size <= MAX_HTML_MEGABYTES * 1024 * 1024;
    if (isSmall) return;
    throw new DomainError(
      $localize`:@@backend.largeHtmlBuild:A game played in a page may have at most ${MAX_HTML_FILES}:files: files and ${MAX_HTML_MEGABYTES}:size: MB unpacked`,
    );
  }

  async checkExecutableFile(archive: File, executableName: string): Promise<void> {
    await this.checkForFile(archive, executableName, new ExecutableNotFoundError(), false);
  }

  /** Answers with all that the archive holds. `onlyRoot`: a file of that name in a folder doesn't count. */
  async checkForFile(archive: File, name: string, error: DomainError, onlyRoot: boolean) {
    // This entry of the library brings no codecs: nothing is unpacked.
    const { BlobReader, ZipReader } = await import('@zip.js/zip.js/lib/zip-core-custom.js');
    const entries = await new ZipReader(new BlobReader(archive))
      .getEntries()
      // Often it was packed as something else and only called ".zip".
      .catch(async () => {
        throw (await findChangedFile([archive])) ?? new InvalidGameFileError();
      });
    const wanted = plain(name);
    const found = entries.some(({ directory, filename }) => {
      const path = plain(filename);
      return !directory && (path === wanted || (!onlyRoot && path.endsWith(`/${wanted}`)));
    });
    if (!found) throw error;
    const foreign = entries.find(
      ({ encrypted, compressionMethod }) => encrypted || !UNDERSTOOD.includes(compressionMethod),
    );
    if (foreign) {
      throw new DomainError(
        $localize`:@@backend.foreignZip:"${foreign.filename}:file:" can't be unpacked. Pack the zip again with the method Deflate and without a password. Windows takes another method for files over 2 GB.`,
      );
    }
    return entries;
  }
}
