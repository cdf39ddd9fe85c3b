import { Service, inject } from '@angular/core';
import { JwtService } from '@kernel/auth/jwt.service';
import { PageLoader } from '@kernel/routing/page-loader';
import { WebsocketService } from '@kernel/socket/websocket.service';

/** Ends the user's session on this device. */
@Service()
export class SessionService {
  private readonly jwt = inject(JwtService);
  private readonly socket = inject(WebsocketService);
  private readonly pages = inject(PageLoader);

  logOut(): void {
    this.jwt.logout();
    this.socket.disconnect();
    this.pages.reload();
  }
}
