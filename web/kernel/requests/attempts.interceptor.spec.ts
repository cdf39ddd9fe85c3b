/*
 * Sends forms through the interceptor to a testing backend, ends each request in one of four ways
 * and compares the `Idempotency-Key` that it carried. The sends of the test build on each other:
 * the interceptor remembers a name until an answer is heard, so their order decides which key
 * comes next.
 */
import {
  HTTP_INTERCEPTORS,
  HttpClient,
  provideHttpClient,
  withInterceptorsFromDi,
} from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { environment } from '@kernel/environment/environment';
import { AttemptsInterceptor } from './attempts.interceptor';

describe('AttemptsInterceptor', () => {
  const address = `${environment.SERVER}/api/bug-reports`;

  /** Sends something, and answers with the name that it went under. */
  function send(body: object, end: 'answered' | 'refused' | 'lost' | 'proxy' = 'answered') {
    TestBed.inject(HttpClient)
      .post(address, body)
      .subscribe({ error: () => undefined });
    // A request found here no longer counts as open, so the next send may use the same address.
    const request = TestBed.inject(HttpTestingController).expectOne(address);
    if (end === 'answered') request.flush({});
    else if (end === 'lost') request.error(new ProgressEvent('error'));
    else request.flush({}, { status: end === 'refused' ? 400 : 502, statusText: 'No' });
    const { headers } = request.request;
    // Through the service worker, nothing may take longer than five minutes.
    expect(headers.has('ngsw-bypass')).toBe(true);
    return headers.get('Idempotency-Key');
  }

  beforeEach(() =>
    TestBed.configureTestingModule({
      providers: [
        { provide: HTTP_INTERCEPTORS, useClass: AttemptsInterceptor, multi: true },
        provideHttpClient(withInterceptorsFromDi()),
        provideHttpClientTesting(),
      ],
    }),
  );

  it('names the same alike until an answer is heard', () => {
    const form = (text: string, picture: File) => {
      const fields = new FormData();
      fields.append('text', text);
      fields.append('picture', picture);
      return fields;
    };
    // One `File` serves for all the repeats, because its `lastModified` is part of the content
    // that is compared.
    const picture = new File(['a'], 'a.png');
    const first = send(form('Hello', picture), 'lost');
    expect(first).toBeTruthy();
    // The file has the same name but two bytes instead of one, which makes it another change.
    expect(send(form('Hello', new File(['ab'], 'a.png')))).not.toBe(first);
    expect(send(form('Hello!', picture))).not.toBe(first);
    expect(send(form('Hello', picture), 'proxy')).toBe(first);
    // The 400 still answers the first name and only then retires it, so the send after it gets a
    // new one.
    expect(send(form('Hello', picture), 'refused')).toBe(first);
    expect(send(form('Hello', picture))).not.toBe(first);
  });
});
