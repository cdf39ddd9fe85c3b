/*
 * Answers two queries over REST, one for a public profile and one for a page of its comments, and
 * renames the reply's fields to those the queries promise. The user in a profile also passes
 * through profileUser, which turns optional, nullable and JSON-encoded fields into definite
 * values. A 404 for a profile becomes UserNotFoundError, while the comments request names
 * httpPassing as its failure rule.
 */
import { Service } from '@angular/core';
import { COMMENTS_PER_PAGE } from '@features/comments/store/index';
import { httpPassing, on } from '@backend/rest/failure-rules';
import { restHandler } from '@backend/rest/rest-handler';
import { COUNTRIES } from '@kernel/environment/countries';
import { UserNotFoundError } from '@kernel/errors/domain-errors';
import { GetProfileCommentsQuery, GetUserProfileQuery } from '@kernel/queries/users.queries';
import type { Comment } from '@kernel/records/comment';
import type { ProfileGame, ProfileUser } from '@kernel/records/profile';

/** The user as the API sends it. */
interface SentUser extends Omit<
  ProfileUser,
  'country' | 'interests' | 'hasBan' | 'hasPermanentBan' | 'bosswin' | 'style'
> {
  /**
   * Compared with the codes in COUNTRIES; a missing or unknown code leaves the profile without a
   * country.
   */
  country?: string | null;
  /** JSON texts, or nothing. */
  interests?: string | null;
  /**
   * Reaches the rest of the app decoded, as `style`.
   */
  styles?: string | null;
  isBanned: boolean;
  bossWin?: boolean;
}

interface ProfileReply {
  userProfile: { user: SentUser; games: ProfileGame[]; collaborativeGames: ProfileGame[] };
}

@Service()
export class GetUserProfileHandler extends restHandler(GetUserProfileQuery, (rest, { userId }) =>
  rest.get(`users/${encodeURIComponent(userId)}`, {
    reply: ({ userProfile }: ProfileReply) => ({
      user: profileUser(userProfile.user),
      games: userProfile.games,
      collaborationGames: userProfile.collaborativeGames,
    }),
    failures: [on(404, UserNotFoundError)],
  }),
) {}

@Service()
export class GetProfileCommentsHandler extends restHandler(
  GetProfileCommentsQuery,
  (rest, { profileId, page }) =>
    rest.get(`profile-comments/${profileId}`, {
      query: { page, limit: COMMENTS_PER_PAGE },
      reply: (reply: { comments: Comment[]; totalItems: number; totalNoRepliesItems: number }) => ({
        comments: reply.comments,
        totalComments: reply.totalItems,
        totalNoRepliesComments: reply.totalNoRepliesItems,
      }),
      failures: [httpPassing],
    }),
) {}

/**
 * The fields named here stay out of `user`, so the spread below can't carry their raw forms into
 * the result.
 */
function profileUser({
  isBanned,
  bossWin,
  styles,
  interests,
  country,
  ...user
}: SentUser): ProfileUser {
  // The spread comes first because the trimmed biography must replace the one in it. Null, missing
  // or empty JSON text falls back to an empty list or object, but malformed text makes JSON.parse
  // throw, and the whole profile fails with it.
  return {
    ...user,
    biography: user.biography.trim(),
    country: COUNTRIES.find(({ code }) => code === country),
    interests: JSON.parse(interests || '[]'),
    hasBan: isBanned,
    // Moderators ban for good by banning until a day of this year.
    hasPermanentBan: Boolean(user.bannedUntil?.includes('2033')),
    bosswin: Boolean(bossWin),
    style: JSON.parse(styles || '{}'),
  };
}
