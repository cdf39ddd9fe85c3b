/*
 * Runs `WebsocketService` on a fake client that opens no network connection. Each call of the fake
 * `open` adds a socket to `sockets` and what the `auth` callback answers to `tokens`. The tests
 * then send events through `receive` and read `emitted` and `disconnect` to see which connection
 * was used.
 */
import { TestBed } from '@angular/core/testing';
import { JwtService } from '@kernel/auth/jwt.service';
import { SOCKET_CLIENT, WebsocketService } from './websocket.service';

/** One connection as the client library offers it. */
class FakeSocket {
  readonly emitted: unknown[][] = [];
  readonly disconnect = vi.fn();
  private readonly listeners = new Map<string, (payload: unknown) => void>();

  /**
   * `fromEvent` accepts an object with `on` and `off`. One listener is kept per event, so a second
   * would replace the first.
   */
  on = (event: string, listener: (payload: unknown) => void) => this.listeners.set(event, listener);
  off = (event: string) => this.listeners.delete(event);
  emit = (...message: unknown[]) => this.emitted.push(message);
  receive = (event: string, payload: unknown) => this.listeners.get(event)?.(payload);
}

describe('WebsocketService', () => {
  let sockets: FakeSocket[];
  let tokens: unknown[];
  let service: WebsocketService;

  beforeEach(() => {
    sockets = [];
    tokens = [];
    const open = (_url: string, { auth }: { auth(answer: (record: object) => void): void }) => {
      auth((record) => tokens.push(record));
      const socket = new FakeSocket();
      sockets.push(socket);
      return socket;
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: JwtService, useValue: { webToken: 'token' } },
        { provide: SOCKET_CLIENT, useValue: async () => open },
      ],
    });
    service = TestBed.inject(WebsocketService);
  });

  it('moves listeners to the new connection and closes the old one', async () => {
    const heard: number[] = [];
    await service.connect();
    service.usersOnline().subscribe((users) => heard.push(users));
    sockets[0]?.receive('usersOnline', 1);

    // Connecting again first empties the service's socket, which makes `switchMap` drop the old
    // listener: the 2 reaches nobody, the 3 is heard from the new socket.
    await service.connect();
    sockets[0]?.receive('usersOnline', 2);
    sockets[1]?.receive('usersOnline', 3);

    expect(heard).toEqual([1, 3]);
    expect(sockets[0]?.disconnect).toHaveBeenCalled();
    expect(tokens).toEqual([{ jwt: 'token' }, { jwt: 'token' }]);
  });

  it('asks as soon as the connection is there', async () => {
    // Not awaited yet: both requests wait for the first socket and are sent in the order they were
    // made.
    const connected = service.connect();
    service.requestIsUserOnline(7);
    service.requestUsersOnline();
    await connected;
    expect(sockets[0]?.emitted).toEqual([['isUserOnline', { userId: 7 }], ['usersOnline']]);
  });

  it('opens nothing when the user signs out before the client has loaded', async () => {
    const connected = service.connect();
    // This raises `lastAttempt` while the client loads, so `connect` finds its attempt outdated
    // and returns before `open`.
    service.disconnect();
    await connected;
    expect(sockets).toEqual([]);
  });
});
