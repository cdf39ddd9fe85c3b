import type { GameRequirements } from './game';
import type { UserRef } from './user';

/** What a moderator searches a list for. */
export interface TitleFilter {
  readonly title?: string | null;
}

/** One page of a searchable list. */
export interface Listing {
  readonly filters: TitleFilter;
  /** Counted from 1. */
  readonly page: number;
  readonly limit: number;
  /** Of the only row that is wanted. */
  readonly id?: number;
}

type Reporter = Pick<UserRef, 'id' | 'name'>;

interface Report {
  readonly id: number;
  readonly date: string;
  readonly reason: string;
  readonly reporter: Reporter;
}

/** A game that waits for approval. Its pictures are whole addresses. */
export interface PendingGameRow {
  readonly id: number;
  readonly title: string;
  readonly shortDescription: string;
  /** HTML. */
  readonly description: string;
  readonly cover: string;
  readonly images: readonly string[];
  /** Names. */
  readonly genres: readonly string[];
  readonly requirements: Readonly<Partial<GameRequirements>>;
  readonly developer: Reporter;
  readonly uploadDate: string;
  readonly windowsFile?: string | null;
  readonly macFile?: string | null;
  readonly linuxFile?: string | null;
  readonly htmlFile?: string | null;
}

interface Reported {
  readonly id: number;
  /** By an earlier decision; null while it isn't banned. */
  readonly bannedSince: string | null;
}

export interface GameReport extends Report {
  readonly game: Reported & { readonly cover: string; readonly title: string };
}

export interface JamReport extends Report {
  readonly jam: Reported & { readonly icon: string; readonly name: string };
}

export interface UserReport extends Report {
  readonly user: UserRef;
}

export interface CommentReport extends Report {
  /** "game", or "profile" for a comment on somebody's profile. */
  readonly type: string;
  /** Who wrote the comment. */
  readonly user: UserRef;
  readonly comment: { readonly id: number; /** HTML. */ readonly body: string };
}

export interface BugReport {
  readonly id: number;
  readonly bug: string;
  readonly date: string;
  /** Finds the sender's profile; null once the account is gone. */
  readonly reporter: string | null;
}

interface Ban {
  readonly bannedSince: string;
  readonly reason: string;
}

/** Its developer asks for a new review. */
export interface BannedGame extends Ban {
  readonly id: number;
  readonly title: string;
  readonly cover: string;
}

export interface BannedJam extends Ban {
  readonly id: number;
  readonly name: string;
  readonly icon: string;
}
