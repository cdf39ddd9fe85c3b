/*
 * Typed read requests for the moderation lists: pending games, bans and reports. The paged ones
 * take a page and a limit and answer with `Page` joined to the rows, which sit under a key of
 * their own in each answer. The two lists of bans take no payload and have no total.
 */
import { defineQuery } from '@kernel/domain/query';
import type {
  BannedGame,
  BannedJam,
  BugReport,
  CommentReport,
  GameReport,
  JamReport,
  Listing,
  PendingGameRow,
  UserReport,
} from '@kernel/records/moderation';

/**
 * Needed for working out the number of pages: 45 items with a limit of 20 make 3.
 */
interface Page {
  /** On all pages together. */
  totalItems: number;
}

export class GetAllPendingGamesQuery extends defineQuery<
  Listing,
  Page & { pendingGames: PendingGameRow[] }
>('get-all-pending-games') {}

export class GetBannedGamesQuery extends defineQuery<void, { bannedGames: BannedGame[] }>(
  'get-banned-games',
) {}

export class GetBannedJamsQuery extends defineQuery<void, { bannedJams: BannedJam[] }>(
  'get-banned-jams',
) {}

export class GetGamesReportsQuery extends defineQuery<
  Listing,
  Page & { gamesReports: GameReport[] }
>('get-games-reports') {}

export class GetUsersReportsQuery extends defineQuery<
  Listing,
  Page & { usersReports: UserReport[] }
>('get-users-reports') {}

export class GetCommentsReportsQuery extends defineQuery<
  Listing,
  Page & { commentsReports: CommentReport[] }
>('get-comments-reports') {}

export class GetJamsReportsQuery extends defineQuery<Listing, Page & { jamsReports: JamReport[] }>(
  'get-jams-reports',
) {}

/**
 * Takes no `Listing`, so bug reports can't be filtered by title or narrowed to a single row by id.
 */
export class GetBugsReportsQuery extends defineQuery<
  { page: number; limit: number },
  Page & { bugsReports: BugReport[] }
>('get-bugs-reports') {}
