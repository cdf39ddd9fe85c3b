/*
 * Answers the moderation queries over REST: each handler pairs one query with a GET request and a
 * reply function that reshapes the API's answer into the records the rest of the program reads.
 * The paged lists with filters build their parameters in queryOf, and four kinds of report share
 * commonOf for the fields they have in common. The main differences to bridge are informer against
 * reporter, nested ban details, and requirements that arrive as text.
 */
import { Service } from '@angular/core';
import { restHandler } from '@backend/rest/rest-handler';
import {
  GetAllPendingGamesQuery,
  GetBannedGamesQuery,
  GetBannedJamsQuery,
  GetBugsReportsQuery,
  GetCommentsReportsQuery,
  GetGamesReportsQuery,
  GetJamsReportsQuery,
  GetUsersReportsQuery,
} from '@kernel/queries/moderation.queries';
import type { Genre } from '@kernel/records/genre';
import type {
  BugReport,
  CommentReport,
  GameReport,
  JamReport,
  Listing,
  PendingGameRow,
  UserReport,
} from '@kernel/records/moderation';

/** How the API calls the person behind a report. */
type Informed<Report extends { reporter: unknown }> = Omit<Report, 'reporter'> & {
  /**
   * Indexing by 'reporter' keeps the person's type, so only the property name differs from the
   * record.
   */
  informer: Report['reporter'];
};

/**
 * One page of reports as the API sends it; totalItems is passed on unchanged beside the reshaped
 * rows.
 */
interface Reports<Report extends { reporter: unknown }> {
  reports: Informed<Report>[];
  totalItems: number;
}

/**
 * Genres come as whole records here, while the row wants only their names.
 */
interface StoredPendingGame extends Omit<PendingGameRow, 'genres' | 'requirements'> {
  genres: Genre[];
  /** JSON text. */
  requirements: string;
}

/**
 * Bug reports name their text description, which the handler turns into bug.
 */
interface StoredBugReport extends Pick<BugReport, 'id' | 'date'> {
  description: string;
  informer: BugReport['reporter'];
}

interface BanInfo {
  banInfo: { since: string; reason: string };
}

/**
 * An empty title becomes undefined rather than an empty search: { title: '' } gives value:
 * undefined, and { title: 'chess' } gives value: 'chess'. The title is the only filter that is
 * passed on.
 */
const queryOf = ({ filters, page, limit, id }: Listing) => ({
  value: filters.title || undefined,
  page,
  limit,
  id,
});

/**
 * Copies named fields instead of spreading the report, so whatever else the API adds to a report
 * or its informer goes no further. Callers add the subject of the report themselves.
 */
const commonOf = ({ id, date, reason, informer }: Informed<GameReport | UserReport>) => ({
  id,
  date,
  reason,
  reporter: { id: informer.id, name: informer.name },
});

@Service()
export class GetAllPendingGamesHandler extends restHandler(
  GetAllPendingGamesQuery,
  (rest, listing) =>
    rest.get('pending-games', {
      query: queryOf(listing),
      // The two replaced properties must follow the spread of the game, or the stored genres and
      // the JSON text would win. Genres [{ name: 'Puzzle' }] become ['Puzzle']. JSON.parse throws
      // on text that isn't JSON, and then the whole reply fails, not just that game.
      reply: ({
        pendingGames,
        totalItems,
      }: {
        pendingGames: StoredPendingGame[];
        totalItems: number;
      }) => ({
        totalItems,
        pendingGames: pendingGames.map((game) => ({
          ...game,
          genres: game.genres.map(({ name }) => name),
          requirements: JSON.parse(game.requirements) as PendingGameRow['requirements'],
        })),
      }),
    }),
) {}

@Service()
export class GetGamesReportsHandler extends restHandler(GetGamesReportsQuery, (rest, listing) =>
  rest.get('games-reports', {
    query: queryOf(listing),
    reply: ({ reports, totalItems }: Reports<GameReport>) => ({
      gamesReports: reports.map((report) => {
        // bannedSince travels with the game, so a report also tells whether its subject is banned
        // already.
        const { id, cover, title, bannedSince } = report.game;
        return { ...commonOf(report), game: { id, cover, title, bannedSince } };
      }),
      totalItems,
    }),
  }),
) {}

@Service()
export class GetJamsReportsHandler extends restHandler(GetJamsReportsQuery, (rest, listing) =>
  rest.get('jams-reports', {
    query: queryOf(listing),
    reply: ({ reports, totalItems }: Reports<JamReport>) => ({
      jamsReports: reports.map((report) => {
        const { id, icon, name, bannedSince } = report.jam;
        return { ...commonOf(report), jam: { id, icon, name, bannedSince } };
      }),
      totalItems,
    }),
  }),
) {}

@Service()
export class GetUsersReportsHandler extends restHandler(GetUsersReportsQuery, (rest, listing) =>
  rest.get('users-reports', {
    query: queryOf(listing),
    reply: ({ reports, totalItems }: Reports<UserReport>) => ({
      usersReports: reports.map((report) => {
        const { id, avatar, name } = report.user;
        return { ...commonOf(report), user: { id, avatar, name } };
      }),
      totalItems,
    }),
  }),
) {}

@Service()
export class GetCommentsReportsHandler extends restHandler(
  GetCommentsReportsQuery,
  (rest, listing) =>
    rest.get('comments-reports', {
      query: queryOf(listing),
      // A comment report has two subjects: the user and the comment. Its type is kept because
      // comments on profiles are reported here too.
      reply: ({ reports, totalItems }: Reports<CommentReport>) => ({
        commentsReports: reports.map((report) => {
          const { type, user, comment } = report;
          return {
            ...commonOf(report),
            type,
            user: { id: user.id, avatar: user.avatar, name: user.name },
            comment: { id: comment.id, body: comment.body },
          };
        }),
        totalItems,
      }),
    }),
) {}

@Service()
export class GetBugsReportsHandler extends restHandler(
  GetBugsReportsQuery,
  (rest, { page, limit }) =>
    rest.get('bug-reports', {
      query: { page, limit },
      // This endpoint calls its count total, which is renamed to match the other lists. The
      // informer is passed on whole, not cut down to id and name as in commonOf.
      reply: ({ reports, total }: { reports: StoredBugReport[]; total: number }) => ({
        bugsReports: reports.map(({ id, description, date, informer }) => ({
          id,
          bug: description,
          date,
          reporter: informer,
        })),
        totalItems: total,
      }),
    }),
) {}

@Service()
export class GetBannedGamesHandler extends restHandler(GetBannedGamesQuery, (rest) =>
  rest.get('games/revalidation', {
    // Bans aren't paged, so there is no count. The nested banInfo is flattened: { since: 'x',
    // reason: 'spam' } becomes bannedSince: 'x' and reason: 'spam'.
    reply: ({ games }: { games: (BanInfo & { id: number; title: string; cover: string })[] }) => ({
      bannedGames: games.map(({ id, title, cover, banInfo }) => ({
        id,
        title,
        cover,
        bannedSince: banInfo.since,
        reason: banInfo.reason,
      })),
    }),
  }),
) {}

@Service()
export class GetBannedJamsHandler extends restHandler(GetBannedJamsQuery, (rest) =>
  rest.get('jams/revalidation', {
    // The same flattening as for games, with name and icon in place of title and cover.
    reply: ({ jams }: { jams: (BanInfo & { id: number; name: string; icon: string })[] }) => ({
      bannedJams: jams.map(({ id, name, icon, banInfo }) => ({
        id,
        name,
        icon,
        bannedSince: banInfo.since,
        reason: banInfo.reason,
      })),
    }),
  }),
) {}
