import {
  HttpBackend,
  HttpErrorResponse,
  type HttpEvent,
  type HttpRequest,
  HttpResponse,
} from '@angular/common/http';
import { REQUEST_CONTEXT, Service, inject } from '@angular/core';
import { environment } from '@kernel/environment/environment';
import { type Observable, defer } from 'rxjs';
import type { Drawing } from '../../draw';

/**
 * The reads of a page that is drawn on the server go straight to the API beside it. They change
 * nothing, and whatever a visitor would be told about in a toast is left to the browser.
 */
@Service()
export class PlatformBackend implements HttpBackend {
  private readonly drawing = inject(REQUEST_CONTEXT) as Drawing;

  handle(request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
    return defer(() => this.read(request));
  }

  private async read({ method, urlWithParams: url }: HttpRequest<unknown>) {
    if (method !== 'GET') {
      throw this.refuse(new HttpErrorResponse({ url, statusText: `${method} while drawing` }));
    }
    const { status, text } = await this.ask(url);
    const body: unknown = text && JSON.parse(text);
    if (status < 400) return new HttpResponse({ url, status, body });
    const failure = new HttpErrorResponse({ url, status, error: body });
    throw status === 404 ? failure : this.refuse(failure);
  }

  private async ask(url: string): ReturnType<Drawing['ask']> {
    if (url.startsWith(`${environment.SERVER}/api/`)) {
      return this.drawing.ask(url.slice(environment.SERVER.length));
    }
    if (!url.startsWith(`${environment.BUCKET_ENDPOINT}/`)) return { status: 400, text: '' };
    const answer = await fetch(url, { signal: this.drawing.signal });
    return { status: answer.status, text: await answer.text() };
  }

  private refuse(failure: HttpErrorResponse): HttpErrorResponse {
    this.drawing.fail(failure);
    return failure;
  }
}
