import { existsSync, readFileSync, renameSync, writeFileSync } from 'node:fs';

/** Keys and passwords that the server makes for itself at its first start and then keeps. */
export class Secrets {
  readonly #file: string;
  readonly #values: Record<string, unknown>;

  constructor(file: string) {
    this.#file = file;
    this.#values = existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : {};
  }

  /** The secret of that name, made now if there is none yet. */
  keep<Secret>(name: string, make: () => Secret): Secret {
    if (!(name in this.#values)) {
      this.#values[name] = make();
      const draft = `${this.#file}.new`;
      writeFileSync(draft, JSON.stringify(this.#values, null, 2), { mode: 0o600 });
      renameSync(draft, this.#file);
    }
    return this.#values[name] as Secret;
  }
}
