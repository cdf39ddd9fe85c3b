import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { LOCAL_STORAGE } from '@kernel/browser/local-storage';
import { environment } from '@kernel/environment/environment';
import { Observable, tap } from 'rxjs';

export const TOKEN_KEY = 'access_token';
/** Where the root store mirrors its sign-in state. */
const MIRROR_KEY = 'auth';
/** Milliseconds for which a login may go without an answer: until it ends, there is no other one. */
const PATIENCE = 30_000;

export interface LoginResponse {
  readonly status: 'authorized' | 'pending-2fa';
  /** Absent while the two-factor code is still missing. */
  readonly access_token?: string;
}

/** What the application reads of the token's payload. */
export interface TokenData {
  readonly data: {
    readonly id: number;
    /** False for accounts that only sign in through an outside provider. */
    readonly hasPassword: boolean;
    readonly has2fa: boolean;
  };
}

/** Keeps the bearer token, whose only copy lies in the browser's local storage. */
@Injectable({ providedIn: 'root' })
export class JwtService {
  private readonly http = inject(HttpClient);
  private readonly storage = inject(LOCAL_STORAGE);

  get loggedIn(): boolean {
    return typeof this.webToken === 'string';
  }

  get webToken(): string | undefined {
    return this.storage?.getItem(TOKEN_KEY) ?? undefined;
  }

  get tokenData(): TokenData | undefined {
    const payload = this.webToken?.split('.')[1];
    if (!payload) return undefined;
    const bytes = atob(payload.replaceAll('-', '+').replaceAll('_', '/'));
    return JSON.parse(new TextDecoder().decode(Uint8Array.from(bytes, (c) => c.charCodeAt(0))));
  }

  login(email: string, password: string, twoFactorCode?: string): Observable<LoginResponse> {
    return this.http
      .post<LoginResponse>(
        `${environment.SERVER}/api/auth/login`,
        { email, password, twoFactorCode },
        { timeout: PATIENCE },
      )
      .pipe(tap((reply) => reply.access_token && this.store(reply.access_token)));
  }

  register(email: string, nick: string, password: string): Observable<unknown> {
    return this.http.post(`${environment.SERVER}/api/auth/register`, { email, nick, password });
  }

  /** Ends a sign-in through an outside provider, with the token that stands for it; works once. */
  redeem(temporalToken: string): Observable<unknown> {
    return this.http
      .post<Required<LoginResponse>>(`${environment.SERVER}/api/auth/login-2fa-oauth`, {
        temporalToken,
      })
      .pipe(tap((reply) => this.store(reply.access_token)));
  }

  /** Replaces the token by one that the back end handed out. */
  store(token: string): void {
    if (!this.storage) {
      throw new Error(
        $localize`:@@kernel.auth.noStorage:Your browser keeps nothing for this site. Allow it to store cookies, and sign in again.`,
      );
    }
    this.storage.setItem(TOKEN_KEY, token);
  }

  logout(): void {
    this.storage?.removeItem(TOKEN_KEY);
    this.storage?.removeItem(MIRROR_KEY);
  }
}
