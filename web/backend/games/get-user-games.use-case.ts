import { inject, Service } from '@angular/core';
import { UseCase } from '@kernel/domain/use-case';
import { GetUserGamesGamesQuery } from '@kernel/queries/games.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { LibraryGame } from '@kernel/records/game';

/** Needs the bus of the feature that provides it: no other one knows the user's library. */
@Service({ autoProvided: false })
export class GetUserGamesUseCase extends UseCase<void, { userGames: LibraryGame[] }> {
  private readonly queryBus = inject(QueryBus);

  async execute() {
    return { userGames: await this.queryBus.execute(new GetUserGamesGamesQuery()) };
  }
}
