/*
 * Connects the downloads page of the launcher with its DownloadsHubStore and sets the page title;
 * it keeps no state of its own. The hub store is provided here, so it is created and destroyed
 * with the page. The DownloadsStore that it draws on is not, so leaving the page does not destroy
 * that store along with it.
 */
import { DecimalPipe } from '@angular/common';
import { Component, inject } from '@angular/core';
import { MetaService } from '@kernel/meta/meta.service';
import { LucideArrowDown, LucideArrowUp, LucidePause, LucidePlay, LucideX } from '@ui-kit/icons';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { DownloadsHubStore } from './downloads-hub.store';
import { GameBannerComponent } from './game-banner.component';
import { SpeedChartComponent } from './speed-chart.component';

/** The launcher's page about the running download and the games that wait for theirs. */
@Component({
  selector: 'app-desktop-downloads-hub',
  imports: [
    DecimalPipe,
    GameBannerComponent,
    LucideArrowDown,
    LucideArrowUp,
    LucidePause,
    LucidePlay,
    LucideX,
    SpeedChartComponent,
    TooltipDirective,
  ],
  providers: [DownloadsHubStore],
  templateUrl: './desktop-downloads-hub.component.html',
  styleUrl: './desktop-downloads-hub.component.css',
  host: { class: 'page' },
})
export class DesktopDownloadsHubComponent {
  protected readonly store = inject(DownloadsHubStore);

  constructor() {
    inject(MetaService).updateTitle($localize`:@@launcher.hub.pageTitle:Downloads - Quorvel Games`);
  }
}
