import { Component, inject } from '@angular/core';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';

/**
 * The single card of a page that leads into an account: its heading beside the logo, then its
 * content. In the launcher it fills the login window, which is dragged by the heading.
 */
@Component({
  selector: 'app-account-card',
  host: { class: 'night-page', '[class.desktop]': 'isDesktop' },
  styleUrl: './account-card.component.css',
  template: `
    <section class="card">
      <header>
        <img src="assets/logoblue.svg" alt="" width="85" height="85" fetchpriority="high" />
        <ng-content select="h1" />
      </header>
      <ng-content />
    </section>
  `,
})
export class AccountCardComponent {
  protected readonly isDesktop = inject(DesktopEnvironmentService).isDesktop;
}
