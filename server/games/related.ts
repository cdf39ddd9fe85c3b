import type { Database } from '../data/database.ts';
import { PUBLIC, type Game } from './game.ts';
import { SELECT_SUMMARIES, toSummary, type SummaryRow } from './summary.ts';

const SHOWN = 4;

/** Games by the same developer and games that share a genre, closest first. */
export const relatedGames = (
  database: Database,
  { id = 0, developerId, genres }: Pick<Game, 'developerId' | 'genres'> & { readonly id?: number },
) =>
  database
    .all<SummaryRow>(
      `WITH close AS (
         SELECT gameId, COUNT(*) AS closeness FROM (
           SELECT gameId FROM gameGenres WHERE genreId IN (SELECT value FROM json_each(?1))
           UNION ALL SELECT id FROM games WHERE developerId = ?2
         ) GROUP BY gameId
       ), shown AS (
         SELECT * FROM (
           SELECT id, closeness FROM close JOIN games ON games.id = gameId
           WHERE ${PUBLIC} AND id <> ?3
           ORDER BY closeness DESC, positive - negative DESC LIMIT ${SHOWN}
         )
         -- Where nothing is close, the best liked games are.
         UNION ALL SELECT * FROM (
           SELECT id, 0 FROM games
           WHERE ${PUBLIC} AND id <> ?3 AND id NOT IN (SELECT gameId FROM close)
           ORDER BY positive - negative DESC LIMIT ${SHOWN}
         )
       )
       ${SELECT_SUMMARIES} JOIN shown ON shown.id = games.id
       ORDER BY closeness DESC, games.positive - games.negative DESC LIMIT ${SHOWN}`,
      genres,
      developerId,
      id,
    )
    .map(toSummary);
