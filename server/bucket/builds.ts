import { randomBytes, randomUUID } from 'node:crypto';
import { constants, renameSync } from 'node:fs';
import { cp, mkdir, open, readdir, rename, rm, stat, writeFile } from 'node:fs/promises';
import { dirname, join, posix } from 'node:path';
import { text } from 'node:stream/consumers';
import { pipeline } from 'node:stream/promises';
import { openPromise, validateFileName, type Entry, type ZipFile } from 'yauzl';
import { MAX_HTML_FILES, MAX_HTML_MEGABYTES } from '../../web/kernel/games/html-build-limits.ts';
import { packedName } from '../../web/kernel/games/packed-name.ts';
import type { Secrets } from '../data/secrets.ts';
import { badRequest, Refusal } from '../frame/errors.ts';
import { Queues } from '../frame/queues.ts';
import type { Settings } from '../settings.ts';
import { SignedAddresses } from './signed-addresses.ts';
import { LIFETIME, Uploads, type OpenUpload, type UploadedPart } from './uploads.ts';

export const PLATFORMS = ['windows', 'mac', 'linux', 'html'] as const;
export type Platform = (typeof PLATFORMS)[number];

/** Where the files of one build lie, below the storage folder. */
export interface BuildPlace {
  readonly archive: string;
  /** Tells the launcher what to start in a native build. */
  readonly manifest: string;
  /** An HTML build is also unpacked, here, to be played in a page. */
  readonly data?: string;
}

/** What the launcher reads to start a native build. */
export interface Manifest {
  /** Name of the executable, which may lie in any folder of the build. */
  readonly path: string;
  readonly version: string;
}

export function buildPlace(gameId: number, platform: Platform, fileName: string): BuildPlace {
  const folder = platform === 'html' ? `/games/html/${gameId}` : `/games/${gameId}/${platform}`;
  return {
    archive: `${folder}/${fileName}`,
    manifest: `${folder}/manifest.json`,
    ...(platform === 'html' && { data: `${folder}/data` }),
  };
}

/** Archives of games that wait for approval can only be fetched by signed addresses. */
export function pendingBuildPlace(gameId: number, fileName: string, isHtml: boolean): BuildPlace {
  const archive = `/pending-games/${gameId}/${fileName}`;
  return {
    archive,
    manifest: `${archive}.manifest.json`,
    ...(isHtml && { data: `/pending-games-html/${gameId}/data` }),
  };
}

/** Where an upload waits, apart from all others, until its whole update takes the old one's place. */
export const waitingPlace = ({ archive, data }: BuildPlace): BuildPlace => ({
  archive: `/updates${archive}`,
  manifest: `/updates${archive}.manifest.json`,
  ...(data && { data: `/updates${archive}.data` }),
});

/** The folder of a browser game that waits, also half unpacked. */
const UNPACKED = /\.zip\.data(\.|$)/i;

/** Not the archive's fault, unlike names that no file can have. */
const OUR_FAILURES = new Set(['ENOSPC', 'EDQUOT', 'EIO', 'EROFS', 'EACCES', 'EMFILE', 'ENFILE']);

export async function openArchive(file: string): Promise<ZipFile> {
  try {
    return await openPromise(file, { lazyEntries: true, autoClose: false });
  } catch {
    throw badRequest({
      en: 'The file is not a valid zip archive',
      es: 'El archivo no es un zip válido',
    });
  }
}

/** What an archive's sender hears of a failure to read it. */
function refusalOf(error: unknown): unknown {
  const { code = '', message } = error as NodeJS.ErrnoException;
  if (error instanceof Refusal || OUR_FAILURES.has(code)) return error;
  // The system's own messages name folders of ours.
  const reason = code ? '' : ` (${message})`;
  return badRequest({
    en: `The archive cannot be unpacked${reason}. Pack it again.`,
    es: `El archivo no se puede descomprimir${reason}. Vuelve a crearlo.`,
  });
}

const FILE_TYPE = 0o170000;
const SYMLINK = 0o120000;
/** In bytes. No system follows a longer one. */
const LONGEST_LINK = 4096;

/** Launchers install no game with a link out of its folder, such as that to the system's Python. */
async function checkLink(archive: ZipFile, entry: Entry): Promise<void> {
  if (((entry.externalFileAttributes >>> 16) & FILE_TYPE) !== SYMLINK) return;
  const { fileName, uncompressedSize } = entry;
  const isLink = uncompressedSize <= LONGEST_LINK;
  const target = isLink ? await text(await archive.openReadStreamPromise(entry)) : '';
  const way = posix.join(posix.dirname(fileName), target);
  if (isLink && !posix.isAbsolute(target) && way.split('/')[0] !== '..') return;
  throw badRequest({
    en: `The link "${fileName}" leads out of the game's folder, and players would miss what it leads to. Pack the file itself instead.`,
    es: `El enlace "${fileName}" lleva fuera de la carpeta del juego, y a los jugadores les faltaría lo que enlaza. Incluye el propio archivo en su lugar.`,
  });
}

/**
 * What an archive holds. Refuses what launchers can't unpack: players would download it again and
 * again in vain.
 */
export async function* entriesOf(archive: ZipFile): AsyncGenerator<Entry> {
  try {
    for await (const entry of archive.eachEntry()) {
      entry.fileName = packedName(entry);
      // The reader has checked the name as it read it, which may have been another one.
      const problem = validateFileName(entry.fileName);
      if (problem) throw new Error(problem);
      if (!entry.canDecodeFileData()) {
        throw badRequest({
          en: `The launcher can't unpack "${entry.fileName}". Pack the zip again with the method Deflate and without a password. Windows takes another method for files over 2 GB.`,
          es: `El launcher no puede descomprimir "${entry.fileName}". Vuelve a crear el zip con el método Deflate y sin contraseña. Windows usa otro método para archivos de más de 2 GB.`,
        });
      }
      await checkLink(archive, entry);
      yield entry;
    }
  } catch (error) {
    throw refusalOf(error);
  }
}

async function checkNativeBuild(file: string): Promise<void> {
  const archive = await openArchive(file);
  try {
    for await (const entry of entriesOf(archive)) void entry;
  } finally {
    archive.close();
  }
}

/** What an archive says it holds; the reader refuses other sizes. */
async function readEntries(archive: ZipFile): Promise<Entry[]> {
  if (archive.entryCount > MAX_HTML_FILES) {
    throw badRequest({
      en: `A game played in a page may have at most ${MAX_HTML_FILES} files`,
      es: `Un juego que se juega en la página puede tener ${MAX_HTML_FILES} archivos como máximo`,
    });
  }
  const entries: Entry[] = [];
  for await (const entry of entriesOf(archive)) entries.push(entry);
  const size = entries.reduce((sum, { uncompressedSize }) => sum + uncompressedSize, 0);
  if (size > MAX_HTML_MEGABYTES * 1024 * 1024) {
    throw badRequest({
      en: `A game played in a page may have at most ${MAX_HTML_MEGABYTES} MB unpacked`,
      es: `Un juego que se juega en la página puede ocupar ${MAX_HTML_MEGABYTES} MB descomprimido como máximo`,
    });
  }
  return entries;
}

/** The archives of the games, from their upload to their removal. */
export class Builds {
  readonly addresses: SignedAddresses;
  readonly uploads: Uploads;
  /**
   * By the games' places: two people may replace, remove or approve builds of one at the same moment,
   * and what one finds in the row and in the storage has to be true until it is done.
   */
  readonly changes = new Queues<`${'games' | 'pending-games'}/${number}`>(1);
  readonly #storage: string;

  constructor({ bucket, data }: Settings, secrets: Secrets, storage: string) {
    const key = secrets.keep('bucketKey', () => randomBytes(32).toString('base64'));
    this.addresses = new SignedAddresses(bucket, key);
    this.uploads = new Uploads(join(data, 'uploads'), this.addresses);
    this.#storage = storage;
  }

  async startUpload(
    place: BuildPlace,
    size: number,
  ): Promise<OpenUpload & { readonly manifestUrl: string }> {
    const upload = await this.uploads.open(place.archive, size);
    return { ...upload, manifestUrl: this.addresses.sign('PUT', place.manifest) };
  }

  /** `places` are those for which the upload may have been started. */
  completeUpload(
    places: readonly BuildPlace[],
    uploadId: string,
    parts: readonly UploadedPart[],
  ): Promise<void> {
    return this.uploads.complete(uploadId, parts, async (file, target) => {
      const place = places.find(({ archive }) => archive === target);
      if (!place) throw badRequest('The upload was started for another file');
      await this.put(place, file);
    });
  }

  /** Lets builds that have been waiting take their places. */
  async release(places: readonly BuildPlace[]): Promise<void> {
    for (const place of places) {
      const waiting = waitingPlace(place);
      for (const part of ['archive', 'manifest', 'data'] as const) {
        const [source, target] = [waiting[part], place[part]];
        if (!source || !target || (await this.sizeOf(source)) === null) continue;
        await mkdir(dirname(join(this.#storage, target)), { recursive: true });
        await exchange(join(this.#storage, source), join(this.#storage, target));
      }
    }
  }

  /** Clears away what was uploaded for something that never came. */
  async removeOld(): Promise<void> {
    await this.uploads.removeOld();
    const folder = join(this.#storage, 'updates');
    const options = { recursive: true, withFileTypes: true } as const;
    for (const entry of await readdir(folder, options).catch(() => [])) {
      if (!entry.isFile() && !UNPACKED.test(entry.name)) continue;
      const path = join(entry.parentPath, entry.name);
      const { mtimeMs = Infinity } = (await stat(path).catch(() => null)) ?? {};
      if (mtimeMs < Date.now() - LIFETIME) await rm(path, { recursive: true, force: true });
    }
  }

  /** Puts right what a sudden end has left half done. */
  async recover(): Promise<void> {
    for (const folder of ['games/html', 'pending-games-html']) {
      for (const game of await readdir(join(this.#storage, folder)).catch(() => [])) {
        await recoverFolder(join(this.#storage, folder, game));
      }
    }
  }

  /** Moves an archive to its place; nothing of an earlier build changes unless it is sound. */
  async put({ archive, data }: BuildPlace, file: string): Promise<void> {
    if (data) await this.#unpack(file, join(this.#storage, data));
    else await checkNativeBuild(file);
    const target = join(this.#storage, archive);
    await mkdir(dirname(target), { recursive: true });
    await rename(file, target);
  }

  async writeManifest(place: string, { path, version }: Manifest): Promise<void> {
    const target = join(this.#storage, place);
    const draft = `${target}.${randomUUID()}`;
    await mkdir(dirname(target), { recursive: true });
    await writeFile(draft, JSON.stringify({ path, version }));
    await rename(draft, target);
  }

  /** In bytes; null when there is no such file. */
  async sizeOf(place: string): Promise<number | null> {
    const file = await stat(join(this.#storage, place)).catch(() => null);
    return file && file.size;
  }

  /** Launchers can't start a native build without its manifest, which comes last. */
  async isWhole({ archive, manifest, data }: BuildPlace): Promise<boolean> {
    const files = data ? [archive] : [archive, manifest];
    const sizes = await Promise.all(files.map((file) => this.sizeOf(file)));
    return !sizes.includes(null);
  }

  /** Copies what there is of a build; file systems that can share the content do. */
  async copy(from: BuildPlace, to: BuildPlace): Promise<void> {
    for (const part of ['archive', 'manifest', 'data'] as const) {
      const [source, target] = [from[part], to[part]];
      if (!source || !target || (await this.sizeOf(source)) === null) continue;
      const options = { recursive: true, mode: constants.COPYFILE_FICLONE };
      await cp(join(this.#storage, source), join(this.#storage, target), options);
    }
  }

  async remove(...places: (string | undefined)[]): Promise<void> {
    for (const place of places) {
      if (!place) continue;
      await rm(join(this.#storage, place), { recursive: true, force: true }).catch(
        (error: NodeJS.ErrnoException) => {
          // A build is being unpacked there. What comes of it goes with what nobody wants any more.
          if (error.code !== 'ENOTEMPTY') throw error;
        },
      );
    }
  }

  async #unpack(file: string, target: string): Promise<void> {
    const archive = await openArchive(file);
    const draft = `${target}.${randomUUID()}`;
    let isPlayable = false;
    try {
      for (const entry of await readEntries(archive)) {
        if (entry.fileName.endsWith('/')) continue;
        const path = join(draft, entry.fileName);
        await mkdir(dirname(path), { recursive: true });
        // First: for a name that no file can have, the entry's stream would be left to itself, and its
        // next error would end the server.
        await using target = await open(path, 'w');
        await pipeline(await archive.openReadStreamPromise(entry), target.createWriteStream());
        isPlayable ||= entry.fileName === 'index.html';
      }
    } catch (error) {
      await rm(draft, { recursive: true, force: true });
      throw refusalOf(error);
    } finally {
      archive.close();
    }
    if (!isPlayable) {
      await rm(draft, { recursive: true, force: true });
      throw badRequest({
        en: 'The archive has no index.html at its top',
        es: 'El archivo no tiene un index.html en su raíz',
      });
    }
    await exchange(draft, target);
  }
}

/** What a folder is called while another takes its place. */
const ASIDE = '.old';

/** For each place, one after the other. */
const exchanges = new Queues<string>(1);

/** Moves `source` to `target`, where something older may be: one of the two is always whole. */
const exchange = (source: string, target: string): Promise<void> =>
  exchanges.take(target, async () => {
    const older = await stat(target).catch(() => null);
    // Files take each other's place by themselves. Folders don't, and no player may come in between.
    if (older?.isDirectory()) {
      // A sudden end may have left one there, and no folder takes the place of a full one.
      await rm(target + ASIDE, { recursive: true, force: true });
      renameSync(target, target + ASIDE);
    }
    renameSync(source, target);
    await rm(target + ASIDE, { recursive: true, force: true });
  });

async function recoverFolder(folder: string): Promise<void> {
  const names = await readdir(folder);
  if (names.includes(`data${ASIDE}`) && !names.includes('data')) {
    await rename(join(folder, `data${ASIDE}`), join(folder, 'data'));
  }
  for (const name of names) {
    // The archive lies beside it, named after the game: that may be "data.exe".
    const isDraft = name.startsWith('data.') && !/\.zip$/i.test(name);
    if (isDraft) await rm(join(folder, name), { recursive: true, force: true });
  }
}
