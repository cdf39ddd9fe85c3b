import type { CatalogueGame, GameBuilds, GameVotes } from '@kernel/records/game';
import type { Genre } from '@kernel/records/genre';

/** A game as the catalogue's cards show it. */
export interface ListedGame extends GameBuilds, GameVotes {
  readonly id: number;
  readonly title: string;
  readonly urlIdentifier?: string | null;
  /** Names of pictures in the bucket. */
  readonly cover: string;
  readonly images: readonly string[];
  /** HTML. */
  readonly shortDescription: string;
  readonly genres: readonly Genre[];
  /** Of its launch. */
  readonly date: string;
  /** The developer's id. */
  readonly developer: number;
  readonly developerName: string;
  readonly developerAvatar: string;
  readonly developerUrlIdentifier?: string | null;
  /** Share of positive votes in per cent; NaN without votes. */
  readonly totalScore: number;
}

export function listedGame(game: CatalogueGame): ListedGame {
  const { developer } = game;
  const { positive, negative } = game.score;
  return {
    id: game.id,
    title: game.title,
    urlIdentifier: game.urlIdentifier,
    cover: game.cover,
    images: game.images,
    shortDescription: game.shortDescription,
    genres: game.genres,
    date: game.launchDate,
    windowsFile: game.windowsFile,
    macFile: game.macFile,
    linuxFile: game.linuxFile,
    htmlFile: game.htmlFile,
    developer: developer.id,
    developerName: developer.name,
    developerAvatar: developer.avatar,
    developerUrlIdentifier: developer.urlIdentifier,
    positive,
    negative,
    totalScore: (positive / (negative + positive)) * 100,
  };
}

/** For the pipe that translates them. */
export const genreNames = ({ genres }: ListedGame) => genres.map(({ name }) => name).join();

/** Where a game's links lead to. */
export const gameLink = ({ urlIdentifier, id }: Pick<ListedGame, 'id' | 'urlIdentifier'>) => [
  '/games',
  urlIdentifier || id,
];

export const developerLink = (game: ListedGame) => [
  '/profile',
  game.developerUrlIdentifier || game.developer,
];

/** The search page's list of a genre's newest games. */
export const genreQuery = ({ id }: Pick<Genre, 'id'>) => ({
  order: 'desc',
  orderBy: 'launchDate',
  genres: id,
});
