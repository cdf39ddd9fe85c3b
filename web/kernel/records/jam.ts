import type { Role } from '@kernel/environment/app-constants';
import type { AppearanceStyles } from './appearance';
import type { BanInfo, GameSummary } from './game';
import type { JamCustomField } from './jam-custom-field';
import type { UserRef } from './user';

/** Another jam of the same series. */
export type JamEdition = Pick<
  Jam,
  'id' | 'url' | 'name' | 'description' | 'icon' | 'primaryColor' | 'secondaryColor'
>;

export interface Jam {
  id: number;
  url: string;
  name: string;
  description: string;
  /** HTML. */
  text: string;
  icon: string;
  banner: string;
  winnerTrophyImage: string;
  primaryColor: string;
  secondaryColor: string;
  tags: string[];
  startDate?: string | null;
  endDate?: string | null;
  votingStart?: string | null;
  votingEnd?: string | null;
  votingType: 'none' | 'single' | 'rating';
  /** Who may vote. */
  votingScope: 'all' | 'participants' | 'hosts';
  votingCategories: string[];
  maxWinners: number;
  hiddenVotes: boolean;
  automaticFinish: boolean;
  isPrivate: boolean;
  needsInvitation: boolean;
  finished: boolean;
  invitationCode?: string | null;
  lateSubmissionCode?: string | null;
  customFields: JamCustomField[];
  /** The jam that this one continues. */
  editionOf?: number | JamEdition | null;
  otherEditions: JamEdition[];
  creator: UserRef;
  hosts: UserRef[];
  participantsNumber: number;
  banInfo: BanInfo | null;
  styles: AppearanceStyles | null;
}

/** A game as a jam lists it; images as with any game that awaits approval. */
export interface JamSubmission extends GameSummary {
  isPendingGame?: boolean;
  developer: UserRef;
  collaborators: UserRef[];
  /** Absent while votes are hidden; `value` has a number for each voting category that was rated. */
  votes?: { total: number; value?: (number | null)[] };
}

/** Somebody who takes part in a jam, or has asked to. */
export interface JamParticipant {
  id: number;
  nick: string;
  avatar: string;
  urlIdentifier?: string | null;
  joinDate: string;
  /** False while the participation waits for a host. */
  accepted: boolean;
  isHost: boolean;
}

export interface MyJam {
  jam: Jam;
  /** False: the user takes part in it. */
  isHost: boolean;
  /** The participation waits for a host. */
  isWaiting?: boolean;
}

/** A jam's bar in the calendar. */
export interface JamDatesEntry {
  id: number;
  name: string;
  icon: string;
  primaryColor: string;
  secondaryColor: string;
  startDate: string;
  endDate?: string | null;
}

export interface JamVote {
  gameId: number;
  isPendingGame: boolean;
  /** Stars for each voting category, but for those that came later; a single vote has none. */
  categories?: (number | null)[];
}

/** What ties a visitor to a jam. */
export interface PersonalDataAboutJam {
  role: Role;
  isHost: boolean;
  isAccepted: boolean;
  isCreator: boolean;
  hasJoined: boolean;
  emailVerified: boolean;
  votes: JamVote[];
}

/** Positions, first place first; a position with several games is a tie. */
export type JamWinners = JamSubmission[][];

/** A game of the visitor's that may enter a jam. */
export interface SuitableGame {
  id: number;
  title: string;
  isPendingGame: boolean;
}
