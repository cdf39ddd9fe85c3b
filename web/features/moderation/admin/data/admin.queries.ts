/*
 * Names the two listing queries and types what goes in and comes out, which ties the use cases
 * that send them to the handlers that answer.
 */
import { defineQuery } from '@kernel/domain/query';
import type { Listing } from '@kernel/records/moderation';
import type { AdminGame, AdminUser } from './admin.records';

/**
 * Narrows the filters to a name, which may be null.
 */
export interface UsersListing extends Omit<Listing, 'filters'> {
  readonly filters: { readonly name?: string | null };
}

export class GetUsersAdminQuery extends defineQuery<
  UsersListing,
  { users: AdminUser[]; totalItems: number }
>('get-users-admin') {}

export class GetGamesAdminQuery extends defineQuery<
  Listing,
  { games: AdminGame[]; totalItems: number }
>('get-games-admin') {}
