import { type Signal, inject } from '@angular/core';
import { UpdateCoverUseCase } from '@backend/games/games.use-cases';
import { UpdateGameUseCase } from '@backend/games/update-game.use-case';
import { UpdatePendingGameUseCase } from '@backend/pending-games/update-pending-game.use-case';
import { HtmlReader } from '@kernel/browser/html-reader';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { GetGameQuery } from '@kernel/queries/games.queries';
import { GetPendingGameQuery } from '@kernel/queries/pending-games.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { GameBuilds } from '@kernel/records/game';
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
  patchGame(changes: Partial<ShownGame>): void;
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
    const [found] = await toResultPair(queryBus.execute(new GetGameQuery({ gameId: id })));
    const name = found?.game.favicon ?? favicon;
    return name && `${name.split('?')[0]}?t=${Date.now()}`;
  }

  return {
    async updateGame(data: GameUpdate, hooks: Hooks): Promise<void> {
      const game = store.game()!;
      store.setUpdateLoading(true);
      const [, failure] = await toResultPair(
        store.isPendingGame()
          ? pendingUpdate.execute({ pendingGameId: game.id, props: data })
          : update.execute({ gameId: game.id, props: data }),
      );
      if (!failure) {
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
      }
      store.setUpdateLoading(false);
      if (failure) hooks.onError(failure);
      else hooks.onSuccess();
    },

    /** After builds have been replaced. */
    async refreshBuilds(): Promise<void> {
      const { id } = store.game()!;
      const [found, failure] = await toResultPair<{ game: GameBuilds }>(
        store.isPendingGame()
          ? queryBus.execute(new GetPendingGameQuery({ pendingGameId: id }))
          : queryBus.execute(new GetGameQuery({ gameId: id })),
      );
      if (failure) return console.error(failure);
      const { windowsFile, linuxFile, macFile, htmlFile } = found.game;
      store.patchGame({ windowsFile, linuxFile, macFile, htmlFile });
    },

    async updateCover(cover: File, hooks: Hooks): Promise<void> {
      const gameId = store.game()!.id;
      store.setUpdateLoading(true);
      const [answer, failure] = await toResultPair(
        coverUpdate.execute({ gameId, cover, isPendingGame: store.isPendingGame() }),
      );
      store.setUpdateLoading(false);
      if (failure) return hooks.onError(failure);
      store.patchGame({ cover: answer.newCoverUrl });
      hooks.onSuccess();
    },
  };
}
