import { HttpErrorResponse } from '@angular/common/http';
import type { DownloadFailure } from '@kernel/desktop/messages';

/** What the player reads when a download ends by itself. */
export const FAILURE_TEXTS: Readonly<Record<DownloadFailure, string>> = {
  'no-space': $localize`:@@launcher.failure.noSpace:There is not enough space on the disk. Make some room and try again.`,
  'no-access': $localize`:@@launcher.failure.noAccess:The launcher can't write to the games folder. Choose another one in your menu under "Downloads path".`,
  occupied: $localize`:@@launcher.failure.occupied:Other files lie where this game belongs. Choose another games folder in your menu under "Downloads path".`,
  server: $localize`:@@launcher.failure.server:This game can't be downloaded right now. Try again later.`,
  damaged: $localize`:@@launcher.failure.damaged:The downloaded files are damaged. Try again.`,
  replaced: $localize`:@@launcher.failure.replaced:There is a newer version of this game now. Its download begins anew.`,
  unknown: $localize`:@@launcher.failure.unknown:Something went wrong during the installation. Try again.`,
};

/** Neither the network's trouble nor the server's says anything about what was asked for. */
export const isOutOfReach = (error: unknown) =>
  error instanceof HttpErrorResponse && (error.status === 0 || error.status >= 500);
