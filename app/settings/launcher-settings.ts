import { mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';

type Value = string | number | boolean;

/** What the launcher remembers, in one JSON file. Pages read it too; only this process writes it. */
export class LauncherSettings {
  /** Hears every change; the value of a removed key is undefined. */
  onChange: (key: string, value: Value | undefined) => void = () => undefined;

  readonly #file: string;
  #values: Map<string, Value>;

  constructor(file: string) {
    this.#file = file;
    this.#values = new Map(Object.entries(read(file)));
  }

  get(key: string): Value | undefined {
    return this.#values.get(key);
  }

  /** The text of that key; nothing for an absent or empty one. */
  text(key: string): string | undefined {
    const value = this.get(key);
    return typeof value === 'string' && value ? value : undefined;
  }

  /** The number of that key; nothing for an absent one or 0. */
  number(key: string): number | undefined {
    const value = this.get(key);
    return typeof value === 'number' && value ? value : undefined;
  }

  all(): Record<string, Value> {
    return Object.fromEntries(this.#values);
  }

  /** A value of undefined removes its key. Either all changes are stored or none. */
  change(changes: Readonly<Record<string, Value | undefined>>): void {
    const values = new Map(this.#values);
    for (const [key, value] of Object.entries(changes)) {
      if (value === undefined) values.delete(key);
      else values.set(key, value);
    }
    this.#write(values);
    for (const [key, value] of Object.entries(changes)) this.onChange(key, value);
  }

  /** A crash leaves the old file or the new one, never half of it. */
  #write(values: Map<string, Value>): void {
    const part = `${this.#file}.new`;
    mkdirSync(dirname(this.#file), { recursive: true });
    writeFileSync(part, JSON.stringify(Object.fromEntries(values), null, 2));
    renameSync(part, this.#file);
    this.#values = values;
  }
}

function read(file: string): Record<string, Value> {
  let text: string;
  try {
    text = readFileSync(file, 'utf8');
  } catch {
    return {};
  }
  try {
    return JSON.parse(text);
  } catch (error) {
    console.error('The settings file is damaged; starting with a new one:', error);
    renameSync(file, `${file}.damaged`);
    return {};
  }
}
