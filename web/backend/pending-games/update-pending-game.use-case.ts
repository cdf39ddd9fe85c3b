import { Service } from '@angular/core';
import { gameChanges } from '@backend/games/update-game.use-case';
import { wholeNumber } from '@backend/use-case/checks';
import { record } from '@backend/use-case/input';
import { useCase } from '@backend/use-case/use-case';
import type { EachOf, PendingGameField } from '@kernel/games/game-fields';
import { PendingGamesService } from '@kernel/ports/pending-games.service';

/** The rest of a game can only change once it has been approved. */
const changes = record({
  title: gameChanges.title,
  shortDescription: gameChanges.shortDescription,
  description: gameChanges.description,
  cover: gameChanges.cover,
  engine: gameChanges.engine,
  technologies: gameChanges.technologies,
  requirements: gameChanges.requirements,
  genres: gameChanges.genres,
  urlIdentifier: gameChanges.urlIdentifier,
  teamSize: gameChanges.teamSize,
  images: gameChanges.images,
  htmlDownloadable: gameChanges.htmlDownloadable,
  htmlResolution: gameChanges.htmlResolution,
} satisfies EachOf<PendingGameField>);

/** Changes only what is given. */
@Service()
export class UpdatePendingGameUseCase extends useCase(
  PendingGamesService,
  { pendingGameId: wholeNumber, props: changes },
  (pendingGamesService, { pendingGameId, props }) =>
    pendingGamesService.update({ pendingGameId, game: props }),
) {}
