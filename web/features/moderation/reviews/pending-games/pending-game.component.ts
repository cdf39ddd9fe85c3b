/*
 * Shows one submitted game and passes the moderator's downloads and approval on to the review
 * store. Builds and requirements are derived from the game input and follow it when it changes.
 * Results come back through hooks: an address to open, or a toast to show.
 */
import { DatePipe } from '@angular/common';
import { Component, DOCUMENT, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideChevronDown, LucideDownload } from '@ui-kit/icons';
import type { PendingGameRow } from '@kernel/records/moderation';
import { openDownload } from '@kernel/browser/open-download';
import { ToastService } from '@kernel/toasts/toast.service';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { DialogUnapproveMod } from '../../dialogs/dialog-unapprove-mod.component';
import { RowTroubleComponent } from '../../lists/row-trouble.component';
import { PANEL_TEXTS } from '../panel-texts';
import { ReviewStore } from '../review.store';

/** A submitted game, with all that a moderator needs to judge it. */
@Component({
  selector: 'app-pending-game',
  imports: [
    DatePipe,
    DialogComponent,
    DialogUnapproveMod,
    LoaderComponent,
    LucideChevronDown,
    LucideDownload,
    RouterLink,
    RowTroubleComponent,
  ],
  styleUrl: './pending-game.component.css',
  templateUrl: './pending-game.component.html',
})
export class PendingGameComponent {
  readonly game = input.required<PendingGameRow>();

  protected readonly store = inject(ReviewStore);
  protected readonly texts = inject(PANEL_TEXTS);
  private readonly toasts = inject(ToastService);
  /**
   * Taken from the injected document, since there is no global window when rendering on a server.
   * It is null for a document without a window.
   */
  private readonly window = inject(DOCUMENT).defaultView;

  /**
   * Platforms for which the game has a file, in the order written here: with only htmlFile and
   * windowsFile set this gives windows, html. The const assertion keeps the names literal, so that
   * each key built from them is checked against the row's type.
   */
  protected readonly builds = computed(() =>
    (['windows', 'mac', 'linux', 'html'] as const).filter((os) => this.game()[`${os}File`]),
  );

  /**
   * Leaves out requirements without a value, except storage, which must keeps in the list even
   * when empty. A game that gives only its CPU and RAM thus shows CPU, RAM and STORAGE.
   */
  protected readonly requirements = computed(() => {
    const { os, cpu, gpu, ram, storage, other } = this.game().requirements;
    return [
      { label: $localize`:@@moderation.requirements.os:OS:`, value: os },
      { label: 'CPU:', value: cpu },
      { label: 'GPU:', value: gpu },
      { label: 'RAM:', value: ram },
      { label: $localize`:@@moderation.requirements.storage:STORAGE:`, value: storage, must: true },
      { label: $localize`:@@moderation.requirements.other:OTHER:`, value: other },
    ].filter(({ value, must }) => value || must);
  });

  protected download(os: string): void {
    // The address isn't part of the game: the store asks for a presigned one, and the download
    // opens when it arrives.
    void this.store.downloadPendingGame(
      { pendingGameId: this.game().id, os },
      { onSuccess: (address) => openDownload(this.window, address) },
    );
  }

  protected approve(): void {
    void this.store.approveGame(this.game().id, {
      // The store has already dropped the game's row when this runs, so it relies only on services
      // and texts injected earlier, not on the row.
      onSuccess: () =>
        this.toasts.success(this.texts.gameApproved.title, this.texts.gameApproved.text),
      // Also called when the game turns out to be gone, in which case the store has dropped the
      // row before.
      onError: (error) => this.toasts.failure(error),
    });
  }
}
