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
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), { provide: HttpBackend, useValue: { handle } }],
  });
  return TestBed.inject(RestClient);
}

describe('RestClient', () => {
  const title = { reply: (reply: { title: string }) => ({ title: reply.title }) };

  it('fails when the reply lacks a field that the operation reads', async () => {
    const rest = clientOf(() => of(new HttpResponse({ body: { name: 'Kite' } })));
    await expect(rest.get('games/7', title)).rejects.toThrow(UnknownError);
  });

  it('minds an answer that is no JSON only where the operation reads it', async () => {
    const rest = clientOf(() => throwError(() => new HttpErrorResponse({ status: 200 })));
    expect(await rest.put('games/7/publish')).toBeUndefined();
    await expect(rest.get('games/7', title)).rejects.toThrow(UnknownError);
  });

  it('tells a file that has changed since it was chosen from a broken line', async () => {
    const failure = new HttpErrorResponse({ status: 0 });
    const rest = clientOf(() => throwError(() => failure));
    const [cover, page] = [new File(['x'], 'cover.png'), new File(['y'], 'page.zip')];
    const send = () => rest.put('games/7/update', { form: { cover, page } });
    await expect(send()).rejects.toBe(failure);
    vi.spyOn(Blob.prototype, 'slice').mockImplementation(function (this: Blob) {
      const unreadable = new DOMException('', 'NotReadableError');
      const arrayBuffer = async () => {
        if ((this as File).name === 'page.zip') throw unreadable;
      };
      return { arrayBuffer } as unknown as Blob;
    });
    await expect(send()).rejects.toThrow('"page.zip" has changed');
  });
});
