import { randomUUID } from 'node:crypto';
import { copyFile, mkdir, readFile, rename, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import sharp from 'sharp';
import { badRequest } from '../frame/errors.ts';
import type { UploadedFile } from '../frame/fields.ts';
import { Turns } from './turns.ts';

const SIZES = ['large', 'medium', 'small'] as const;

/** Widths in pixels; a smaller picture keeps its own width. */
export type Widths = Readonly<Record<(typeof SIZES)[number], number>>;

/** Pixels of a whole picture: a small file may unfold to any size. */
const MAX_PICTURE = 100_000_000;

/** In pixels; the format of stored pictures knows no higher ones. */
const MAX_HEIGHT = 16_383;

/** A clear point: stands for a picture that went while a page with it was put together. */
const GONE = 'R0lGODlhAQABAIAAAAAAAAAAACH5BAEAAAAALAAAAAABAAEAAAICRAEAOw==';

const turns = new Turns(1);
/** For pictures that travel along in answers; a page may ask for hundreds. */
const conversions = new Turns(2);

// A drawing of a few hundred bytes can take hours. Users' pictures are files, our own drawings aren't.
sharp.block({ operation: ['VipsForeignLoadSvgFile'] });

/** Drawn here, or sent by a user. */
type Picture = Buffer | UploadedFile;

const sizeName = (largeName: string, size: string) =>
  largeName.replace(/-large(?=\.\w+$)/, `-${size}`);

const asJpeg = (path: string) => path.replace(/webp$/, 'jpg');

/** Pictures that users upload, kept in the storage in the three sizes that pages ask for. */
export class Pictures {
  readonly #storage: string;

  constructor(storage: string) {
    this.#storage = storage;
  }

  /** Answers with the name of the large one, by which the picture is known; it begins with `id`. */
  async save(
    folder: string,
    picture: Picture,
    widths: Widths,
    id: string = randomUUID(),
  ): Promise<string> {
    const name = `${id}-large.webp`;
    const target = join(this.#storage, folder);
    await mkdir(target, { recursive: true });
    const resized = await Promise.all(SIZES.map((size) => this.#resize(picture, widths[size])));
    await Promise.all(
      SIZES.map((size, index) => writeFile(join(target, sizeName(name, size)), resized[index]!)),
    );
    return name;
  }

  /** Runs `work`, and removes the pictures that it saved if it fails. */
  async saving<Result>(work: (save: Pictures['save']) => Promise<Result>): Promise<Result> {
    const saved: [folder: string, name: string][] = [];
    try {
      return await work(async (folder, ...picture) => {
        const name = await this.save(folder, ...picture);
        saved.push([folder, name]);
        return name;
      });
    } catch (error) {
      await Promise.all(saved.map(([folder, name]) => this.remove(folder, name)));
      throw error;
    }
  }

  /**
   * A saved picture as JPEG in Base64 text, for those that have no address of their own. It is kept
   * beside the picture: whoever asks for the same pages again and again keeps nobody else waiting.
   */
  async toBase64(
    folder: string,
    name: string,
    size: (typeof SIZES)[number] = 'large',
  ): Promise<string> {
    const picture = join(this.#storage, folder, sizeName(name, size));
    const copy = asJpeg(picture);
    const find = () => readFile(copy, 'base64').catch(() => undefined);
    return (
      (await find()) ??
      conversions.take(async () => {
        // Somebody else may have waited for the same one.
        const found = await find();
        if (found) return found;
        const original = await readFile(picture).catch(() => undefined);
        if (!original) return GONE;
        const jpeg = await sharp(original).jpeg().toBuffer();
        const draft = `${copy}.${randomUUID()}`;
        // On a full disk it is made anew each time.
        await writeFile(draft, jpeg)
          .then(() => rename(draft, copy))
          .catch(() => rm(draft, { force: true }));
        return jpeg.toString('base64');
      })
    );
  }

  /** Copies a saved picture, in all its sizes, to another folder or under another name. */
  async copy(name: string, from: string, to: string, newName = name): Promise<void> {
    await mkdir(join(this.#storage, to), { recursive: true });
    await Promise.all(
      SIZES.map((size) =>
        copyFile(
          join(this.#storage, from, sizeName(name, size)),
          join(this.#storage, to, sizeName(newName, size)),
        ),
      ),
    );
  }

  /** Removes a picture that `save` named; other names (the default avatar) stay. */
  async remove(folder: string, name: string | null): Promise<void> {
    if (!name || !/^[\w-]+-large\.webp$/.test(name)) return;
    const files = SIZES.map((size) => join(this.#storage, folder, sizeName(name, size)));
    await Promise.all([...files, ...files.map(asJpeg)].map((file) => rm(file, { force: true })));
  }

  async #resize(picture: Picture, width: number): Promise<Buffer> {
    const resize = (source: Buffer | string) =>
      sharp(source, { animated: true, limitInputPixels: MAX_PICTURE })
        .autoOrient()
        .resize({ width, height: MAX_HEIGHT, fit: 'inside', withoutEnlargement: true })
        .webp({ quality: 82 })
        .toBuffer();
    try {
      // Only users' pictures come while others want something too.
      if (Buffer.isBuffer(picture)) return await resize(picture);
      return await turns.take(() => resize(picture.path));
    } catch (error) {
      if (String(error).includes('pixel limit')) {
        throw badRequest({
          en: 'That picture has too many pixels: make it smaller, or give it fewer frames',
          es: 'Esa imagen tiene demasiados píxeles: hazla más pequeña o con menos fotogramas',
        });
      }
      throw badRequest({
        en: 'That file is not a picture we can read',
        es: 'Ese archivo no es una imagen que podamos leer',
      });
    }
  }
}
