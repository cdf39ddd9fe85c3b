import { UPLOAD_PART_SIZE } from '@kernel/domain/port';
import type { MultipartUpload, UploadedPart, UploadPartEvent } from '@kernel/ports/build-upload';
import { causeOf } from '@kernel/toasts/failure-reason';
import { concat, defer, ignoreElements, map, type Observable, scan, switchMap, tap } from 'rxjs';

/** The steps of one build's upload; the use cases of published and of pending games fill them. */
export interface BuildTransfer {
  readonly file: File;
  open(): Promise<MultipartUpload>;
  close(uploaded: { uploadId: string; parts: UploadedPart[] }): Promise<void>;
  /** For native builds, whose manifest follows once the upload is closed. */
  sendManifest?(url: string): Promise<void>;
}

/** Addresses expire, and the storage forgets an upload with which nobody goes on. */
const isOver = (failure: unknown) => {
  const { status } = causeOf(failure) as { readonly status?: number };
  return status === 403 || status === 404;
};

/**
 * Sends one build while somebody listens, and tells how much of it is sent, in per cent: a number
 * that never falls. Who stops listening aborts the upload; who listens again, after a failure, goes
 * on where it has stopped.
 */
export function sendBuild(build: BuildTransfer): Observable<number> {
  let opened: MultipartUpload | undefined;
  let isStored = false;
  return defer(async () => (opened ??= await build.open())).pipe(
    switchMap(({ upload, uploadId, manifestUrl }) => {
      const parts: UploadedPart[] = [];
      const progress = upload.pipe(
        tap((event) => event.type === 'done' && parts.push(event.part)),
        scan((sent, event) => Math.max(sent, bytesSent(event)), 0),
        map((bytes) => (100 * bytes) / build.file.size),
      );
      const finish = async () => {
        if (!isStored) await build.close({ uploadId, parts });
        isStored = true;
        await build.sendManifest?.(manifestUrl);
      };
      return concat(progress, defer(finish).pipe(ignoreElements()));
    }),
    tap({
      error: (failure) => {
        if (!isOver(failure)) return;
        opened = undefined;
        isStored = false;
      },
    }),
  );
}

function bytesSent(event: UploadPartEvent): number {
  return event.type === 'progress'
    ? (event.partNumber - 1) * UPLOAD_PART_SIZE + event.partLoaded
    : (event.part.PartNumber - 1) * UPLOAD_PART_SIZE + event.partSize;
}
