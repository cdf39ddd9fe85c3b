import type { Database } from '../data/database.ts';
import { PUBLIC, type Game } from './game.ts';
import { SELECT_SUMMARIES, toSummary, type SummaryRow } from './summary.ts';

/** Games by the same developer and games that share a genre, closest first. */
export const relatedGames = (
  database: Database,
  { id, developerId, genres }: Pick<Game, 'developerId' | 'genres'> & { readonly id?: number },
) =>
  database
    .all<SummaryRow>(
      `${SELECT_SUMMARIES}
       WHERE ${PUBLIC} AND games.id <> ?
       ORDER BY (games.developerId = ?) + (
         SELECT COUNT(*) FROM json_each(games.genres) AS own JOIN json_each(?) AS wanted
         ON own.value = wanted.value
       ) DESC, games.positive - games.negative DESC
       LIMIT 4`,
      id ?? 0,
      developerId,
      genres,
    )
    .map(toSummary);
