import type { Role } from '@kernel/environment/app-constants';
import type { Country } from '@kernel/environment/countries';
import type { AppearanceStyles } from './appearance';
import type { GameSummary } from './game';

/** A user as the public profile page shows them. */
export interface ProfileUser {
  id: number;
  nick: string;
  urlIdentifier?: string | null;
  avatar: string;
  banner: string;
  biography: string;
  country?: Country;
  interests: string[];
  web?: string | null;
  twitter?: string | null;
  youtube?: string | null;
  role: Role;
  registerDate: string;
  strikes: number;
  hasBan: boolean;
  bannedUntil?: string | null;
  hasPermanentBan: boolean;
  bosswin: boolean;
  commentsActive: boolean;
  style: AppearanceStyles;
}

/** The images of a game that awaits approval are Base64 text, not file names. */
export type ProfileGame = GameSummary & { isPendingGame: boolean };

export interface UserProfile {
  user: ProfileUser;
  games: ProfileGame[];
  collaborationGames: ProfileGame[];
}
