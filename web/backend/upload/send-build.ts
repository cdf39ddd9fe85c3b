import { UPLOAD_PART_SIZE } from '@kernel/domain/port';
import type { MultipartUpload, UploadedPart, UploadPartEvent } from '@kernel/ports/build-upload';
import { concat, defer, ignoreElements, map, type Observable, scan, switchMap, tap } from 'rxjs';

/** The steps of one build's upload; the use cases of published and of pending games fill them. */
export interface BuildTransfer {
  readonly file: File;
  open(): Promise<MultipartUpload>;
  close(uploaded: { uploadId: string; parts: UploadedPart[] }): Promise<void>;
  /** For native builds, whose manifest follows once the upload is closed. */
  sendManifest?(url: string): Promise<void>;
}

/**
 * Sends one build while somebody listens, and tells how much of it is sent, in per cent: a number
 * that never falls. Who stops listening aborts the upload.
 */
export function sendBuild(build: BuildTransfer): Observable<number> {
  return defer(build.open.bind(build)).pipe(
    switchMap(({ upload, uploadId, manifestUrl }) => {
      const parts: UploadedPart[] = [];
      const progress = upload.pipe(
        tap((event) => event.type === 'done' && parts.push(event.part)),
        scan((sent, event) => Math.max(sent, bytesSent(event)), 0),
        map((bytes) => (100 * bytes) / build.file.size),
      );
      const finish = async () => {
        await build.close({ uploadId, parts });
        await build.sendManifest?.(manifestUrl);
      };
      return concat(progress, defer(finish).pipe(ignoreElements()));
    }),
  );
}

function bytesSent(event: UploadPartEvent): number {
  return event.type === 'progress'
    ? (event.partNumber - 1) * UPLOAD_PART_SIZE + event.partLoaded
    : (event.part.PartNumber - 1) * UPLOAD_PART_SIZE + event.partSize;
}
