import { badRequest } from './errors.ts';

/** A file that came with a form. It lies on disk, and goes with the answer. */
export class UploadedFile {
  readonly path: string;
  /** In bytes. */
  readonly length: number;

  constructor(path: string, length: number) {
    this.path = path;
    this.length = length;
  }
}

interface Length {
  readonly min?: number;
  readonly max?: number;
}

/** Invisible, and by some of them all that follows on the line runs the other way. */
const HIDDEN = /(?![\n\t])\p{Cc}|[\u202a-\u202e\u2066-\u2069]/gu;

/** No script needs more on one letter; a hundred reach over half a page. */
const STACKED_MARKS = /(?<=\p{M}{6})\p{M}+/gu;

/** Of a list, and of those in it: each may have to be looked up, while everybody waits. */
const MOST_ENTRIES = 2000;

/** Of JSON text, texts in it left out: each entry of a list or record takes some. */
const MOST_SIGNS = 500_000;

/** Whether the text would unfold to millions of entries, while everybody waits. */
function unfoldsTooMuch(json: string): boolean {
  let signs = 0;
  for (let end = 0; signs <= MOST_SIGNS; end++) {
    const start = json.indexOf('"', end);
    if (start < 0) return signs + json.length - end > MOST_SIGNS;
    signs += start - end + 1;
    end = start;
    let isEscaped = false;
    do {
      end = json.indexOf('"', end + 1);
      // It never ends; what stands before it would unfold all the same.
      if (end < 0) return signs > MOST_SIGNS;
      let before = end;
      while (json[before - 1] === '\\') before--;
      isEscaped = (end - before) % 2 === 1;
    } while (isEscaped);
  }
  return true;
}

/** Some blanks count as letters or signs. */
const VISIBLE = /(?!\p{Default_Ignorable_Code_Point}|\u2800)[\p{L}\p{N}\p{P}\p{S}]/u;

const empty = (name: string) =>
  badRequest({ en: `${name} must not be empty`, es: `${name} no puede estar vacío` });

/**
 * Reads what a request carries, from its JSON or multipart body, its query or its path.
 * Numbers and flags may come as text. What is missing or wrong is refused with a clear message.
 */
export class Fields {
  readonly #source: Readonly<Record<string, unknown>>;

  constructor(source: unknown) {
    // Not copied: somebody may send thousands of fields that nobody reads.
    const isRecord = typeof source === 'object' && source !== null;
    this.#source = isRecord ? (source as Readonly<Record<string, unknown>>) : {};
  }

  has(name: string): boolean {
    const value = this.#source[name];
    return value !== undefined && value !== null;
  }

  /** Refuses a request without them. */
  demand(names: readonly string[]): void {
    const missing = names.find((name) => !this.has(name));
    if (missing) throw badRequest(`${missing} is missing`);
  }

  text(name: string, { min = 0, max = 10_000 }: Length = {}): string {
    const value = this.#source[name];
    if (typeof value !== 'string' && typeof value !== 'number') {
      throw badRequest(`${name} must be a text`);
    }
    // Browsers send every line break of a form as two characters.
    const text = String(value).replaceAll('\r\n', '\n');
    if (text.length < min) {
      throw min === 1
        ? empty(name)
        : badRequest({
            en: `${name} must have at least ${min} characters`,
            es: `${name} debe tener al menos ${min} caracteres`,
          });
    }
    if (text.length > max) {
      throw badRequest({
        en: `${name} must have at most ${max} characters`,
        es: `${name} debe tener como máximo ${max} caracteres`,
      });
    }
    return text;
  }

  /** A name, title or the like: it shows something, and leaves alone what stands around it. */
  visibleText(name: string, max: number): string {
    const text = this.text(name, { max }).replace(HIDDEN, '').replace(STACKED_MARKS, '');
    if (!VISIBLE.test(text)) throw empty(name);
    return text;
  }

  optionalText(name: string, length?: Length): string | undefined {
    return this.has(name) ? this.text(name, length) : undefined;
  }

  integer(name: string, { min = 0, max = Number.MAX_SAFE_INTEGER }: Length = {}): number {
    const value = this.#source[name];
    const number = typeof value === 'string' && value.trim() ? Number(value) : value;
    if (!Number.isSafeInteger(number)) {
      throw badRequest({
        en: `${name} must be a whole number`,
        es: `${name} debe ser un número entero`,
      });
    }
    if ((number as number) < min || (number as number) > max) {
      throw badRequest({
        en: `${name} must be a number from ${min} to ${max}`,
        es: `${name} debe ser un número de ${min} a ${max}`,
      });
    }
    return number as number;
  }

  optionalInteger(name: string, range?: Length): number | undefined {
    return this.has(name) && this.#source[name] !== '' ? this.integer(name, range) : undefined;
  }

  /** The page of a list; pagers may ask for page 0 or 2.5. */
  page(): number {
    const page = Math.trunc(Number(this.optionalText('page')));
    return Number.isSafeInteger(page) ? Math.max(page, 1) : 1;
  }

  flag(name: string): boolean {
    const value = this.#source[name];
    if (value === true || value === 'true') return true;
    if (value === false || value === 'false') return false;
    throw badRequest(`${name} must be true or false`);
  }

  oneOf<Option extends string>(name: string, options: readonly Option[]): Option {
    const value = this.#source[name];
    const option = options.find((candidate) => candidate === value);
    if (option === undefined) throw badRequest(`${name} must be one of: ${options.join(', ')}`);
    return option;
  }

  /** The fields inside a field. */
  group(name: string): Fields {
    return new Fields(this.#source[name]);
  }

  list(name: string): unknown[] {
    const value = this.#source[name];
    if (!Array.isArray(value)) throw badRequest(`${name} must be a list`);
    return value;
  }

  /** The value of a field that carries JSON text. */
  json(name: string, length?: Length): unknown {
    const text = this.text(name, length);
    if (unfoldsTooMuch(text)) throw badRequest(`${name} has too many entries`);
    try {
      return JSON.parse(text);
    } catch (error) {
      if (error instanceof SyntaxError) throw badRequest(`${name} must be valid JSON`);
      throw error;
    }
  }

  /** A list that was sent as JSON text, perhaps with whole records in it. */
  jsonList(name: string): unknown[] {
    const list = this.json(name, { max: 1_000_000 });
    if (!Array.isArray(list)) throw badRequest(`${name} must be a list`);
    if (list.flat().length > MOST_ENTRIES) {
      throw badRequest(`${name} must have at most ${MOST_ENTRIES} entries`);
    }
    return list;
  }

  /** The files sent under that name; the same name may carry several. */
  files(name: string): UploadedFile[] {
    const value = this.#source[name];
    return (Array.isArray(value) ? value : [value]).filter((file) => file instanceof UploadedFile);
  }
}
