import type { CssJson } from '@kernel/domain/css-json';
import type { NonEmptyString } from '@kernel/domain/non-empty-string';
import type { Password } from '@kernel/domain/password';
import { Port } from '@kernel/domain/port';
import type { Jam, JamSubmission } from '@kernel/records/jam';
import type { JamCustomField } from '@kernel/records/jam-custom-field';
import type { JamSection } from '@kernel/styles/page-sections';

export const VOTING_TYPES = ['none', 'single', 'rating'] as const;
export const VOTING_SCOPES = ['all', 'participants', 'hosts'] as const;
export const EMAIL_AUDIENCES = ['all', 'hosts', 'custom'] as const;

interface JamSettings {
  name: NonEmptyString;
  /** HTML. */
  text: NonEmptyString;
  description: NonEmptyString;
  url: NonEmptyString;
  primaryColor: NonEmptyString;
  secondaryColor: NonEmptyString;
  icon: File;
  banner: File;
  votingType: (typeof VOTING_TYPES)[number];
  votingScope: (typeof VOTING_SCOPES)[number];
  hiddenVotes: boolean;
  isPrivate: boolean;
  maxWinners: number;
  automaticFinish: boolean;
  /** Of the dates, such as Europe/Madrid. */
  timeZone: NonEmptyString;
}

interface JamOptions<JamDate> {
  /** Dates are texts in UTC. */
  startDate?: JamDate;
  endDate?: JamDate;
  votingStart?: JamDate;
  votingEnd?: JamDate;
  votingCategories?: string[];
  /** The jam that this one continues. */
  editionOf?: number;
  customFields?: JamCustomField[];
  tags?: string[];
  winnerTrophyImage?: File;
}

export interface NewJam extends JamSettings, JamOptions<NonEmptyString> {
  /** What guests of a private jam must give when they join. */
  invitationCode?: NonEmptyString;
  /** Besides the creator. */
  hosts?: number[];
  /** A jam that came in the same one already is changed, and no second one created. */
  attempt?: NonEmptyString;
}

/** Only what is given changes; null clears a date, or ends the tie to an earlier edition. */
export interface JamChanges
  extends Partial<JamSettings>, Omit<JamOptions<NonEmptyString | null>, 'editionOf'> {
  editionOf?: number | null;
  newHosts?: number[];
}

/** Filters of the jams list; the back end gives them their meaning. */
export interface JamsFilters {
  name?: string | null;
  startInterval?: 'any' | 'today' | 'this week' | 'next week' | 'this month' | null;
  hasVotings?: boolean | null;
  /** JSON text of a list. */
  tags?: string | null;
  limit?: number | null;
}

interface JamUser {
  jamId: number;
  userId: number;
}

interface JamGame {
  jamId: number;
  gameId: number;
  isPendingGame: boolean;
}

export interface JamEmail {
  jamId: number;
  query: (typeof EMAIL_AUDIENCES)[number];
  title: NonEmptyString;
  body: NonEmptyString;
  /** For a custom audience. */
  usersId?: number[];
}

/** Positions in rank order; games on the same one are tied. */
export type JamWinners = Omit<JamSubmission, 'images' | 'cover'>[][];

/** Game jams. */
export abstract class JamsService extends Port {
  abstract deleteJam(jam: { jamId: number; password?: Password }): Promise<void>;
  abstract unban(jamId: number): Promise<void>;
  abstract sendRevalidation(jamId: number): Promise<void>;
  abstract updateResults(results: { jamId: number; newResults: JamWinners }): Promise<void>;
  /**
   * `vote` has a number for each of the voting `categories` that the visitor saw; a single vote has
   * neither.
   */
  abstract voteGame(
    vote: JamGame & { vote?: number[]; categories?: readonly string[] },
  ): Promise<void>;
  abstract addGamesToSelection(selection: {
    jamId: number;
    games: { id: number; isPendingGame: boolean }[];
  }): Promise<void>;
  abstract removeGameFromSelection(game: JamGame): Promise<void>;
  abstract removeHost(host: { jamId: number; hostId: number }): Promise<void>;
  abstract update(changes: { jamId: number; props: JamChanges }): Promise<void>;
  abstract sendEmail(email: JamEmail): Promise<void>;
  /**
   * `customJamFields` answers the `customFields` that the visitor saw: a text, or a flag for each
   * option.
   */
  abstract submitExistentGame(
    submission: JamGame & {
      customJamFields?: (string | boolean[])[];
      customFields?: readonly JamCustomField[];
      lateSubmissionCode?: string;
    },
  ): Promise<void>;
  abstract leave(jam: { jamId: number }): Promise<void>;
  abstract manualFinish(jam: { jamId: number }): Promise<void>;
  abstract removeParticipant(user: JamUser): Promise<void>;
  abstract removeSubmission(game: JamGame): Promise<void>;
  abstract acceptParticipant(user: JamUser): Promise<void>;
  abstract join(jam: { jamId: number; invitationCode?: NonEmptyString }): Promise<void>;
  abstract updateCss(styles: { jamId: number } & Record<JamSection, CssJson>): Promise<void>;
  abstract getByFilters(
    page: number,
    filters: JamsFilters,
  ): Promise<{ total: number; jams: Jam[] }>;
  abstract create(jam: NewJam): Promise<{ jamId: number }>;
}
