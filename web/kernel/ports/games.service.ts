import type { CssJson } from '@kernel/domain/css-json';
import type { NonEmptyString } from '@kernel/domain/non-empty-string';
import type { Password } from '@kernel/domain/password';
import { Port } from '@kernel/domain/port';
import type { GameField } from '@kernel/games/game-fields';
import type { GamesByFiltersResult, GameSummary } from '@kernel/records/game';
import type { GameSection } from '@kernel/styles/page-sections';
import type {
  BuildPlatform,
  ManifestUpload,
  MultipartUpload,
  NewGameVersions,
  UploadedPart,
} from './build-upload';

interface GameBuild {
  gameId: number;
  version: BuildPlatform;
}

/** What a developer may change of a published game; only what is given changes. */
export interface GameChanges extends Partial<Record<GameField, unknown>> {
  title?: NonEmptyString;
  shortDescription?: NonEmptyString;
  description?: NonEmptyString;
  engine?: NonEmptyString;
  /** Width, "x" and height, as in 800x600. */
  htmlResolution?: NonEmptyString;
  /** These five are JSON texts. */
  genres?: NonEmptyString;
  technologies?: NonEmptyString;
  requirements?: NonEmptyString;
  codeAndTutorials?: NonEmptyString;
  videos?: NonEmptyString;
  cover?: File;
  favicon?: File;
  images?: FileList;
  /** Names the save: images that have come with it already are not added again. */
  attempt?: NonEmptyString;
  urlIdentifier?: string;
  teamSize?: number;
  isPrivate?: boolean;
  commentsActive?: boolean;
  votesActive?: boolean;
  htmlDownloadable?: boolean;
}

/** Filters of the catalogue list; the back end gives them their meaning. */
export interface GamesFilters {
  title?: string | null;
  /** Ids, joined by commas. */
  genres?: string | null;
  engine?: string | null;
  developerName?: string | null;
  /** Names, joined by commas. */
  technologies?: string | null;
  orderBy?: string | null;
  /** "asc" or "desc". */
  order?: string | null;
  limit?: number | null;
  hasTutorials?: boolean | string | null;
  isJamGame?: boolean | string | null;
  /** A number, or a range such as 2-5 or 10+. */
  teamSize?: number | string | null;
  system?: string | null;
  interval?: string | null;
  country?: string | null;
}

/** Published games, and the user's library of them. */
export abstract class GamesService extends Port {
  abstract deleteGameVersion(build: GameBuild): Promise<void>;
  abstract addCollaborators(gameId: number, collaboratorIds: number[]): Promise<void>;
  abstract removeCollaborator(gameId: number, collaboratorId: number): Promise<void>;
  abstract featureGame(gameId: number): Promise<void>;
  abstract removeFeatureGame(gameId: number): Promise<void>;
  abstract removeGameFromAccount(gameId: number): Promise<void>;
  abstract searchGames(query: NonEmptyString): Promise<{ games: GameSummary[] }>;
  abstract uploadManifest(manifest: ManifestUpload): Promise<void>;
  abstract upload(build: GameBuild & { file: File; filename: string }): Promise<MultipartUpload>;
  abstract completeUpload(
    build: GameBuild & { fileName: string; uploadId: string; parts: readonly UploadedPart[] },
  ): Promise<void>;
  abstract updateGameVersion(builds: { gameId: number } & NewGameVersions): Promise<void>;
  abstract deleteVideo(video: { gameId: number; videoUrl: NonEmptyString }): Promise<void>;
  abstract updateVideos(video: {
    gameId: number;
    videoUrl: NonEmptyString;
  }): Promise<{ newVideos: string[] }>;
  /** Images that have come in the same `attempt` already are not added again. */
  abstract updateImages(images: {
    gameId: number;
    images: FileList;
    attempt?: NonEmptyString;
  }): Promise<{ newImages: string[] }>;
  abstract deleteImage(image: { gameId: number; imageName: NonEmptyString }): Promise<void>;
  abstract deleteCodeTutorials(gameId: number): Promise<void>;
  abstract update(changes: { gameId: number; game: GameChanges }): Promise<void>;
  abstract updateScore(vote: {
    gameId: number;
    isPositive: boolean;
  }): Promise<{ isFirstTimeVoting: boolean }>;
  abstract deleteScore(vote: { gameId: number }): Promise<void>;
  abstract unban(gameId: number): Promise<void>;
  abstract sendRevalidation(gameId: number): Promise<void>;
  abstract updateCover(cover: {
    gameId: number;
    cover: File;
    isPendingGame: boolean;
  }): Promise<{ newCoverUrl: string }>;
  abstract publishGame(gameId: number): Promise<void>;
  abstract updateCss(styles: { gameId: number } & Record<GameSection, CssJson>): Promise<void>;
  abstract registerInAccount(gameId: number): Promise<void>;
  abstract incrementDownloads(gameId: number): Promise<void>;
  abstract incrementGamePlays(gameId: number): Promise<void>;
  abstract deleteUserApproved(
    id: number,
    password?: Password,
    twoFactorCode?: NonEmptyString,
  ): Promise<void>;
  abstract getGamesByFilters(
    page: number | string,
    filters: GamesFilters,
  ): Promise<GamesByFiltersResult>;
}
