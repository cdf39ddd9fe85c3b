import {
  HttpErrorResponse,
  HttpEvent,
  HttpHandler,
  HttpInterceptor,
  HttpRequest,
  HttpResponse,
} from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { environment } from '@kernel/environment/environment';
import { Observable, tap } from 'rxjs';
import { nameAttempt } from './name-attempt';
import { Refusals } from './refusals';

/** From here on proxies speak too, who don't know what the server has done. */
const FIRST_SERVER_ERROR = 500;

const isHeard = ({ status }: HttpErrorResponse) => status > 0 && status < FIRST_SERVER_ERROR;

/** What a request says, as far as two of them can be told apart. */
function contentOf({ method, urlWithParams, body }: HttpRequest<unknown>): string {
  const entries = body instanceof FormData ? [...body] : [body];
  const nameFile = (_key: string, value: unknown) =>
    value instanceof File ? [value.name, value.size, value.lastModified] : value;
  return JSON.stringify([method, urlWithParams, entries], nameFile);
}

/**
 * Gives each change a name, under which the server makes it only once. Whoever hears no answer and
 * sends the same again sends the same name.
 */
@Injectable()
export class AttemptsInterceptor implements HttpInterceptor {
  private readonly refusals = inject(Refusals);
  /** Names of what has not been answered, by its content. */
  private readonly unheard = new Map<string, string>();
  /** A launcher may be newer than the server, which then refuses headers that it doesn't know. */
  private isUnderstood = !environment.isDesktop;

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    if (!request.url.startsWith(`${environment.SERVER}/api/`)) return next.handle(request);
    const isChange = ['POST', 'PUT'].includes(request.method);
    return isChange && this.isUnderstood ? this.name(request, next) : this.listen(request, next);
  }

  private name(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const content = contentOf(request);
    const name = this.unheard.get(content) ?? nameAttempt();
    this.unheard.set(content, name);
    const setHeaders = {
      'Idempotency-Key': name,
      // The service worker would end a form that takes long. The launcher's pages have none.
      ...(!environment.isDesktop && { 'ngsw-bypass': '' }),
    };
    return next.handle(request.clone({ setHeaders })).pipe(
      tap({
        next: (event) => event instanceof HttpResponse && this.unheard.delete(content),
        error: (failure) => {
          if (!isHeard(failure)) return;
          this.unheard.delete(content);
          this.refusals.heard.next();
        },
      }),
    );
  }

  private listen(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    return next.handle(request).pipe(
      tap((event) => {
        if (!(event instanceof HttpResponse)) return;
        this.isUnderstood ||= event.headers.has('Knows-Idempotency-Key');
      }),
    );
  }
}
