import { findChangedFile } from '@backend/rest/changed-file';
import { UPLOAD_PART_SIZE } from '@kernel/domain/port';
import type { MultipartUpload, UploadPartEvent } from '@kernel/ports/build-upload';
import { Observable, catchError, concat, defer, of, tap } from 'rxjs';

/** How the back end opens the upload of one build. */
interface InitUploadReply {
  /** A signed address for each part, under the part's index from "0" on. */
  urls: Record<string, string>;
  uploadId: string;
  manifestUrl: string;
}

/** A part that did not arrive. */
class PartFailure extends Error {
  /** What the storage answered; 0 for a broken line. */
  constructor(readonly status: number) {
    super('Upload failed');
  }
}

/** Makes the upload of the file out of the back end's reply. Parts that have arrived are sent once. */
export const uploadOf =
  (file: File) =>
  ({ urls, uploadId, manifestUrl }: InitUploadReply): MultipartUpload => {
    const parts = Object.entries(urls)
      .map(([index, url]) => ({ index: Number(index), url }))
      .sort((one, other) => one.index - other.index);
    const last = parts.length - 1;
    const transfers = parts.map(({ index, url }) => {
      const start = index * UPLOAD_PART_SIZE;
      const end = index === last ? file.size : start + UPLOAD_PART_SIZE;
      let arrived: UploadPartEvent | undefined;
      // Cut only when its turn comes: no more than one part is ever in memory.
      return defer(() =>
        arrived ? of(arrived) : sendPart(url, index + 1, file.slice(start, end)),
      ).pipe(tap((event) => (arrived = event.type === 'done' ? event : undefined)));
    });
    const upload = concat(...transfers).pipe(
      catchError(async (failure: unknown) => {
        throw (await findChangedFile([file])) ?? failure;
      }),
    );
    return { uploadId, manifestUrl, numberOfParts: parts.length, upload };
  };

function sendPart(url: string, partNumber: number, bytes: Blob): Observable<UploadPartEvent> {
  return new Observable((listener) => {
    const request = new XMLHttpRequest();
    request.upload.addEventListener('progress', ({ loaded, total }) => {
      const partProgress = total ? (100 * loaded) / total : 100;
      listener.next({
        type: 'progress',
        partNumber,
        partLoaded: loaded,
        partTotal: total,
        partProgress,
      });
    });
    // Also the end of a part without an answer: a line that breaks or falls silent, a page told to
    // stop loading. Its status is 0.
    request.addEventListener('loadend', () => {
      if (request.status < 200 || request.status > 299) {
        return listener.error(new PartFailure(request.status));
      }
      const part = { ETag: request.getResponseHeader('ETag'), PartNumber: partNumber };
      listener.next({ type: 'done', part, partSize: bytes.size });
      listener.complete();
    });
    // The service worker would hold back how far the part is, and end one that takes long.
    request.open('PUT', `${url}&ngsw-bypass`);
    request.setRequestHeader('Content-Type', 'application/zip');
    request.send(bytes);
    return () => request.readyState < XMLHttpRequest.DONE && request.abort();
  });
}
