/*
 * Sends a developer's changes of a game to the backend and then brings the page's store in line
 * with them. A form's save goes through updateStoredGame, which refreshes the game, builds the
 * update from the fresh copy and hands it to updateGame; a cover has a request of its own. Both
 * kinds of request end in the store's change, which gets the running work, the caller's hooks and
 * the patch to apply. The use cases are injected when gameUpdates is called, so it needs an
 * injection context.
 */
import { type Signal, inject } from '@angular/core';
import { UpdateCoverUseCase } from '@backend/games/games.use-cases';
import { UpdateGameUseCase } from '@backend/games/update-game.use-case';
import { UpdatePendingGameUseCase } from '@backend/pending-games/update-pending-game.use-case';
import { HtmlReader } from '@kernel/browser/html-reader';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { GetGameQuery } from '@kernel/queries/games.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { Genre } from '@kernel/records/genre';
import { processGameDescription } from '../description/process-game-description';
import type { ShownGame } from '../game-details.state';

/** Fields of a game with their new values. */
export type GameUpdate = Parameters<UpdateGameUseCase['execute']>[0]['props'];

interface GamePage {
  readonly game: Signal<ShownGame | undefined>;
  readonly isPendingGame: Signal<boolean>;
  readonly genres: Signal<readonly Genre[]>;
  setUpdateLoading(isLoading: boolean): void;
  change<Result>(
    work: Promise<Result>,
    hooks: Partial<Hooks>,
    apply: (result: Result) => void | Promise<void>,
  ): Promise<void>;
  patchGame(changes: Partial<ShownGame>): void;
  refreshGame(): Promise<ShownGame>;
}

/** Methods of the page's store: what developers change of a game, one field or another. */
export function gameUpdates(store: GamePage) {
  const update = inject(UpdateGameUseCase);
  const pendingUpdate = inject(UpdatePendingGameUseCase);
  const coverUpdate = inject(UpdateCoverUseCase);
  const queryBus = inject(QueryBus);
  const reader = inject(HtmlReader);

  /** The new icon may have the old one's name: only another address makes the browser fetch it. */
  async function findFavicon({ id, favicon }: ShownGame): Promise<string | null> {
    // If the query fails or its game has no icon, the name already on the page is used. An earlier
    // stamp is cut off before the new one is added: icon.png?t=1 gives icon.png?t= and the present
    // time, not two stamps.
    const [found] = await toResultPair(queryBus.execute(new GetGameQuery({ gameId: id })));
    const name = found?.game.favicon ?? favicon;
    return name && `${name.split('?')[0]}?t=${Date.now()}`;
  }

  function updateGame(data: GameUpdate, hooks: Hooks): Promise<void> {
    const game = store.game()!;
    const work = store.isPendingGame()
      ? pendingUpdate.execute({ pendingGameId: game.id, props: data })
      : update.execute({ gameId: game.id, props: data });
    // Three fields are held back because the page keeps them in another form. Genre ids such as
    // [2, 5] become the records found in store.genres(), and an id unknown there drops out. An
    // empty genre list is still applied, while an empty description leaves the shown one as it
    // was.
    return store.change(work, hooks, async () => {
      const { genres, description, favicon, ...others } = data;
      store.patchGame({
        ...(others as Partial<ShownGame>),
        ...(description && {
          description,
          frontDescription: processGameDescription(description, reader),
        }),
        ...(genres && { genres: store.genres().filter(({ id }) => genres.includes(id)) }),
        ...(favicon && { favicon: await findFavicon(game) }),
      });
    });
  }

  return {
    updateGame,

    /**
     * Makes the update from what is stored at that moment; from nothing when the developer would
     * rather keep that.
     */
    async updateStoredGame(
      updateFrom: (stored: ShownGame) => GameUpdate | undefined,
      hooks: Hooks,
    ): Promise<void> {
      store.setUpdateLoading(true);
      const [stored, failure] = await toResultPair(store.refreshGame());
      const update = stored && updateFrom(stored);
      if (update) return updateGame(update, hooks);
      // Reached when the refresh failed or updateFrom returned undefined. No request follows, so
      // the flag raised above is lowered here; in the second case neither hook is called.
      store.setUpdateLoading(false);
      if (failure) hooks.onError(failure);
    },

    updateCover(cover: File, hooks: Hooks): Promise<void> {
      const input = { gameId: store.game()!.id, cover, isPendingGame: store.isPendingGame() };
      return store.change(coverUpdate.execute(input), hooks, ({ newCoverUrl }) =>
        store.patchGame({ cover: newCoverUrl }),
      );
    },
  };
}
