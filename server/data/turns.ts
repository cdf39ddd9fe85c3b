/**
 * Lets a few heavy works run at once; the others wait their turn. Such work keeps threads busy
 * that files are read by too, and there are only four of them.
 */
export class Turns {
  readonly #waiting: (() => void)[] = [];
  readonly #places: number;
  #free: number;

  constructor(places: number) {
    this.#places = places;
    this.#free = places;
  }

  get isIdle(): boolean {
    return this.#free === this.#places;
  }

  async take<Result>(work: () => Promise<Result>): Promise<Result> {
    if (this.#free > 0) this.#free--;
    else await new Promise<void>((next) => this.#waiting.push(next));
    try {
      return await work();
    } finally {
      const next = this.#waiting.shift();
      if (next) next();
      else this.#free++;
    }
  }
}
