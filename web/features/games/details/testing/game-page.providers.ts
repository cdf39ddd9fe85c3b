import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { provideStore } from '@ngrx/store';
import { HttpGameCommentsService } from '@backend/comments/http-game-comments.service';
import { GetPersonalDataAboutGameHandler } from '@backend/games/games.handlers';
import { HttpGamesService } from '@backend/games/http-games.service';
import { HttpJamsService } from '@backend/jams/http-jams.service';
import { HttpPendingGamesService } from '@backend/pending-games/http-pending-games.service';
import { genresReducers } from '@kernel/genres/genres.reducer';
import { GameCommentsService } from '@kernel/ports/game-comments.service';
import { GamesService } from '@kernel/ports/games.service';
import { JamsService } from '@kernel/ports/jams.service';
import { PendingGamesService } from '@kernel/ports/pending-games.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import {
  GetGameCommentsHandler,
  GetGameHandler,
  GetPendingGameHandler,
  GetPersonalDataAboutPendingGameHandler,
} from '../game-details.handlers';
import { GameDetailsStore } from '../game-details.store';

/** The store of the game's page, with a server whose answers the test gives. */
export const gamePageProviders = [
  GameDetailsStore,
  provideStore(genresReducers),
  provideHttpClient(),
  provideHttpClientTesting(),
  provideQueryBus([
    GetGameHandler,
    GetGameCommentsHandler,
    GetPendingGameHandler,
    GetPersonalDataAboutGameHandler,
    GetPersonalDataAboutPendingGameHandler,
  ]),
  { provide: GamesService, useExisting: HttpGamesService },
  { provide: PendingGamesService, useExisting: HttpPendingGamesService },
  { provide: JamsService, useExisting: HttpJamsService },
  { provide: GameCommentsService, useExisting: HttpGameCommentsService },
];
