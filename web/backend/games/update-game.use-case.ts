/*
 * Checks a partial set of game changes and hands it to GamesService.update. gameChanges pairs the
 * fields with their checks, record makes one check for props out of that map, and the use case
 * passes the result on under the name game. The satisfies clause holds the map to GameField
 * without widening the types of the single checks.
 */
import { Service } from '@angular/core';
import { json, optional, text, unchecked, wholeNumber } from '@backend/use-case/checks';
import { record } from '@backend/use-case/input';
import { useCase } from '@backend/use-case/use-case';
import type { EachOf, GameField } from '@kernel/games/game-fields';
import { GamesService } from '@kernel/ports/games.service';
import type { GameRequirements } from '@kernel/records/game';

/**
 * Puts undefined into the type so that the field may be left out, and tests nothing about the
 * value.
 */
const asGiven = <Value>() => unchecked<Value | undefined>();

/** In the order in which the fields travel. An empty text changes nothing, an empty list does. */
export const gameChanges = {
  title: optional(text),
  shortDescription: optional(text),
  description: optional(text),
  cover: asGiven<File>(),
  favicon: asGiven<File>(),
  engine: optional(text),
  technologies: optional(json<string[]>),
  requirements: optional(json<GameRequirements>),
  codeAndTutorials: optional(json),
  genres: optional(json<number[]>),
  videos: optional(json<string[]>),
  isPrivate: asGiven<boolean>(),
  urlIdentifier: asGiven<string>(),
  teamSize: asGiven<number>(),
  images: asGiven<FileList>(),
  attempt: optional(text),
  commentsActive: asGiven<boolean>(),
  votesActive: asGiven<boolean>(),
  htmlDownloadable: asGiven<boolean>(),
  htmlResolution: optional(text),
} satisfies EachOf<GameField>;

/** Changes only what is given. */
@Service()
export class UpdateGameUseCase extends useCase(
  GamesService,
  { gameId: wholeNumber, props: record(gameChanges) },
  (gamesService, { gameId, props }) => gamesService.update({ gameId, game: props }),
) {}
