import { defineQuery } from '@kernel/domain/query';

interface Listing {
  filters: { title?: string | null };
  page: number;
  limit: number;
}

export class GetAllPendingGamesQuery extends defineQuery<Partial<Listing>>(
  'get-all-pending-games',
) {}

export class GetBannedGamesQuery extends defineQuery('get-banned-games') {}

export class GetBannedJamsQuery extends defineQuery('get-banned-jams') {}

export class GetGamesReportsQuery extends defineQuery<Listing>('get-games-reports') {}

export class GetUsersReportsQuery extends defineQuery<Listing>('get-users-reports') {}

export class GetCommentsReportsQuery extends defineQuery<Listing>('get-comments-reports') {}

export class GetJamsReportsQuery extends defineQuery<Listing>('get-jams-reports') {}

export class GetBugsReportsQuery extends defineQuery<{ page: number; limit: number }>(
  'get-bugs-reports',
) {}
