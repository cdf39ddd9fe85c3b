import type { Role } from '@kernel/environment/app-constants';
import type { AppearanceStyles } from './appearance';
import type { Genre } from './genre';
import type { JamCustomField } from './jam-custom-field';
import type { UserRef } from './user';

/** What a link to a game carries: its address word, or its number. */
export type GameKey = number | string;

export interface GameRequirements {
  os: string;
  cpu: string;
  gpu: string;
  ram: string;
  storage: string;
  other: string;
}

export interface GameVotes {
  positive: number;
  negative: number;
}

export interface GameScore extends GameVotes {
  /** Share of positive votes in per cent; NaN without votes. */
  total: number;
}

/** Archive names of the builds that a game has. */
export interface GameBuilds {
  windowsFile?: string | null;
  linuxFile?: string | null;
  macFile?: string | null;
  htmlFile?: string | null;
}

export interface GameVersions {
  windowsVersion?: string | null;
  linuxVersion?: string | null;
  macVersion?: string | null;
  htmlVersion?: string | null;
}

export interface GameSummary {
  id: number;
  urlIdentifier?: string | null;
  title: string;
  cover: string;
  images: string[];
  genres: Genre[];
  shortDescription: string;
}

/** A game of the catalogue list. */
export interface CatalogueGame extends GameSummary, GameBuilds {
  launchDate: string;
  downloads: number;
  score: GameVotes;
  developer: UserRef;
  requirements: GameRequirements;
}

export interface GamesByFiltersResult {
  total: number;
  games: CatalogueGame[];
}

/** A game in the signed-in user's library. */
export interface LibraryGame extends GameBuilds, GameVersions {
  id: number;
  title: string;
  cover: string;
  images: readonly string[];
  shortDescription: string;
  htmlDownloadable?: boolean;
  /** Width, "x" and height, as in 800x600. */
  htmlResolution?: string;
}

export interface BanInfo {
  since: string;
  reason: string;
  revalidationSent: boolean;
}

export interface GameJamInfo {
  id: number;
  url: string;
  name: string;
  icon: string;
  trophyImage: string;
  primaryColor: string;
  secondaryColor: string;
  customFields: JamCustomField[];
  /** In the order of `customFields`. */
  customFieldsResponses: unknown[];
  isWinner: boolean;
  place: number;
}

export interface GameEventInfo {
  id: number;
  url: string;
  name: string;
  icon: string;
  primaryColor: string;
  secondaryColor: string;
}

type Member = UserRef & { biography: string };

interface GameSheet extends GameSummary, GameBuilds, GameVersions {
  /** HTML, perhaps with its markup escaped. */
  description: string;
  engine: string;
  technologies: string[];
  teamSize: number | null;
  developer: Member & { banner: string };
  collaborators: Member[];
  jam?: GameJamInfo;
  htmlResolution: string;
  htmlDownloadable: boolean;
}

/** A published game, as its page works with it. */
export interface Game extends GameSheet {
  requirements: GameRequirements;
  styles: AppearanceStyles;
  score: GameScore;
  event: GameEventInfo[];
  banInfo: BanInfo | null;
  favicon: string | null;
  videos: string[];
  launchDate: string;
  isPrivate: boolean;
  isPublished: boolean;
  isFeatured: boolean;
  commentsActive: boolean;
  votesActive: boolean;
  hasTutorials: boolean;
  downloads: number;
  plays: number;
}

/** A published game, as its developers maintain it. */
export interface DevelopedGame extends Pick<
  Game,
  | keyof GameSummary
  | keyof GameVersions
  | 'description'
  | 'requirements'
  | 'engine'
  | 'technologies'
  | 'teamSize'
  | 'favicon'
  | 'videos'
  | 'score'
  | 'launchDate'
  | 'downloads'
  | 'isPublished'
  | 'isPrivate'
  | 'commentsActive'
  | 'votesActive'
  | 'htmlDownloadable'
  | 'htmlResolution'
  | 'jam'
> {
  developer: UserRef;
  collaborators: UserRef[];
  totalComments: number;
}

/** A developer's game that awaits approval, in the list of them. */
export interface PendingGameSummary {
  id: number;
  title: string;
  /** A complete address, unlike the covers of published games. */
  cover: string;
}

/** A game that awaits approval. Its cover and images are Base64 text of JPEG pictures. */
export interface PendingGame extends GameSheet {
  /** JSON text. */
  requirements: string;
  uploadDate: string;
  /** The stored names of `images`, in their order. */
  imageNames: string[];
}

/** What a visitor may do with a game that awaits approval. */
export interface PersonalDataAboutPendingGame {
  id: number;
  role: Role;
  isDeveloper: boolean;
}

/** What ties a visitor to a game. */
export interface PersonalDataAboutGame extends PersonalDataAboutPendingGame {
  hasGame: boolean;
  vote: string | null;
}
