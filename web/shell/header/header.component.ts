import { Component, afterNextRender, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { JwtService } from '@kernel/auth/jwt.service';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';
import { environment } from '@kernel/environment/environment';
import { endSubscriptions } from '../web-push/held-subscriptions';
import { UserCornerComponent } from './user-corner.component';

/** The bar at the top of every page: ways to sign in, or the signed-in user's own things. */
@Component({
  selector: 'app-header',
  imports: [RouterLink, UserCornerComponent],
  templateUrl: './header.component.html',
  styleUrl: './header.component.css',
  host: { role: 'banner', '[class.fixed]': 'isDesktop' },
})
export class HeaderComponent {
  protected readonly isDesktop = inject(DesktopEnvironmentService).isDesktop;
  protected readonly bucket = environment.BUCKET_ENDPOINT;
  protected readonly server = environment.SERVER;
  protected readonly isLoggedIn = signal(inject(JwtService).loggedIn);

  constructor() {
    // Every way to sign out leads to a page that is loaded anew.
    afterNextRender(() => this.isLoggedIn() || void endSubscriptions());
  }
}
