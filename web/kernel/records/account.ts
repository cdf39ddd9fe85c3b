import type { Role } from '@kernel/environment/app-constants';

/** The signed-in user's account. */
export interface PersonalData {
  id: number;
  nick: string;
  email: string;
  role: Role;
  hasBan: boolean;
  isEmailVerified: boolean;
}

export interface PersonalDataUpload extends PersonalData {
  gamesUploadedLastMonth: number;
  /** Those that await approval. */
  waitingGames: number;
}

/** The signed-in user's account and profile, as the header and the settings read them. */
export interface PersonalProfile {
  personal: {
    id: number;
    role: Role;
    email: string;
    isEmailVerified: boolean;
    is2FAEnabled: boolean;
  };
  user: {
    nick: string;
    avatar: string;
    banner: string;
    urlIdentifier?: string | null;
    biography: string;
    country?: string | null;
    /** JSON text of a list of texts. */
    interests: string;
    twitter: string;
    web: string;
    youtube: string;
    commentsActive: boolean;
  };
}

export interface ApiKey {
  apiKey: string;
  createdAt: string;
  expiresAt: string | null;
}
