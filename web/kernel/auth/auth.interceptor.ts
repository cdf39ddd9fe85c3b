/*
 * Adds the stored bearer token to requests whose origin is that of the configured server, and
 * watches what comes back. A token in an answer's body replaces the stored one, while a 401
 * removes it and leads to the desktop login route or the home page, depending on where the page
 * runs. Requests to other origins pass through unchanged, and their answers are not looked at.
 */
import {
  HttpErrorResponse,
  HttpEvent,
  HttpHandler,
  HttpInterceptor,
  HttpRequest,
  HttpResponse,
} from '@angular/common/http';
import { DOCUMENT, Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { parseUrl } from '@kernel/browser/parse-url';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';
import { IpcService } from '@kernel/desktop/ipc.service';
import { environment } from '@kernel/environment/environment';
import { PageLoader } from '@kernel/routing/page-loader';
import { Observable, tap } from 'rxjs';
import { JwtService } from './jwt.service';

const SERVER_ORIGIN = new URL(environment.SERVER).origin;

/** Shows the back end, and nobody else, who is asking; ends the session when it says 401. */
@Injectable()
export class AuthInterceptor implements HttpInterceptor {
  private readonly jwt = inject(JwtService);
  private readonly desktop = inject(DesktopEnvironmentService);
  private readonly ipc = inject(IpcService);
  private readonly router = inject(Router);
  private readonly pages = inject(PageLoader);
  private readonly document = inject(DOCUMENT);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    if (parseUrl(request.url, this.document.location.href)?.origin !== SERVER_ORIGIN) {
      return next.handle(request);
    }
    const token = this.jwt.webToken;
    const authorised = token
      ? request.clone({ setHeaders: { Authorization: `Bearer ${token}` } })
      : request;
    return next.handle(authorised).pipe(
      tap({
        next: (event) => this.renewToken(event),
        // `tap` only watches: the failure still reaches the caller after the session has ended.
        error: (failure) => this.handleAuthError(failure),
      }),
    );
  }

  /** Any answer may carry a new token. */
  renewToken(event: HttpEvent<unknown>): void {
    if (!(event instanceof HttpResponse)) return;
    const token = (event.body as { access_token?: unknown } | null)?.access_token;
    if (token && typeof token === 'string') this.jwt.store(token);
  }

  handleAuthError(failure: unknown): void {
    // Other failures, such as a 403 or a lost connection with status 0, keep the session.
    if (!(failure instanceof HttpErrorResponse) || failure.status !== 401) return;
    this.jwt.logout();
    if (this.desktop.isDesktop) {
      this.goLogin();
    } else {
      this.goHome();
    }
  }

  goLogin(): void {
    void this.router.navigate(['/login-desktop']);
    this.ipc.send('logout');
  }

  /** Loads the whole page anew, so that nothing of the ended session stays on screen. */
  goHome(): void {
    this.pages.loadHome();
  }
}
