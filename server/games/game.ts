import type { GameField } from '../../web/kernel/games/game-fields.ts';
import type { Platform } from '../bucket/builds.ts';
import type { Database } from '../data/database.ts';
import { isStaff } from '../frame/caller.ts';
import { forbidden, notFound } from '../frame/errors.ts';
import type { Account } from '../accounts/account.ts';

/** A row of `games`. Flags are 0 or 1; lists and records are JSON text. */
export interface Game extends Readonly<Record<`${Platform}File`, string | null>> {
  readonly id: number;
  readonly developerId: number;
  readonly title: string;
  readonly shortDescription: string;
  /** HTML. */
  readonly description: string;
  readonly requirements: string;
  readonly styles: string;
  readonly engine: string;
  readonly technologies: string;
  readonly genres: string;
  readonly teamSize: number | null;
  readonly urlIdentifier: string | null;
  readonly cover: string;
  readonly favicon: string | null;
  readonly images: string;
  readonly videos: string;
  readonly codeAndTutorials: string;
  readonly windowsVersion: string;
  readonly macVersion: string;
  readonly linuxVersion: string;
  readonly htmlVersion: string;
  readonly htmlResolution: string;
  readonly htmlDownloadable: number;
  readonly launchDate: string;
  readonly isPrivate: number;
  readonly isPublished: number;
  readonly isFeatured: number;
  readonly commentsActive: number;
  readonly votesActive: number;
  readonly downloads: number;
  readonly plays: number;
  /** Numbers of votes. */
  readonly positive: number;
  readonly negative: number;
  readonly bannedSince: string | null;
  readonly banReason: string | null;
  readonly revalidationSent: number;
}

/** Those that a game has before its approval too, each with whether everybody may know it. */
export const SHEET_ROW = {
  id: true,
  title: true,
  shortDescription: true,
  description: true,
  requirements: true,
  engine: true,
  technologies: true,
  genres: true,
  teamSize: true,
  urlIdentifier: true,
  cover: true,
  images: true,
  windowsFile: true,
  macFile: true,
  linuxFile: true,
  htmlFile: true,
  windowsVersion: true,
  macVersion: true,
  linuxVersion: true,
  htmlVersion: true,
  htmlResolution: true,
  htmlDownloadable: true,
  // Has a page and a request of its own.
  codeAndTutorials: false,
  developerId: false,
} as const;

/** The same for games of the catalogue. */
export const GAME_ROW = {
  ...SHEET_ROW,
  styles: true,
  favicon: true,
  videos: true,
  launchDate: true,
  isPrivate: true,
  isPublished: true,
  isFeatured: true,
  commentsActive: true,
  votesActive: true,
  downloads: true,
  plays: true,
  positive: false,
  negative: false,
  bannedSince: false,
  banReason: false,
  revalidationSent: false,
} as const satisfies Record<keyof Game | GameField, boolean>;

/** Condition for the games that everybody may find. */
export const PUBLIC = 'isPublished AND NOT isPrivate AND bannedSince IS NULL';

const isPublic = (game: Game) => game.isPublished && !game.isPrivate && !game.bannedSince;

/** `key` is a game's number or its address word, which always holds a letter. */
export const findGame = (database: Database, key: string | number): Game | undefined =>
  /^\d+$/.test(String(key))
    ? database.get<Game>('SELECT * FROM games WHERE id = ?', Number(key))
    : database.get<Game>('SELECT * FROM games WHERE urlIdentifier = ?', key);

/** Whether the user made the game, alone or with others. */
export const isDeveloper = (
  database: Database,
  game: Pick<Game, 'id' | 'developerId'>,
  userId: number,
): boolean =>
  game.developerId === userId ||
  database.get('SELECT 1 FROM collaborators WHERE gameId = ? AND userId = ?', game.id, userId) !==
    undefined;

export const mayEdit = (database: Database, game: Game, account: Account): boolean =>
  account.role === 'ADMIN' || isDeveloper(database, game, account.id);

/** The game, if whoever asks may know of it. */
export function visibleGame(
  database: Database,
  key: string | number,
  caller: Account | null,
): Game {
  const game = findGame(database, key);
  const isVisible =
    game &&
    (isPublic(game) || (caller && (isStaff(caller) || isDeveloper(database, game, caller.id))));
  if (!isVisible) throw notFound({ en: 'There is no such game', es: 'Ese juego no existe' });
  return game;
}

/** Brings the game out, unless it is out already. Part of a transaction. */
export const publish = (database: Database, id: number) =>
  database.run(
    'UPDATE games SET isPublished = 1, launchDate = ? WHERE id = ? AND NOT isPublished',
    new Date().toISOString(),
    id,
  );

/** The game, for a request that changes it. */
export function editableGame(database: Database, key: string | number, account: Account): Game {
  const game = visibleGame(database, key, account);
  if (!mayEdit(database, game, account)) {
    throw forbidden({
      en: 'You are not a developer of this game',
      es: 'No eres desarrollador de este juego',
    });
  }
  return game;
}
