import type { NonEmptyString } from '@kernel/domain/non-empty-string';
import type { Observable } from 'rxjs';

/** The platforms of a game's builds, as the back end names them. */
export const BUILD_PLATFORMS = ['windows', 'linux', 'mac', 'html'] as const;

export type BuildPlatform = (typeof BUILD_PLATFORMS)[number];

/** How the storage confirms one part. The list of them closes the upload. */
export interface UploadedPart {
  readonly ETag: string | null;
  /** Counts from 1. */
  readonly PartNumber: number;
}

export type UploadPartEvent =
  | {
      readonly type: 'progress';
      readonly partNumber: number;
      readonly partLoaded: number;
      readonly partTotal: number;
      /** In per cent, with a fraction. */
      readonly partProgress: number;
    }
  | { readonly type: 'done'; readonly part: UploadedPart; readonly partSize: number };

/** An opened upload of one build, of which nothing is sent yet. */
export interface MultipartUpload {
  readonly uploadId: string;
  readonly numberOfParts: number;
  /** Where the manifest of a native build goes. */
  readonly manifestUrl: string;
  /** Sends the parts one by one while somebody listens. */
  readonly upload: Observable<UploadPartEvent>;
}

export interface ManifestUpload {
  readonly url: string;
  readonly manifestFile: File;
}

/** The builds that replace older ones: their versions, and the names they were uploaded under. */
export interface NewGameVersions {
  windowsVersion?: NonEmptyString;
  linuxVersion?: NonEmptyString;
  macVersion?: NonEmptyString;
  htmlVersion?: NonEmptyString;
  windowsFileName?: string;
  linuxFileName?: string;
  macFileName?: string;
  htmlFileName?: string;
}
