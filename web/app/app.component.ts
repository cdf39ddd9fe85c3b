import { Component, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';
import { CookieBannerComponent } from './cookie-banner/cookie-banner.component';

@Component({
  selector: 'app-root',
  imports: [RouterOutlet, CookieBannerComponent],
  template: `
    <main><router-outlet /></main>

    @if (!isDesktop) {
      @defer (on idle) {
        <app-cookie-banner />
      }
    }
  `,
})
export class AppComponent {
  protected readonly isDesktop = inject(DesktopEnvironmentService).isDesktop;
}
