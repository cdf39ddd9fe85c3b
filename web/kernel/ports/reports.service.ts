import type { NonEmptyString } from '@kernel/domain/non-empty-string';
import { Port } from '@kernel/domain/port';

interface Reason {
  reason: NonEmptyString;
}

/** The reported comment with its author, so that the report keeps what was written. */
interface CommentReport extends Reason {
  userId: number;
  commentId: number;
  comment: NonEmptyString;
}

/** What led to a decision about a user, and is settled with it. The reported comment goes too. */
interface OfReport {
  reportId?: number | undefined;
  commentReportId?: number | undefined;
}

export type BanLength = '1 day' | '1 week' | '1 month' | 'permanent';

/** What users report, and what moderators do about it. */
export abstract class ReportsService extends Port {
  abstract banJam(ban: Reason & { jamId: number; reportId: number }): Promise<void>;
  abstract deleteJamReport(reportId: number): Promise<void>;
  abstract reportJam(report: Reason & { jamId: number }): Promise<void>;
  abstract banUser(ban: Reason & OfReport & { userId: number; until: BanLength }): Promise<void>;
  abstract banGame(ban: Reason & { gameId: number; reportId: number }): Promise<void>;
  abstract strikeUser(strike: Reason & OfReport & { userId: number }): Promise<void>;
  abstract deleteGameReport(reportId: number): Promise<void>;
  abstract deleteGameCommentReport(reportId: number): Promise<void>;
  abstract deleteUserReport(reportId: number): Promise<void>;
  abstract reportGame(report: Reason & { gameId: number }): Promise<void>;
  abstract reportProfileComment(report: CommentReport): Promise<void>;
  abstract reportGameComment(report: CommentReport): Promise<void>;
  abstract reportUser(report: Reason & { userId: number }): Promise<void>;
}
