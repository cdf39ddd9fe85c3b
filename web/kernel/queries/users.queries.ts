/*
 * Typed read requests about users: a public profile, the comments on it and a search. QueryBus
 * finds their handlers by the string names.
 */
import { defineQuery } from '@kernel/domain/query';
import type { CommentPage } from '@kernel/records/comment';
import type { UserProfile } from '@kernel/records/profile';
import type { UserSearchResult } from '@kernel/records/user';

/** `userId` is the address word or the number, as links carry it. */
export class GetUserProfileQuery extends defineQuery<{ userId: string }, UserProfile>(
  'get-user-profile',
) {}

/**
 * Takes the profile's number, while GetUserProfileQuery takes text from a link.
 */
export class GetProfileCommentsQuery extends defineQuery<
  { profileId: number; page: number },
  CommentPage
>('get-profile-comments') {}

export class SearchUsersQuery extends defineQuery<{ query: string }, { users: UserSearchResult[] }>(
  'search-users',
) {}
