/*
 * Opens the strip whenever DownloadsStore reports the start of a download. On creation it has the
 * store look for a paused download and then listen for resumed downloads and for installations,
 * both with the same hook. Only whether the strip is open is kept here; the rest comes from the
 * store.
 */
import { Component, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideChevronDown, LucideChevronUp, LucidePlay, LucideX } from '@ui-kit/icons';
import { DownloadsStore } from './downloads.store';

/** The launcher's strip at the bottom of every page: what is being downloaded, and how it went. */
@Component({
  selector: 'app-desktop-downloads',
  imports: [LucideChevronDown, LucideChevronUp, LucidePlay, LucideX, RouterLink],
  templateUrl: './desktop-downloads-bar.component.html',
  styleUrl: './desktop-downloads-bar.component.css',
  host: { '[class.open]': 'isOpen()' },
})
export class DesktopDownloadsBarComponent {
  protected readonly store = inject(DownloadsStore);
  readonly isOpen = signal(false);

  constructor() {
    const hooks = { onDownloadStarts: () => this.changeStateOpen() };
    this.store.checkIfPausedDownloadExists();
    this.store.hearResumeDownloads(hooks);
    this.store.hearInstallation(hooks);
  }

  changeStateOpen(): void {
    // Sets rather than toggles, so another download that starts while the strip is open does not
    // close it.
    this.isOpen.set(true);
  }

  changeStateClose(): void {
    this.isOpen.set(false);
  }
}
