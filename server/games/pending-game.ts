import type { NewGameField } from '../../web/kernel/games/game-fields.ts';
import { findAccount, type Account } from '../accounts/account.ts';
import { pendingBuildPlace, PLATFORMS, type Builds, type Platform } from '../bucket/builds.ts';
import type { Database } from '../data/database.ts';
import { publicPart } from '../data/rows.ts';
import { isStaff } from '../frame/caller.ts';
import { forbidden, notFound, Refusal } from '../frame/errors.ts';
import type { Services } from '../frame/services.ts';
import { SHEET_ROW, type Game } from './game.ts';
import { toDeveloper } from './people.ts';
import { genresOf } from './summary.ts';

/** A row of `pendingGames`; the columns that `games` has too hold the same. */
export interface PendingGame extends Pick<
  Game,
  'id' | 'developerId' | NewGameField | `${Platform}File` | `${Platform}Version`
> {
  /** JSON list of users' numbers. */
  readonly collaborators: string;
  readonly immediatePublish: number;
  readonly uploadDate: string;
}

/** Each with whether those may know it who see the game. */
const PENDING_GAME_ROW = {
  ...SHEET_ROW,
  uploadDate: true,
  collaborators: false,
  immediatePublish: false,
} as const satisfies Record<keyof PendingGame, boolean>;

export const isInJam = (database: Database, { id }: PendingGame): boolean =>
  database.get('SELECT 1 FROM jamSubmissions WHERE pendingGameId = ?', id) !== undefined;

/** The game, for its developer, for staff and, once it is in a jam, for all users; `key` is its number or the address it will have. */
export function visiblePendingGame(
  database: Database,
  key: string | number,
  caller: Account,
): PendingGame {
  const column = /^\d+$/.test(String(key)) ? 'id' : 'urlIdentifier';
  const game = database.get<PendingGame>(`SELECT * FROM pendingGames WHERE ${column} = ?`, key);
  if (!game) throw notFound({ en: 'There is no such game', es: 'Ese juego no existe' });
  // Whoever votes in a jam must know its games.
  if (game.developerId !== caller.id && !isStaff(caller) && !isInJam(database, game)) {
    throw forbidden({
      en: 'This game is still waiting to be approved',
      es: 'Este juego todavía está esperando su aprobación',
    });
  }
  return game;
}

/** The number that a game has since it was approved; `key` is what it was called before. */
export const approvedNumber = (database: Database, key: string | number): number | undefined =>
  database.get<{ gameId: number }>(
    `SELECT gameId FROM approvedGames
     WHERE pendingGameId = ?1 OR gameId = (SELECT id FROM games WHERE urlIdentifier = ?1)`,
    key,
  )?.gameId;

/** The game, for a request that changes it. */
export function editablePendingGame(
  database: Database,
  key: string | number,
  account: Account,
): PendingGame {
  if (approvedNumber(database, key)) {
    throw new Refusal(409, {
      en: 'This game has just been approved. Load the page again to see it as it is now.',
      es: 'Este juego se acaba de aprobar. Vuelve a cargar la página para verlo como está ahora.',
    });
  }
  const game = visiblePendingGame(database, key, account);
  if (game.developerId !== account.id && account.role !== 'ADMIN') {
    throw forbidden({
      en: 'You are not the developer of this game',
      es: 'No eres el desarrollador de este juego',
    });
  }
  return game;
}

/** Names of the archives that have arrived: an upload may have been broken off. */
export async function arrivedBuilds(
  builds: Builds,
  game: PendingGame,
): Promise<Record<`${Platform}File`, string | null>> {
  const files = await Promise.all(
    PLATFORMS.map(async (platform) => {
      const name = game[`${platform}File`];
      const place = name && pendingBuildPlace(game.id, name, platform === 'html');
      return [`${platform}File`, place && (await builds.isWhole(place)) ? name : null] as const;
    }),
  );
  return Object.fromEntries(files) as Record<`${Platform}File`, string | null>;
}

/** The game as lists show it to its developer; its pictures travel along here, too. */
export async function toPendingSummary({ pictures }: Services, game: PendingGame) {
  const { id, title, shortDescription, urlIdentifier } = game;
  const shown = (JSON.parse(game.images) as string[]).slice(0, 1);
  const [cover, images] = await Promise.all([
    pictures.toBase64('pending-games', game.cover, 'medium'),
    Promise.all(shown.map((name) => pictures.toBase64('pending-games', name, 'small'))),
  ]);
  const genres = genresOf(game.genres);
  return { id, title, shortDescription, urlIdentifier, cover, images, genres, isPendingGame: true };
}

/** Everything that the game's page shows. Its pictures travel along: they are not public. */
export async function toPendingGame({ database, pictures, builds }: Services, game: PendingGame) {
  const imageNames = JSON.parse(game.images) as string[];
  const [cover, ...images] = await Promise.all(
    [game.cover, ...imageNames].map((name) => pictures.toBase64('pending-games', name)),
  );
  return {
    ...publicPart(game, PENDING_GAME_ROW),
    ...(await arrivedBuilds(builds, game)),
    cover,
    images,
    imageNames,
    technologies: JSON.parse(game.technologies) as string[],
    genres: genresOf(game.genres),
    htmlDownloadable: Boolean(game.htmlDownloadable),
    developer: toDeveloper(findAccount(database, game.developerId)!),
    collaborators: database
      .all<Account>(
        'SELECT * FROM users WHERE id IN (SELECT value FROM json_each(?)) ORDER BY nick',
        game.collaborators,
      )
      .map(toDeveloper),
  };
}
