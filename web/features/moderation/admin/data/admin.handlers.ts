/*
 * Answers the two administrator listings by asking the REST API and reshaping its replies. Each
 * handler pairs a query class with a function that builds the request and maps the reply, deriving
 * flags, renaming fields and converting types on the way. Both copy field by field, so anything
 * else the server sends stops here.
 */
import { Service } from '@angular/core';
import { restHandler } from '@backend/rest/rest-handler';
import type { Genre } from '@kernel/records/genre';
import { GetGamesAdminQuery, GetUsersAdminQuery } from './admin.queries';
import type { AdminGame, AdminUser } from './admin.records';

/** By which the API tells a ban that never ends. */
const PERMANENT = '2033-12-12';

/**
 * The two ban flags are missing from the answer because they are derived from bannedUntil below.
 */
type StoredUser = Omit<AdminUser, 'hasBan' | 'hasPermanentBan'>;

/**
 * The picked fields are carried over under the same name and type. Those listed below are renamed
 * or converted.
 */
interface StoredGame extends Pick<
  AdminGame,
  | 'id'
  | 'title'
  | 'description'
  | 'shortDescription'
  | 'engine'
  | 'developer'
  | 'images'
  | 'launchDate'
  | 'technologies'
  | 'linuxVersion'
> {
  readonly cover: string;
  readonly windowsFile: string;
  readonly linuxFile: string;
  readonly windowsVersion: string;
  readonly genres: readonly Genre[];
  /** JSON text. */
  readonly requirements: string;
  /**
   * Comes as a number or a boolean. Boolean() settles it, so 0 gives false and 1 gives true.
   */
  readonly isPrivate: number | boolean;
  readonly isDeleted: number | boolean;
  /**
   * Passed on as ban without being looked into.
   */
  readonly banInfo: unknown;
}

@Service()
export class GetUsersAdminHandler extends restHandler(
  GetUsersAdminQuery,
  (rest, { filters, page, limit, id }) =>
    rest.get('users', {
      query: { page, limit, value: filters.name || undefined, id },
      // A date in bannedUntil means a ban, null means none. Permanent needs the exact text:
      // '2033-12-12' is permanent, while '2033-12-12T10:00' is an ordinary ban.
      reply: ({ users, totalItems }: { users: StoredUser[]; totalItems: number }) => ({
        users: users.map((user) => ({
          id: user.id,
          avatar: user.avatar,
          banner: user.banner,
          email: user.email,
          nick: user.nick,
          role: user.role,
          registerDate: user.registerDate,
          strikes: user.strikes,
          bannedUntil: user.bannedUntil,
          hasBan: user.bannedUntil !== null,
          hasPermanentBan: user.bannedUntil === PERMANENT,
        })),
        totalItems,
      }),
    }),
) {}

@Service()
export class GetGamesAdminHandler extends restHandler(
  GetGamesAdminQuery,
  (rest, { filters, page, limit, id }) =>
    rest.get('games/admin', {
      query: { page, limit, value: filters.title || undefined, id },
      // Requirements must be valid JSON, since JSON.parse throws otherwise, and that for the whole
      // page of games. Of each genre only the name is kept.
      reply: ({ games, totalItems }: { games: StoredGame[]; totalItems: number }) => ({
        games: games.map((game) => ({
          id: game.id,
          title: game.title,
          description: game.description,
          shortDescription: game.shortDescription,
          engine: game.engine,
          developer: game.developer,
          images: game.images,
          launchDate: game.launchDate,
          technologies: game.technologies,
          coverUrl: game.cover,
          windowsFileUrl: game.windowsFile,
          linuxFileUrl: game.linuxFile,
          version: game.windowsVersion,
          linuxVersion: game.linuxVersion,
          genresNames: game.genres.map(({ name }) => name),
          requirements: JSON.parse(game.requirements) as AdminGame['requirements'],
          isPrivate: Boolean(game.isPrivate),
          isDeleted: Boolean(game.isDeleted),
          ban: game.banInfo,
        })),
        totalItems,
      }),
    }),
) {}
