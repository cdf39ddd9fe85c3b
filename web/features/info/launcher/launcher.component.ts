/*
 * Fetches the description of the latest launcher release and turns it into a list of downloads for
 * the template. The request belongs to a resource that starts with the component, and the list is
 * computed from it, so it fills by itself once the answer is there. The constructor only sets the
 * page's title, description, picture and canonical address.
 */
import { DecimalPipe } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { LucideDownload, LucideGamepad2, LucideRefreshCw, LucideWifiOff } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { MetaService } from '@kernel/meta/meta.service';
import { LatestReleaseService, RELEASES } from './latest-release.service';

/**
 * Decimal megabytes: a file of 85,000,000 bytes shows as 85, not as about 81.
 */
const MEGABYTE = 1_000_000;

/** Where players download the desktop launcher. */
@Component({
  selector: 'app-launcher',
  imports: [DecimalPipe, LucideDownload, LucideGamepad2, LucideRefreshCw, LucideWifiOff],
  templateUrl: './launcher.component.html',
  styleUrl: './launcher.component.css',
})
export class LauncherComponent {
  private readonly releases = inject(LatestReleaseService);
  protected readonly latest = rxResource({ stream: () => this.releases.get() });

  /** One file for each system; that of the visitor's own system comes first. */
  protected readonly files = computed(() => {
    // While loading and after a failure there is no value, and reading value() of a failed
    // resource throws. The empty list covers both.
    if (!this.latest.hasValue()) return [];
    const { files } = this.latest.value();
    // Browsers on Android name Linux in their user agent too, so they have to be ruled out.
    // Whoever is not on Linux, on a Mac for instance, counts as a Windows visitor.
    const isLinux = /Linux/.test(navigator.userAgent) && !/Android/.test(navigator.userAgent);
    const systems = [
      { system: 'Windows', file: files.windows, isOwn: !isLinux },
      { system: 'Linux', file: files.linux, isOwn: isLinux },
    ];
    // A system without a file in the release is left out. The sort then subtracts the flags as
    // numbers: on Linux, comparing Windows (0) with Linux (1) puts Linux first.
    return systems
      .flatMap(({ system, file, isOwn }) =>
        file
          ? [
              {
                system,
                isOwn,
                address: `${RELEASES}/${file.name}`,
                megabytes: file.size / MEGABYTE,
              },
            ]
          : [],
      )
      .sort((a, b) => Number(b.isOwn) - Number(a.isOwn));
  });

  constructor() {
    const meta = inject(MetaService);
    meta.updateAll(
      $localize`:@@info.launcher.pageTitle:Quorvel Games - Desktop Launcher`,
      $localize`:@@info.launcher.lead:All your games in one place: download them, keep them up to date and play, also without a connection.`,
      `${AppConstants.BUCKET}/media/logo.png`,
    );
    meta.setCanonicalUrl('launcher');
  }
}
