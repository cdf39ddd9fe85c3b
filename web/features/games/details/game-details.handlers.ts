/*
 * Answers the queries behind a game's page by asking the REST API and reshaping each reply into
 * what the page's store expects. A handler here pairs a query class with a request; `reply` maps
 * the body. Where `failures` are listed, they say how refused requests are turned into errors. An
 * error thrown inside `reply` serves as an outcome too, which is how an approved game is told from
 * a pending one. The score formula is exported because the store recalculates with it after votes.
 */
import { Service } from '@angular/core';
import { COMMENTS_PER_PAGE } from '@features/comments/store/index';
import { httpPassing, on, only401 } from '@backend/rest/failure-rules';
import { restHandler } from '@backend/rest/rest-handler';
import { GameNotFoundError } from '@kernel/errors/domain-errors';
import { GetGameCommentsQuery, GetGameQuery } from '@kernel/queries/games.queries';
import {
  GetPendingGameQuery,
  GetPersonalDataAboutPendingGameQuery,
} from '@kernel/queries/pending-games.queries';
import type { Comment } from '@kernel/records/comment';
import type {
  Game,
  GameSummary,
  GameVotes,
  PendingGame,
  PersonalDataAboutPendingGame,
} from '@kernel/records/game';

/** The share of positive votes in per cent; NaN without votes. */
export const calculateScore = ({ positive, negative }: GameVotes) =>
  (positive / (negative + positive)) * 100;

/** The game as the API sends it, with records as JSON texts. */
type SentGame = Omit<Game, 'requirements' | 'styles' | 'score'> & {
  /**
   * Both texts go through JSON.parse in the handler below, so a malformed one throws a SyntaxError
   * instead of giving a half-read game.
   */
  requirements: string;
  styles: string;
  score: GameVotes;
};

@Service()
export class GetGameHandler extends restHandler(GetGameQuery, (rest, { gameId }) =>
  rest.get(`games/${encodeURIComponent(gameId)}`, {
    // The API sends bare vote counts, and the percentage is added here: 5 positive and 2 negative
    // votes give a total of about 71.43.
    reply: ({ game, related }: { game: SentGame; related: GameSummary[] }) => ({
      game: {
        ...game,
        score: { ...game.score, total: calculateScore(game.score) },
        requirements: JSON.parse(game.requirements),
        styles: JSON.parse(game.styles),
      },
      relatedGames: related,
    }),
    failures: [on(404, GameNotFoundError), only401],
  }),
) {}

/** The game waits no more: its page has another address now. */
export class GameApprovedError extends Error {
  constructor(readonly gameId: number) {
    super(
      $localize`:@@games.approved:This game has just been approved. Load the page again to see it as it is now.`,
    );
  }
}

/**
 * The two shapes share no key, so the presence of `approvedAs` is enough to tell them apart.
 */
type PendingGameReply =
  { readonly game: PendingGame; readonly related: GameSummary[] } | { readonly approvedAs: number };

@Service()
export class GetPendingGameHandler extends restHandler(
  GetPendingGameQuery,
  (rest, { pendingGameId }) =>
    rest.get(`pending-games/${encodeURIComponent(pendingGameId)}`, {
      reply: (reply: PendingGameReply) => {
        // A request that succeeded can still mean there is no pending game to show. Throwing makes
        // the query fail with the new id on the error.
        if ('approvedAs' in reply) throw new GameApprovedError(reply.approvedAs);
        return { game: reply.game, relatedGames: reply.related };
      },
      failures: [on(404, GameNotFoundError), only401],
    }),
) {}

@Service()
export class GetGameCommentsHandler extends restHandler(
  GetGameCommentsQuery,
  (rest, { gameId, page }) =>
    rest.get(`game-comments/${gameId}`, {
      query: { page, limit: COMMENTS_PER_PAGE },
      // Replies go one level deep: whatever hangs below an answer is replaced by an empty list, so
      // code that shows comments needs no recursion.
      reply: (reply: { comments: Comment[]; totalItems: number; totalNoRepliesItems: number }) => ({
        comments: reply.comments.map((comment) => ({
          ...comment,
          replies: comment.replies.map((answer) => ({ ...answer, replies: [] })),
        })),
        totalComments: reply.totalItems,
        totalNoRepliesComments: reply.totalNoRepliesItems,
      }),
      failures: [httpPassing],
    }),
) {}

type PersonalDataReply = Omit<PersonalDataAboutPendingGame, 'id'> & { userId: number | string };

@Service()
export class GetPersonalDataAboutPendingGameHandler extends restHandler(
  GetPersonalDataAboutPendingGameQuery,
  (rest, { pendingGameId }) =>
    rest.get(
      `pending-games/${encodeURIComponent(pendingGameId)}/personal-data-about-pending-game`,
      {
        // The id may arrive as text, and '9' becomes 9 to compare with numeric ids.
        reply: ({ userId, role, isDeveloper }: PersonalDataReply) => ({
          id: Number(userId),
          role,
          isDeveloper,
        }),
      },
    ),
) {}
