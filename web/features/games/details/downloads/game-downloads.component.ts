import {
  Component,
  DOCUMENT,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { LucideCheck, LucideDownload, LucidePlus } from '@ui-kit/icons';
import { openDownload } from '@kernel/browser/open-download';
import { IpcService } from '@kernel/desktop/ipc.service';
import { offlineRecordOf } from '@kernel/desktop/offline-record';
import type { BuildPlatform } from '@kernel/ports/build-upload';
import type { CssDeclarations } from '@kernel/records/appearance';
import { ToastService } from '@kernel/toasts/toast.service';
import { GameDetailsStore } from '../game-details.store';
import { buildsOf } from '../platforms/builds';
import { PlatformComponent } from '../platforms/platform.component';

/** How the game gets to the player: by download in a browser, by way of the library in the launcher. */
@Component({
  selector: 'app-game-downloads',
  imports: [LucideCheck, LucideDownload, LucidePlus, PlatformComponent],
  templateUrl: './game-downloads.component.html',
  styleUrl: './game-downloads.component.css',
})
export class GameDownloadsComponent {
  /** The developer's style for the download button. */
  readonly look = input<CssDeclarations>({});

  protected readonly store = inject(GameDetailsStore);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly window = inject(DOCUMENT).defaultView;
  private readonly ipc = inject(IpcService);
  private readonly toasts = inject(ToastService);

  private readonly builds = computed(() => {
    const game = this.store.game();
    return game ? buildsOf(game) : [];
  });
  protected readonly offered = computed(() =>
    this.builds().filter(
      ({ platform }) => platform !== 'html' || this.store.game()?.htmlDownloadable,
    ),
  );
  /** A game with a single build needs no choice; one that only plays here counts as well. */
  protected readonly onlyBuild = computed(() =>
    this.builds().length === 1 ? this.offered()[0] : undefined,
  );
  /** Then playing is the page's act, and downloading a choice beside it. */
  protected readonly isPlayable = computed(() =>
    this.builds().some(({ platform }) => platform === 'html'),
  );
  /** The list of the builds is open. */
  protected readonly downloadActive = signal(false);
  protected readonly isAdding = signal(false);

  /** The list takes the place of the button, and the keyboard's focus with it. */
  protected openBuilds(): void {
    this.downloadActive.set(true);
    afterNextRender(
      () => this.host.querySelector<HTMLElement>('.button')?.focus({ preventScroll: true }),
      { injector: this.injector },
    );
  }

  protected incrementDownloads(): void {
    void this.store.incrementGameDownloads();
  }

  protected downloadPendingGame(os: BuildPlatform): void {
    void this.store.downloadPendingGame(
      { os },
      { onSuccess: (address) => openDownload(this.window, address), onError: this.explain },
    );
  }

  /** Adds the game to the library, and leaves the launcher what it shows of it offline. */
  protected registerGame(): void {
    this.isAdding.set(true);
    void this.store.addGameToAccount({
      onSuccess: () => void this.storeOffline(),
      onError: this.explain,
    });
  }

  private async storeOffline(): Promise<void> {
    const game = this.store.game()!;
    try {
      this.ipc.send('store-game-offline', await offlineRecordOf(game));
      // It may be installed: from an earlier time, or for somebody else on this computer.
      if (this.ipc.get(String(game.id)) !== true) this.ipc.send('storage-game-status', game.id);
    } catch (error) {
      console.error(error);
    }
  }

  private readonly explain = (error: Error) => {
    this.isAdding.set(false);
    this.toasts.failure(error);
  };
}
