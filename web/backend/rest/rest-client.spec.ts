/*
 * Tests how `RestClient` treats replies, failures and uploaded files. Only the backend is faked,
 * so requests run through the real `HttpClient`, the failure rules and the conversion of pictures.
 * Each test builds its client with `clientOf`, whose handler decides the answer.
 */
import {
  HttpBackend,
  HttpErrorResponse,
  HttpResponse,
  provideHttpClient,
} from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { UnknownError } from '@kernel/errors/domain-errors';
import { of, throwError } from 'rxjs';
import { RestClient } from './rest-client';

/** A client whose server always answers alike. */
function clientOf(handle: HttpBackend['handle']): RestClient {
  // The fake backend has to follow `provideHttpClient()`: of two providers for one token, the last
  // wins.
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), { provide: HttpBackend, useValue: { handle } }],
  });
  return TestBed.inject(RestClient);
}

describe('RestClient', () => {
  const title = { reply: (reply: { title: string }) => ({ title: reply.title }) };

  // The reply has `name` but no `title`, so the proxy around it throws a `TypeError`, which the
  // `common` rule turns into `UnknownError`.
  it('fails when the reply lacks a field that the operation reads', async () => {
    const rest = clientOf(() => of(new HttpResponse({ body: { name: 'Kite' } })));
    await expect(rest.get('games/7', title)).rejects.toThrow(UnknownError);
  });

  // Angular reports a 200 with an unreadable body as an error. `put` has no `reply` here and
  // resolves to undefined; `get` has one, so the same answer counts as a local failure.
  it('minds an answer that is no JSON only where the operation reads it', async () => {
    const rest = clientOf(() => throwError(() => new HttpErrorResponse({ status: 200 })));
    expect(await rest.put('games/7/publish')).toBeUndefined();
    await expect(rest.get('games/7', title)).rejects.toThrow(UnknownError);
  });

  // Status 0 means that no answer came. Only then does the client probe the files: while both can
  // be read, the caller gets the very same failure object.
  it('tells a file that has changed since it was chosen from a broken line', async () => {
    const failure = new HttpErrorResponse({ status: 0 });
    const rest = clientOf(() => throwError(() => failure));
    const [cover, page] = [new File(['x'], 'cover.png'), new File(['y'], 'page.zip')];
    const send = () => rest.put('games/7/update', { form: { cover, page } });
    await expect(send()).rejects.toBe(failure);
    // The probe reads the first byte through `slice`, so this makes `page.zip` alone unreadable.
    // `cover` comes first and passes, which shows that the search goes on. A `function` is needed,
    // as an arrow would not receive the blob as `this`.
    vi.spyOn(Blob.prototype, 'slice').mockImplementation(function (this: Blob) {
      const unreadable = new DOMException('', 'NotReadableError');
      const arrayBuffer = async () => {
        if ((this as File).name === 'page.zip') throw unreadable;
      };
      return { arrayBuffer } as unknown as Blob;
    });
    await expect(send()).rejects.toThrow('"page.zip" has changed');
  });

  // All three drawings are twice as wide as high, so the longer edge of 1920 gives 960 for the
  // other. In the last one the `viewBox` differs from the stated size, and the rectangle fills the
  // `viewBox`.
  it.each([
    ['viewBox="0 0 20 10"', '20', '10'],
    ['width="20mm" height="10mm"', '100%', '100%'],
    ['width="200" height="100" viewBox="0 0 20 10"', '20', '10'],
  ])('sends a picture in the place of a drawing with %s', async (size, width, height) => {
    let sent: FormData | undefined;
    const rest = clientOf(({ body }) => {
      sent = body as FormData;
      return of(new HttpResponse({ body: {} }));
    });
    const drawing = `<svg xmlns="http://www.w3.org/2000/svg" ${size}>
      <rect width="${width}" height="${height}" fill="#00f"/></svg>`;
    // The MIME type marks the file for conversion, not its name. The odd `lastModified` of 5 shows
    // that the new file keeps the old date.
    const trophy = new File([drawing], 'cup.svg', { type: 'image/svg+xml', lastModified: 5 });
    await rest.post('jams', { form: { name: 'Jam', trophy } });
    expect([...sent!.keys()]).toEqual(['name', 'trophy']);
    const picture = sent!.get('trophy') as File;
    expect([picture.type, picture.lastModified]).toEqual(['image/webp', 5]);

    const bitmap = await createImageBitmap(picture);
    expect([bitmap.width, bitmap.height]).toEqual([1920, 960]);
    const context = new OffscreenCanvas(1920, 960).getContext('2d')!;
    context.drawImage(bitmap, 0, 0);
    // This pixel lies near the bottom right corner, so it is opaque blue only if the drawing was
    // scaled to the full canvas. Compression may shift the colour a little, hence a bound of 250.
    const [, , blue, opacity] = context.getImageData(1900, 940, 1, 1).data;
    expect([blue! > 250, opacity]).toEqual([true, 255]);
  });
});
