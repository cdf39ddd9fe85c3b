import type { Account } from '../accounts/account.ts';
import type { Database } from '../data/database.ts';
import { holds, wanted } from '../data/search.ts';
import { notFound } from '../frame/errors.ts';
import type { Services } from '../frame/services.ts';
import { PUBLIC } from '../games/game.ts';
import { genresOf } from '../games/summary.ts';
import type { GameReference } from './game-reference.ts';
import type { Jam } from './jam.ts';
import { toMember } from './record.ts';
import { votesIn } from './votes.ts';

/** A game in a jam, published or awaiting approval. */
interface SubmissionRow {
  readonly submissionId: number;
  readonly jamId: number;
  /** 0, or its place among the games that the hosts have selected. */
  readonly isSelected: number;
  readonly id: number;
  readonly isPendingGame: number;
  readonly title: string;
  readonly shortDescription: string;
  readonly urlIdentifier: string | null;
  readonly cover: string;
  readonly images: string;
  readonly genres: string;
  readonly developerId: number;
  /** JSON list of users' numbers. */
  readonly collaborators: string;
}

const columns = (table: string) =>
  ['id', 'title', 'shortDescription', 'urlIdentifier', 'cover', 'images', 'genres', 'developerId']
    .map((column) => `${table}.${column}`)
    .join(', ');

const SUBMISSIONS = `
  SELECT s.id AS submissionId, s.jamId, s.isSelected, 0 AS isPendingGame, ${columns('games')},
    (SELECT json_group_array(userId) FROM collaborators WHERE gameId = games.id) AS collaborators
  FROM jamSubmissions s JOIN games ON games.id = s.gameId WHERE ${PUBLIC}
  UNION ALL
  SELECT s.id, s.jamId, s.isSelected, 1, ${columns('pendingGames')}, collaborators
  FROM jamSubmissions s JOIN pendingGames ON pendingGames.id = s.pendingGameId`;

/** The games as a jam lists them. Pictures that are not public travel along, in a small size. */
async function toSubmissions(
  { database, pictures }: Services,
  jam: Jam,
  rows: readonly SubmissionRow[],
) {
  const votes = votesIn(
    database,
    jam,
    rows.map(({ submissionId }) => submissionId),
  );
  const areVotesShown = jam.votingType !== 'none' && (jam.finished || !jam.hiddenVotes);
  const member = (id: number) =>
    database.all<Account>('SELECT * FROM users WHERE id = ?', id).map(toMember);
  return Promise.all(
    rows.map(async ({ submissionId, ...game }) => {
      const names = JSON.parse(game.images) as string[];
      const isPendingGame = Boolean(game.isPendingGame);
      const draw = (name: string) =>
        pictures.toBase64('pending-games', name.replace('-large.', '-medium.'));
      return {
        ...game,
        jamId: undefined,
        isSelected: undefined,
        isPendingGame,
        genres: genresOf(game.genres),
        cover: isPendingGame ? await draw(game.cover) : game.cover,
        images: isPendingGame ? await Promise.all(names.slice(0, 1).map(draw)) : names,
        developer: member(game.developerId)[0],
        collaborators: (JSON.parse(game.collaborators) as number[]).flatMap(member),
        ...(areVotesShown && {
          votes: votes.get(submissionId) ?? {
            total: 0,
            ...(jam.votingType === 'rating' && {
              value: (JSON.parse(jam.votingCategories) as string[]).map(() => 0),
            }),
          },
        }),
      };
    }),
  );
}

interface Selection {
  readonly title?: string;
  readonly isSelected?: boolean;
  readonly page?: number;
  /** All, unless given. */
  readonly limit?: number;
}

/** Submissions of a jam, the latest first; the selected ones in the order of their selection. */
export async function listSubmissions(
  services: Services,
  jam: Jam,
  { title = '', isSelected = false, page = 1, limit = -1 }: Selection,
) {
  const where = `FROM (${SUBMISSIONS}) WHERE jamId = ? AND isSelected >= ? AND ${holds('title')}`;
  const values = [jam.id, isSelected, ...wanted(title)] as const;
  const { totalItems } = services.database.get<{ totalItems: number }>(
    `SELECT COUNT(*) AS totalItems ${where}`,
    ...values,
  )!;
  const rows = services.database.all<SubmissionRow>(
    `SELECT * ${where} ORDER BY ${isSelected ? 'isSelected' : 'submissionId DESC'} LIMIT ? OFFSET ?`,
    ...values,
    limit,
    (page - 1) * limit,
  );
  return { totalItems, submissions: await toSubmissions(services, jam, rows) };
}

/** The games on the places of a jam. */
export async function listPlaces(
  services: Services,
  jam: Jam,
  places: readonly (readonly number[])[],
) {
  const rows = services.database.all<SubmissionRow>(
    `SELECT * FROM (${SUBMISSIONS})
     WHERE jamId = ? AND submissionId IN (SELECT value FROM json_each(?))`,
    jam.id,
    JSON.stringify(places.flat()),
  );
  return Promise.all(
    places.map((place) =>
      toSubmissions(
        services,
        jam,
        place.flatMap((id) => rows.filter(({ submissionId }) => submissionId === id)),
      ),
    ),
  );
}

/** Pages that were loaded before a game was approved name it as the one in waiting. */
export function findSubmission(
  database: Database,
  jam: Jam,
  game: GameReference,
): number | undefined {
  const isTheGame = game.isPendingGame
    ? 'pendingGameId = ?2 OR gameId = (SELECT gameId FROM approvedGames WHERE pendingGameId = ?2)'
    : 'gameId = ?2';
  return database.get<{ id: number }>(
    `SELECT id FROM jamSubmissions WHERE jamId = ?1 AND (${isTheGame})`,
    jam.id,
    game.gameId,
  )?.id;
}

export function submissionOf(database: Database, jam: Jam, game: GameReference): number {
  const id = findSubmission(database, jam, game);
  if (id === undefined) {
    throw notFound({
      en: 'This game does not take part in the jam',
      es: 'Este juego no participa en la jam',
    });
  }
  return id;
}

/**
 * The user's games since the jam's start that are in no jam yet, also those not published yet. One
 * that was banned before it ended lets them go: its page, on which they could leave it, is gone.
 */
export function suitableGames(database: Database, jam: Jam, { id }: Account) {
  const since = jam.startDate ?? '';
  const inJams = (column: string) =>
    `SELECT ${column} FROM jamSubmissions JOIN jams ON jams.id = jamId
     WHERE ${column} IS NOT NULL AND (finished OR bannedSince IS NULL)`;
  return database
    .all<{ id: number; title: string; isPendingGame: number }>(
      `SELECT id, title, 0 AS isPendingGame FROM games
       WHERE developerId = ?1 AND launchDate >= ?2 AND NOT isPrivate AND bannedSince IS NULL
         AND id NOT IN (${inJams('gameId')})
       UNION ALL
       SELECT id, title, 1 FROM pendingGames WHERE developerId = ?1 AND uploadDate >= ?2
         AND id NOT IN (${inJams('pendingGameId')})`,
      id,
      since,
    )
    .map((game) => ({ ...game, isPendingGame: Boolean(game.isPendingGame) }));
}

/** Whether the user made the game, alone or with others. */
export const madeBy = (
  database: Database,
  { gameId, isPendingGame }: GameReference,
  { id }: Account,
): boolean =>
  database.get(
    isPendingGame
      ? `SELECT 1 FROM pendingGames WHERE id = ?1
           AND (developerId = ?2 OR ?2 IN (SELECT value FROM json_each(collaborators)))`
      : `SELECT 1 FROM games WHERE id = ?1
           AND (developerId = ?2 OR ?2 IN (SELECT userId FROM collaborators WHERE gameId = ?1))`,
    gameId,
    id,
  ) !== undefined;
