import { Injectable, InjectionToken, inject } from '@angular/core';
import { JwtService } from '@kernel/auth/jwt.service';
import { environment } from '@kernel/environment/environment';
import type { Notification } from '@kernel/records/notification';
import { BehaviorSubject, NEVER, Observable, filter, fromEvent, map, switchMap, take } from 'rxjs';
import type { Socket, io } from 'socket.io-client';

/** Visitors who are not signed in never load the socket client. */
export const SOCKET_CLIENT = new InjectionToken<() => Promise<typeof io>>('socket client', {
  factory: () => () => import('socket.io-client').then((client) => client.io),
});

/** The live connection on which the back end reports notifications and who is online. */
@Injectable({ providedIn: 'root' })
export class WebsocketService {
  private readonly jwt = inject(JwtService);
  private readonly loadClient = inject(SOCKET_CLIENT);
  private readonly socket = new BehaviorSubject<Socket | undefined>(undefined);
  private lastAttempt = 0;

  /** Replaces an earlier connection; who listens already goes on listening on the new one. */
  async connect(): Promise<void> {
    this.disconnect();
    const attempt = this.lastAttempt;
    const open = await this.loadClient();
    if (attempt !== this.lastAttempt) return;
    this.socket.next(
      open(environment.SOCKET_ENDPOINT, {
        // Read for each handshake: the token may have been renewed since the last one.
        auth: (answer) => answer({ jwt: this.jwt.webToken }),
      }),
    );
  }

  disconnect(): void {
    this.lastAttempt++;
    this.socket.value?.disconnect();
    this.socket.next(undefined);
  }

  /** Each time the server is there: whether the connection was lost, and what was sent meanwhile. */
  connections(): Observable<boolean> {
    const isBack = (_: unknown, index: number) => index > 0;
    return this.socket.pipe(
      switchMap((socket) => (socket ? fromEvent(socket, 'connect').pipe(map(isBack)) : NEVER)),
    );
  }

  requestIsUserOnline(userId: number): void {
    this.ask('isUserOnline', { userId });
  }

  requestUsersOnline(): void {
    this.ask('usersOnline');
  }

  /** Answers to `requestIsUserOnline`. */
  isUserOnline(): Observable<boolean> {
    return this.hear('isUserOnline');
  }

  /** The number of users online. */
  usersOnline(): Observable<number> {
    return this.hear('usersOnline');
  }

  /** Each notification as it arrives. */
  hearNotifications(): Observable<Notification> {
    return this.hear('notification');
  }

  private ask(event: string, ...payload: unknown[]): void {
    this.socket
      .pipe(
        filter((socket) => socket !== undefined),
        take(1),
      )
      .subscribe((socket) => socket.emit(event, ...payload));
  }

  private hear<Payload>(event: string): Observable<Payload> {
    return this.socket.pipe(
      switchMap((socket) => (socket ? fromEvent<Payload>(socket, event) : NEVER)),
    );
  }
}
