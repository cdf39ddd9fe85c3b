import { Provider } from '@angular/core';
import { HttpGamesService } from '@backend/games/http-games.service';
import { HttpPendingGamesService } from '@backend/pending-games/http-pending-games.service';
import { GamesService } from '@kernel/ports/games.service';
import { PendingGamesService } from '@kernel/ports/pending-games.service';

/** Binds each abstract service to the implementation that calls the back end. */
export const repositoryProviders: Provider[] = [
  { provide: GamesService, useExisting: HttpGamesService },
  { provide: PendingGamesService, useExisting: HttpPendingGamesService },
];
