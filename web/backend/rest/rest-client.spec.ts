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
});
