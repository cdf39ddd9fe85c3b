import {
  HttpBackend,
  HttpErrorResponse,
  type HttpEvent,
  type HttpRequest,
  HttpResponse,
  provideHttpClient,
} from '@angular/common/http';
import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DomainError } from '@kernel/domain/domain-error';
import { AppConstants } from '@kernel/environment/app-constants';
import { UnauthorizedError, UnknownError } from '@kernel/errors/domain-errors';
import { defer, type Observable, of, throwError } from 'rxjs';
import { expect, it } from 'vitest';

/** One operation: how pages call it, what goes out, and what comes back. */
export interface Operation {
  /** Runs where `inject` works: `() => inject(UnbanGameUseCase).execute({ gameId: 7 })`. */
  readonly call: () => Promise<unknown>;
  /** Method and path with its query, such as "GET games?page=2". */
  readonly sends: string;
  /** The JSON body, an empty object unless told otherwise; or a form's fields in their order. */
  readonly body?: object | readonly (readonly [name: string, value: string | File])[];
  readonly reply?: object | string;
  readonly gives?: unknown;
  /** `common` unless told otherwise. */
  readonly fails?: Failures;
}

/**
 * What the caller receives when the server answers a status, perhaps with a certain message
 * ("400 Max images"), or when we fail ourselves ("local"): an error of that class, or a plain
 * one with that text.
 */
type Failures = Readonly<Record<string, (new (message: never) => unknown) | string>>;

const SERVER_MESSAGE = 'said by the server';

// The rules by which operations end.
export const noMapping: Failures = {
  400: HttpErrorResponse,
  401: HttpErrorResponse,
  403: HttpErrorResponse,
  500: HttpErrorResponse,
  local: TypeError,
};
export const httpPassing: Failures = { ...noMapping, local: UnknownError };
export const only401: Failures = { ...noMapping, 401: UnauthorizedError };
export const common: Failures = { ...only401, local: UnknownError };
export const httpToUnknown: Failures = {
  ...only401,
  400: UnknownError,
  403: UnknownError,
  500: UnknownError,
};
export const serverMessage: Failures = {
  ...only401,
  400: SERVER_MESSAGE,
  403: SERVER_MESSAGE,
  500: SERVER_MESSAGE,
};

/** Tests each operation against a server that answers as its row says. */
export function testOperations(providers: Provider[], operations: readonly Operation[]) {
  it.each(operations)(
    '$sends',
    async ({ call, sends, body, reply = {}, gives, fails = common }) => {
      const server = startFakeServer(providers);
      server.answer = () => of(new HttpResponse({ body: reply }));
      expect(await TestBed.runInInjectionContext(call)).toEqual(gives);
      expect(server.requests.map(describe)).toEqual([
        { sends, body: body ?? (/^P/.test(sends) ? {} : null) },
      ]);

      for (const [failure, expected] of Object.entries(fails)) {
        server.answer = () => throwError(() => failureOf(failure));
        const error = await TestBed.runInInjectionContext(call).catch((error) => error);
        if (typeof expected === 'string') {
          expect(error, failure).toMatchObject({ name: 'Error', message: expected });
          expect(error, failure).not.toBeInstanceOf(DomainError);
        } else {
          expect(Object(error).constructor, failure).toBe(expected);
        }
      }
    },
  );
}

/** Tests that the call fails with the message of a check, and that nothing goes out. */
export function testRefusals(
  providers: Provider[],
  refusals: readonly (readonly [message: string, call: () => Promise<unknown>])[],
) {
  it.each(refusals)('refuses: %s', async (message, call) => {
    const server = startFakeServer(providers);
    const refused = TestBed.runInInjectionContext(async () => call());
    await expect(refused).rejects.toMatchObject({ message: `Domain Exception: ${message}` });
    expect(server.requests).toEqual([]);
  });
}

export function filesOf(...files: File[]): FileList {
  const transfer = new DataTransfer();
  for (const file of files) transfer.items.add(file);
  return transfer.files;
}

class FakeServer extends HttpBackend {
  readonly requests: HttpRequest<unknown>[] = [];
  answer: () => Observable<HttpEvent<unknown>> = () => of(new HttpResponse({ body: {} }));

  handle(request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
    return defer(() => {
      this.requests.push(request);
      return this.answer();
    });
  }
}

function startFakeServer(providers: Provider[]): FakeServer {
  const server = new FakeServer();
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), { provide: HttpBackend, useValue: server }, providers],
  });
  return server;
}

function describe({ method, urlWithParams, body }: HttpRequest<unknown>) {
  return {
    sends: `${method} ${urlWithParams.replace(`${AppConstants.SERVER}/api/`, '')}`,
    body: body instanceof FormData ? [...body] : body instanceof File ? body : asSent(body),
  };
}

const asSent = (body: unknown) => body && JSON.parse(JSON.stringify(body));

function failureOf(failure: string): unknown {
  const status = parseInt(failure);
  if (!status) return new TypeError(failure);
  const message = failure.slice(4) || SERVER_MESSAGE;
  return new HttpErrorResponse({ status, error: { message } });
}
