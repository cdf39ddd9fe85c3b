import type { NonEmptyString } from '@kernel/domain/non-empty-string';
import type { Password } from '@kernel/domain/password';
import { Port } from '@kernel/domain/port';
import type { NewGameField, PendingGameField } from '@kernel/games/game-fields';
import type { JamCustomField } from '@kernel/records/jam-custom-field';
import type {
  ManifestUpload,
  MultipartUpload,
  NewGameVersions,
  UploadedPart,
} from './build-upload';
import type { GameChanges } from './games.service';

interface PendingBuild {
  pendingGameId: number;
  isHtmlGame: boolean;
  isJamGame: boolean;
}

/** A game as its developer submits it for approval. Its builds follow, one by one. */
export interface NewGame extends Record<NewGameField, unknown> {
  title: NonEmptyString;
  shortDescription: NonEmptyString;
  description: NonEmptyString;
  engine: NonEmptyString;
  cover: File;
  images: FileList;
  /** Ids. */
  genres: number[];
  technologies: string[];
  /** JSON text. */
  requirements: string;
  immediatePublish: boolean;
  /** User ids. */
  gameCollaborators?: number[] | null;
  jamId?: number | null;
  /** The answers to the jam's own questions, `customFields`, as the developer saw them. */
  customJamFields?: unknown[] | null;
  customFields?: readonly JamCustomField[];
  /** The same each time that one game is handed in again because no answer came. */
  attempt?: NonEmptyString;
  lateSubmissionCode?: NonEmptyString;
  eventKey?: NonEmptyString;
  urlIdentifier: NonEmptyString | undefined;
  teamSize: number | null | undefined;
  /** JSON text. */
  codeAndTutorials: NonEmptyString | undefined;
  /** For each platform the build's version, and the name and size under which it will follow. */
  windowsVersion?: NonEmptyString;
  windowsFilename?: NonEmptyString;
  windowsFileSize?: number | null;
  linuxVersion?: NonEmptyString;
  linuxFilename?: NonEmptyString;
  linuxFileSize?: number | null;
  macVersion?: NonEmptyString;
  macFilename?: NonEmptyString;
  macFileSize?: number | null;
  htmlVersion?: NonEmptyString;
  htmlFilename?: NonEmptyString;
  htmlFileSize?: number | null;
  /** Players may download the HTML build. */
  htmlDownloadable: boolean | undefined;
  /** Width, "x" and height, as in 800x600. */
  htmlResolution: NonEmptyString | undefined;
}

/** What may change of a game that awaits approval; only what is given changes. */
export type PendingGameChanges = Pick<GameChanges, PendingGameField>;

/** Games that await approval. */
export abstract class PendingGamesService extends Port {
  abstract deleteImage(image: { pendingGameId: number; imageName: NonEmptyString }): Promise<void>;
  abstract updateImages(images: {
    pendingGameId: number;
    images: FileList;
    attempt?: NonEmptyString;
  }): Promise<{ newImages: string[] }>;
  abstract update(changes: { pendingGameId: number; game: PendingGameChanges }): Promise<void>;
  abstract updateGameVersion(builds: { pendingGameId: number } & NewGameVersions): Promise<void>;
  abstract completeUpload(
    build: PendingBuild & {
      fileName: string;
      uploadId: string;
      parts: readonly UploadedPart[];
    },
  ): Promise<void>;
  abstract uploadManifest(manifest: ManifestUpload): Promise<void>;
  abstract upload(build: PendingBuild & { file: File; filename: string }): Promise<MultipartUpload>;
  abstract reject(rejection: { pendingGameId: number; reason: NonEmptyString }): Promise<void>;
  abstract approve(pendingGameId: number): Promise<void>;
  abstract create(game: NewGame): Promise<{ pendingGameId: number }>;
  abstract delete(id: number, password?: Password): Promise<void>;
}
