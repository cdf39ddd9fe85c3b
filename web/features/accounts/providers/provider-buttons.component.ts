import { Component, inject, input, output } from '@angular/core';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';
import { AppConstants } from '@kernel/environment/app-constants';
import { RequestedPage } from './requested-page';

/** Ways to sign in through an outside provider, each of which begins at the back end. */
@Component({
  selector: 'app-provider-buttons',
  templateUrl: './provider-buttons.component.html',
  styleUrl: './provider-buttons.component.css',
})
export class ProviderButtonsComponent {
  /** Without its buttons, only the line above them stays. */
  readonly hasButtons = input(true);
  /** The chosen provider's start address; in a browser the buttons are links to it instead. */
  readonly chosen = output<string>();

  protected readonly requestedPage = inject(RequestedPage);
  protected readonly isDesktop = inject(DesktopEnvironmentService).isDesktop;
  protected readonly providers = ['Google', 'Github', 'Discord'].map((label) => ({
    label,
    logo: `assets/icons/${label.toLowerCase()}.svg`,
    startAddress: `${AppConstants.SERVER}/api/auth/${label.toLowerCase()}`,
  }));
}
