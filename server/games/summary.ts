import { GENRES, type Genre } from './genres.ts';
import type { Game } from './game.ts';

const COLUMNS = [
  'id',
  'title',
  'shortDescription',
  'urlIdentifier',
  'cover',
  'images',
  'genres',
  'requirements',
  'launchDate',
  'downloads',
  'positive',
  'negative',
  'windowsFile',
  'macFile',
  'linuxFile',
  'htmlFile',
  'windowsVersion',
  'macVersion',
  'linuxVersion',
  'htmlVersion',
  'htmlDownloadable',
] as const satisfies (keyof Game)[];

export interface SummaryRow extends Pick<Game, (typeof COLUMNS)[number]> {
  readonly developerId: number;
  readonly developerName: string;
  readonly developerAvatar: string;
  readonly developerUrl: string | null;
}

/** Reads games with their developers; conditions may name both by their columns. */
export const SELECT_SUMMARIES = `
  SELECT ${COLUMNS.map((column) => `games.${column}`).join(', ')},
    users.id AS developerId, users.nick AS developerName, users.avatar AS developerAvatar,
    users.urlIdentifier AS developerUrl
  FROM games JOIN users ON users.id = games.developerId`;

const genreById = new Map(GENRES.map((genre) => [genre.id, genre]));

export const genresOf = (ids: string): Genre[] =>
  (JSON.parse(ids) as number[]).flatMap((id) => genreById.get(id) ?? []);

/** A game as every list shows it. */
export function toSummary(row: SummaryRow) {
  const { developerId, developerName, developerAvatar, developerUrl, ...game } = row;
  const { positive, negative, ...shown } = game;
  return {
    ...shown,
    images: JSON.parse(game.images) as string[],
    genres: genresOf(game.genres),
    htmlDownloadable: Boolean(game.htmlDownloadable),
    score: { positive, negative },
    developer: {
      id: developerId,
      name: developerName,
      avatar: developerAvatar,
      urlIdentifier: developerUrl,
    },
  };
}
