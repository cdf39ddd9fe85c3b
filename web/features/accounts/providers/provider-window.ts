import { DestroyRef, Injectable, inject } from '@angular/core';
import { IpcService } from '@kernel/desktop/ipc.service';
import { Subscription } from 'rxjs';

interface ProviderReplies {
  readonly onToken: (accessToken: string) => void;
  /** The account wants a two-factor code too. */
  readonly onPending: (temporaryToken: string) => void;
}

/** Tells the login page that a sign-in in its address came from this window, not with a link. */
export const FROM_PROVIDER = 'from the provider';

/**
 * Handed on to the login page when the account wants a code too. In the address, it would bring the
 * site's frame into the launcher's small window.
 */
export class PendingSignIn {
  readonly token: string;

  constructor(token: string) {
    this.token = token;
  }
}

/** The launcher's window in which an outside provider signs the user in. */
@Injectable()
export class ProviderWindow {
  private readonly ipc = inject(IpcService);
  private replies = new Subscription();

  constructor() {
    inject(DestroyRef).onDestroy(() => this.replies.unsubscribe());
  }

  /** Replaces a window that is still open: its reply no longer counts. */
  open(startAddress: string, { onToken, onPending }: ProviderReplies): void {
    this.replies.unsubscribe();
    this.replies = new Subscription();
    this.replies.add(this.ipc.once('auth-success')?.subscribe(onToken));
    this.replies.add(this.ipc.once('auth-pending')?.subscribe(onPending));
    this.ipc.send('OAuth', startAddress);
  }
}
