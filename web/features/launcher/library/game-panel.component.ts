/*
 * Presents one game, given by the parent as a required input, and hands the actions on it to the
 * shared UserGamesStore. It keeps no state of its own: its flags are computed from the game and
 * from the store. The parent learns of a removal through an output.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import {
  LucideDownload,
  LucideGlobe,
  LucideGrid2x2,
  LucidePlay,
  LucideRefreshCw,
  LucideTerminal,
  LucideTrash2,
} from '@ui-kit/icons';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { picture, runsHere, hasNativeBuild, type ShownGame } from './library-game';
import { UserGamesStore } from './user-games.store';

/** Everything about one game of the library, and everything that can be done with it. */
@Component({
  selector: 'app-game-panel',
  imports: [
    LoaderComponent,
    LucideDownload,
    LucideGlobe,
    LucideGrid2x2,
    LucidePlay,
    LucideRefreshCw,
    LucideTerminal,
    LucideTrash2,
    RouterLink,
  ],
  templateUrl: './game-panel.component.html',
  styleUrl: './game-panel.component.css',
})
export class GamePanelComponent {
  readonly game = input.required<ShownGame>();
  readonly removed = output<void>();

  protected readonly store = inject(UserGamesStore);
  protected readonly picture = picture;
  /**
   * The two flags differ for a game with a Windows file only: on Linux isNative is true and
   * runsHere is false.
   */
  protected readonly isNative = computed(() => hasNativeBuild(this.game()));
  protected readonly runsHere = computed(() => runsHere(this.game()));
  /** There is one download at a time. */
  protected readonly isBusy = computed(() => this.store.state() === 'installing');

  /**
   * The store calls back only once the server has agreed, so a refused removal emits nothing.
   */
  removeGameFromAccount(): void {
    void this.store.removeGameFromAccount(this.game().id, {
      onSuccess: () => this.removed.emit(),
    });
  }
}
