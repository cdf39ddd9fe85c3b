import type { FastifyInstance } from 'fastify';

/** Folders of the API whose members have address words that users choose. */
type Folder = 'games' | 'pending-games' | 'jams' | 'events' | 'users' | 'game-news';

/** Which words can't lead to a page of the users' own, because the API's routes use them. */
export class AddressWords {
  readonly #routes = new Set<string>();

  /** Takes note of every route that is added from now on. */
  follow(app: FastifyInstance): void {
    app.addHook('onRoute', ({ url }) => {
      this.#routes.add(url.split('/').slice(0, 4).join('/'));
    });
  }

  /** Whether the word means something else in one of the folders; digits are always a number. */
  isReserved(word: string, ...folders: Folder[]): boolean {
    return /^\d+$/.test(word) || folders.some((name) => this.#routes.has(`/api/${name}/${word}`));
  }
}
